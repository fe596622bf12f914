namespace Skelmoor;

/// <summary>The open book: its cover, the edges of its leaves, two pages, and the turning leaves on top.</summary>
public sealed partial class ZombiepediaMenu
{
    const float BookScale = 1.14f;

    /// <summary>The left and the right page.</summary>
    readonly SceneObject[] halves = new SceneObject[2];

    /// <summary>The indices of the pages on both halves; -1 before the first is shown.</summary>
    readonly int[] shownPages = [-1, -1];

    ZombiepediaPageGraphics leaves = null!;
    ZombiepediaCamera pageCamera = null!;
    GreenButton leftButton = null!, rightButton = null!, bookmarkFirstPage = null!, bookmarkNewPage = null!;
    RedNotification notificationNewUnits = null!;

    protected override void Build(SceneObject content)
    {
        var (width, height) = (2 * ZombiepediaPage.Size.X, ZombiepediaPage.Size.Y);
        var sheet = content.AddSheet();
        var cover = sheet.AddImage("book/cover", TextAnchor.MiddleCenter, 0, -2, width + 32, height + 28).Object;
        cover.Scale = new Vector2(BookScale);

        bookmarkFirstPage = AddBookmark(cover, "zombiepedia.gui.bookmarkFirstPage", side: -1);
        bookmarkFirstPage.Clicked = () => FastFlip(0);
        bookmarkNewPage = AddBookmark(cover, "zombiepedia.gui.bookmarkNew", side: 1);
        bookmarkNewPage.Clicked = () => FastFlip(Book.GetNewUnitPage());
        notificationNewUnits = bookmarkNewPage.Object.AddCountBadge(0, TextAnchor.UpperRight, -8, 0);

        cover.AddImage("book/leaves", TextAnchor.MiddleCenter, 0, 0, width + 11, height + 5);
        halves[0] = AddHalf(cover, direction: -1);
        halves[1] = AddHalf(cover, direction: 1);
        leaves = cover.AddRect("leaves", TextAnchor.MiddleCenter, 0, 2, width, height).Object
            .Add(new ZombiepediaPageGraphics { IsRaycastTarget = false });

        leftButton = sheet.AddPreviousButton(TextAnchor.MiddleLeft, 44, -10);
        leftButton.Clicked = () => TurnPage(-1);
        rightButton = sheet.AddNextButton(TextAnchor.MiddleRight, -44, -10);
        rightButton.Clicked = () => TurnPage(1);

        ButtonClose = sheet.AddRoundButton("ui/glyph-close", TextAnchor.UpperRight, -80, -26, scale: 1, iconScale: 1.05f);
        FullscreenCloseButtonClicked = RaiseMenuClosed;

        pageCamera = new SceneObject("book studio").Add<ZombiepediaCamera>();
    }

    protected override void OnDestroy()
    {
        SoundManager.Instance?.UnLoad(SoundManager.SoundBundle.SoundsZombiepedia);
        base.OnDestroy();
        pageCamera.Object.Destroy();
    }

    static GreenButton AddBookmark(SceneObject cover, string key, int side)
    {
        var ribbon = cover.AddRect("bookmark", side < 0 ? TextAnchor.UpperLeft : TextAnchor.UpperRight, side * 60, -42, 76, 26).Object;
        ribbon.Add<RaycastableGraphic>();

        var face = ribbon.AddStretched("face").Object;
        face.AddImage("book/ribbon", TextAnchor.MiddleCenter, 0, 0, 76, 26).Object.Scale = new Vector2(side, 1);
        face.AddCaption(Texts.GetUpper(key), TextAnchor.MiddleCenter, -side, 1, maxWidth: 46, size: 11, TextColorPalette.OnRed);
        return ribbon.Add<GreenButton>();
    }

    /// <param name="direction">the side to which its page turns: 1 is towards the end</param>
    SceneObject AddHalf(SceneObject cover, int direction)
    {
        var size = ZombiepediaPage.Size;
        var half = cover.AddRect("half", TextAnchor.MiddleCenter, direction * size.X / 2, 2, size.X, size.Y).Object;
        half.Add<RaycastableGraphic>();
        half.Add(new Button { Clicked = () => TurnPage(direction) });
        half.Add<PointerEvents>().PointerDown += _ => OnPagePressed(direction);

        var drag = half.Add<DragEvents>();
        drag.BeginDrag += pointer => GrabPage(direction, pointer.ToLocal(cover, pointer.PressPosition)?.X ?? 0);
        drag.Drag += pointer => Drag(pointer.ToLocal(cover)?.X ?? 0);
        drag.EndDrag += _ => Release();

        return half;
    }

    void ShowPage(int index)
    {
        var half = halves[index % 2];
        // Lifting the first or last page removes it from its half.
        bool hasPage = half.Children.Any(page => page.Active);
        if (hasPage && shownPages[index % 2] == index)
            return;

        shownPages[index % 2] = index;
        half.DestroyChildren();
        ZombiepediaPage.Add(half, index).Add(new CanvasGroup { BlocksRaycasts = false });
    }
}
