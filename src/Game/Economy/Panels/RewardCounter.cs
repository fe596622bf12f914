namespace Skelmoor;

/// <summary>One counter of a <see cref="RewardPanel"/>: a number and a picture.</summary>
sealed class RewardCounter
{
    /// <summary>The scale of a slot that is used as a tray.</summary>
    const float TrayScale = 1.62f;
    public const float TraySize = Slot.Size * TrayScale;

    const float TrayPictureSize = 34, LinePictureSize = 17, LitPictureSize = 27, FontSize = 15, TileSize = 54;

    /// <summary>The maximum growth of a number while it counts, as a share of its size.</summary>
    const float MaxGrowth = 0.35f;

    readonly float pictureSize;
    readonly Vector2 textScale;
    readonly bool isTray;
    readonly SceneObject pile;
    SceneObject? portrait;
    Tweener? popTween;

    public SceneObject Object { get; }
    public CanvasGroup Group { get; }
    public TextV2 Text { get; }

    /// <summary>Holds the picture.</summary>
    public SceneObject Holder { get; }
    public Image Image { get; }
    public IconSplash? Splash { get; private set; }

    /// <summary>The button that lists the items. Only the item counter has one.</summary>
    public Toggle? Info { get; set; }

    public RewardCounter(SceneObject panel, string name, RewardPanel.PanelStyle style, int paletteIndex)
    {
        isTray = style == RewardPanel.PanelStyle.Trays;

        pictureSize = style switch
        {
            RewardPanel.PanelStyle.Trays => TrayPictureSize,
            RewardPanel.PanelStyle.Lit => LitPictureSize,
            _ => LinePictureSize,
        };
        float size = isTray ? TraySize : pictureSize;
        Object = panel.AddRect(name, TextAnchor.MiddleCenter, 0, 0, size, size).Object;
        Group = Object.Add<CanvasGroup>();

        if (isTray)
            Object.AddIcon("ui/slot-filled", TextAnchor.MiddleCenter, 0, 0, TrayScale);
        if (style == RewardPanel.PanelStyle.Lit)
            Object.AddLight(Color.FromHex("ffd98a"), TextAnchor.MiddleLeft, LitPictureSize / 2, 0, scale: 0.55f);

        var anchor = isTray ? TextAnchor.MiddleCenter : TextAnchor.MiddleLeft;
        Holder = Object.AddRect("picture", anchor, 0, isTray ? 2 : 0, pictureSize, pictureSize).Object;
        pile = Holder.AddStretched("heap").Object;
        Image = AddImage(Holder, sprite: null);
        Text = isTray
            ? Object.AddBold("", TextAnchor.LowerCenter, 0, 3, FontSize, paletteIndex)
            : Object.AddBold("", TextAnchor.MiddleLeft, pictureSize + 2, 0, FontSize, paletteIndex);
        textScale = Text.Object.Scale;
        Object.Active = false;
    }

    Image AddImage(SceneObject parent, Sprite? sprite) =>
        parent.AddRect("icon", TextAnchor.MiddleCenter, 0, 0, pictureSize, pictureSize).Object
            .Add(new Image { Sprite = sprite, PreservesAspect = true, IsRaycastTarget = false });

    public void AddSplash() => Splash = Holder.Add(new IconSplash { Source = Image });

    /// <summary>Shows these pictures, the first on top. A tray has room for two more behind it.</summary>
    public void ShowSprites(params IReadOnlyList<Sprite?> sprites)
    {
        pile.DestroyChildren();

        int countBehind = isTray ? Math.Min(sprites.Count - 1, 2) : 0;
        bool isAlone = countBehind == 0;
        // A single picture behind is on the left, so the first moves to the right.
        float offsetX = countBehind == 1 ? 6 : 0;
        Image.Sprite = sprites[0];
        Image.Object.Scale = new Vector2(isAlone ? 1 : 0.85f);
        Image.Rect.AnchoredPosition = isAlone ? Vector2.Zero : new Vector2(offsetX, -3);

        for (int i = 1; i <= countBehind; i++)
        {
            int side = i == 1 ? -1 : 1;
            var other = AddImage(pile, sprites[i]);
            other.Rect.AnchoredPosition = new Vector2(side * 10, 7);
            other.Object.Angle = side * -14;
            other.Object.Scale = new Vector2(0.8f);
        }
    }

    /// <summary>Shows a unit's tile instead of the picture; None restores the picture.</summary>
    public void ShowPortrait(SkinnedCreature unit)
    {
        portrait?.Destroy();
        portrait = unit.IsNone ? null : Portrait.AddTile(Holder, unit, TextAnchor.MiddleCenter, 0, 0, pictureSize / TileSize);
        Image.Enabled = unit.IsNone;
    }

    public void SetText(string text, bool isShown)
    {
        Object.Active = isShown;
        Text.Text = text;
        if (!isTray)
            FitLine();
    }

    void FitLine()
    {
        float textX = Holder.Active ? pictureSize + 2 : 0;
        Text.Rect.AnchoredPosition = new Vector2(textX, 0);
        Object.Rect.SizeDelta = new Vector2(textX + Text.PreferredWidth * textScale.X, pictureSize);
    }

    public void Pop()
    {
        TweenUtils.KillAndNull(ref popTween);
        Object.Scale = new Vector2(0.6f);
        popTween = Object.TweenScale(1, 0.3f).WithEase(Ease.OutBack, overshoot: 3);
    }

    /// <summary>Enlarges the number while it counts. At both ends it has its normal size.</summary>
    /// <param name="progress">the progress of the counting, from 0 to 1</param>
    public void Pulse(float progress) => Text.Object.Scale = textScale * (1 + MaxGrowth * MathF.Sin(progress * progress * MathF.PI));

    public void Reset()
    {
        TweenUtils.KillAndNull(ref popTween);
        Group.Opacity = 1;
        Object.Scale = Vector2.One;
        Text.Object.Scale = textScale;
    }
}
