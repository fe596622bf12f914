namespace Skelmoor;

/// <summary>One counter of a <see cref="RewardPanel"/>: a number and a picture.</summary>
sealed class RewardCounter
{
    /// <summary>The scale of a slot that is used as a tray.</summary>
    const float TrayScale = 1.62f;
    public const float TraySize = Slot.Size * TrayScale;

    const float PictureInTray = 34, PictureInLine = 17, LitPicture = 27, FontSize = 15, TileSize = 54;

    /// <summary>The maximum growth of a number while it counts, as a share of its size.</summary>
    const float MostSwell = 0.35f;

    readonly float pictureSize;
    readonly Vector2 textScale;
    readonly bool isTray;
    readonly SceneObject heap;
    SceneObject? face;
    Motion? popping;

    public SceneObject Object { get; }
    public CanvasGroup Group { get; }
    public TextV2 Text { get; }

    /// <summary>Holds the picture.</summary>
    public SceneObject Place { get; }
    public Image Image { get; }
    public IconSplash? Splash { get; private set; }

    /// <summary>The button that lists the items. Only the item counter has one.</summary>
    public Toggle? Info { get; set; }

    public RewardCounter(SceneObject panel, string name, RewardPanel.Look look, int palette)
    {
        isTray = look == RewardPanel.Look.Trays;
        pictureSize = look switch
        {
            RewardPanel.Look.Trays => PictureInTray,
            RewardPanel.Look.Lit => LitPicture,
            _ => PictureInLine,
        };
        float size = isTray ? TraySize : pictureSize;
        Object = panel.AddRect(name, TextAnchor.MiddleCenter, 0, 0, size, size).Object;
        Group = Object.Add<CanvasGroup>();
        if (isTray)
            Object.AddIcon("ui/slot-filled", TextAnchor.MiddleCenter, 0, 0, TrayScale);
        if (look == RewardPanel.Look.Lit)
            Object.AddLight(Color.FromHex("ffd98a"), TextAnchor.MiddleLeft, LitPicture / 2, 0, 0.55f);
        var side = isTray ? TextAnchor.MiddleCenter : TextAnchor.MiddleLeft;
        Place = Object.AddRect("picture", side, 0, isTray ? 2 : 0, pictureSize, pictureSize).Object;
        heap = Place.AddStretched("heap").Object;
        Image = AddPicture(Place, null);
        Text = isTray
            ? Object.AddBold("", FontSize, TextAnchor.LowerCenter, 0, 3, palette)
            : Object.AddBold("", FontSize, TextAnchor.MiddleLeft, pictureSize + 2, 0, palette);
        textScale = Text.Object.Scale;
        Object.Active = false;
    }

    Image AddPicture(SceneObject parent, Sprite? sprite) =>
        parent.AddRect("icon", TextAnchor.MiddleCenter, 0, 0, pictureSize, pictureSize).Object
            .Add(new Image { Sprite = sprite, PreservesAspect = true, CatchesPointer = false });

    public void AddSplash() => Splash = Place.Add(new IconSplash { Source = Image });

    /// <summary>Shows these pictures, the first on top. A tray has room for two more behind it.</summary>
    public void ShowPictures(params IReadOnlyList<Sprite?> sprites)
    {
        heap.DestroyChildren();
        int behind = isTray ? Math.Min(sprites.Count - 1, 2) : 0;
        Image.Sprite = sprites[0];
        float aside = behind == 1 ? 6 : 0;
        Image.Object.Scale = new Vector2(behind == 0 ? 1 : 0.85f);
        Image.Rect.AnchoredPosition = behind == 0 ? default : new Vector2(aside, -3);
        for (int i = 1; i <= behind; i++)
        {
            int side = i == 1 ? -1 : 1;
            var other = AddPicture(heap, sprites[i]);
            other.Rect.AnchoredPosition = new Vector2(side * 10, 7);
            other.Object.Angle = side * -14;
            other.Object.Scale = new Vector2(0.8f);
        }
    }

    /// <summary>Shows a unit's tile instead of the picture; None restores the picture.</summary>
    public void ShowFace(SkinnedCreature who)
    {
        face?.Destroy();
        face = who.IsNone ? null : Portrait.AddTile(Place, who, TextAnchor.MiddleCenter, 0, 0, pictureSize / TileSize);
        Image.Enabled = who.IsNone;
    }

    public void Write(string text, bool isShown)
    {
        Object.Active = isShown;
        Text.Text = text;
        if (!isTray)
            FitLine();
    }

    void FitLine()
    {
        float before = Place.Active ? pictureSize + 2 : 0;
        Text.Rect.AnchoredPosition = new Vector2(before, 0);
        Object.Rect.SizeDelta = new Vector2(before + Text.PreferredWidth * textScale.X, pictureSize);
    }

    public void Pop()
    {
        TweenUtils.KillAndNull(ref popping);
        Object.Scale = new Vector2(0.6f);
        popping = Object.TweenScale(1, 0.3f).Eased(Ease.OutBack, 3);
    }

    /// <param name="share">the progress of the counting, from 0 to 1</param>
    public void Swell(float share) => Text.Object.Scale = textScale * (1 + MostSwell * MathF.Sin(share * share * MathF.PI));

    public void Rest()
    {
        TweenUtils.KillAndNull(ref popping);
        Group.Opacity = 1;
        Object.Scale = Vector2.One;
        Text.Object.Scale = textScale;
    }
}
