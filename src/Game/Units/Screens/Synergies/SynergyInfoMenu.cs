namespace Skelmoor;

/// <summary>The list of all synergies, and how close a deck is to each. It opens below a button.</summary>
public sealed class SynergyInfoMenu : CommonMenu
{
    const float Width = 270, Border = 9, Gap = 3, Margin = 6;

    /// <summary>The free space below the list.</summary>
    const float BottomMargin = 12;

    readonly List<SynergyInfoItem> items = [];
    Rect mainContent = null!;
    ScrollRect list = null!;
    SkinnedCreature[] deck = [];
    IReadOnlyList<UnitSet>? ineffectiveSets;

    public override MenuManager.Bar RequiredFrontBars => MenuManager.Bar.LeavePreviousBars;

    public IReadOnlyList<SynergyInfoItem> Items => items;

    protected override void OnCreate()
    {
        base.OnCreate();
        mainContent = Object.AddWindow(TextAnchor.MiddleCenter, 0, 0, Width, 100).Rect;
        mainContent.Pivot = new Vector2(0.5f, 1);
        list = mainContent.Object.AddVerticalList(new Padding(Border, Border, Border, Border + 3));
        FullscreenCloseButtonClicked = RaiseMenuClosed;
        Object.Add<ResizeCloser>();
    }

    /// <param name="callerPosition">the button above the list</param>
    /// <param name="ineffectiveSets">sets without effect where the deck will fight</param>
    public void Init(Rect callerPosition, IEnumerable<SkinnedCreature> deck, IReadOnlyList<UnitSet>? ineffectiveSets = null)
    {
        this.deck = [.. deck];
        this.ineffectiveSets = ineffectiveSets;

        var screen = Object.Rect.Bounds;
        Matrix3x2.Invert(Object.World, out var toLocal);
        var callerBottom = Vector2.Transform(callerPosition.ToWorld(new Vector2(0.5f, 0)), toLocal);
        var top = callerBottom - new Vector2(0, Gap);
        top.X = Math.Clamp(top.X, screen.Left + Width / 2 + Margin, screen.Right - Width / 2 - Margin);
        mainContent.AnchoredPosition = top - screen.Center;
        mainContent.SizeDelta = new Vector2(Width, top.Y - screen.Bottom - BottomMargin);
    }

    public override void Show()
    {
        base.Show();

        float height = 0;
        foreach (var info in SynergyManager.Instance.GetSynergiesInfo(deck, ineffectiveSets).OrderByDescending(it => it.Completion))
        {
            var item = SynergyInfoItem.Add(list.Content.Object, -height, Width - 2 * Border);
            item.Init(info);
            items.Add(item);
            height += SynergyInfoItem.Height + 2;
        }

        list.Content.SizeDelta = new Vector2(0, height);
        list.Content.AnchoredPosition = Vector2.Zero;
    }

    public override void Hide()
    {
        items.ForEach(item => item.Object.Destroy());
        items.Clear();
        base.Hide();
        Object.Active = false;
        RaiseHideFinished();
    }
}

/// <summary>One line of the <see cref="SynergyInfoMenu"/>.</summary>
public sealed class SynergyInfoItem : Component
{
    public const float Height = 46;

    const float TextLeft = ActiveSynergyItem.Size + 10;

    ActiveSynergyItem item = null!;
    TextV2 description = null!;

    public static SynergyInfoItem Add(SceneObject list, float y, float width)
    {
        var row = list.AddSunkenPanel(TextAnchor.UpperLeft, 0, y, width, Height);
        var it = row.Add<SynergyInfoItem>();
        it.item = ActiveSynergyItem.Add(row, TextAnchor.MiddleLeft, 5, 0);
        it.description = row.AddSentence("", TextAnchor.MiddleLeft, TextLeft, 0, width - TextLeft - 6);
        return it;
    }

    public void Init(SynergyManager.CurrentSynergyInfoItem info)
    {
        item.Init(info, needWhiteGlow: true, isNeedBalloon: false, Corners.CornerType.Bottom);
        description.Text = SynergyManager.Instance.GetSynergy(info.ID).Description;
        description.PaletteIndex = info.IsActive ? TextColorPalette.GoodNote : TextColorPalette.Sentence;
    }
}
