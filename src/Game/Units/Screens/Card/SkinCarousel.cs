namespace Skelmoor;

/// <summary>A unit in each of the player's skins, side by side. Figures away from the centre are smaller and darker.</summary>
sealed class SkinCarousel : Component, ILateFrameHandler
{
    const float Spacing = 104, FeetY = 8, PersonScale = 2.8f;

    /// <summary>The distances from the centre at which a figure is smallest and darkest.</summary>
    const float ShrinkDistance = 128, TintDistance = 64;

    const float MaxShrink = 0.15f, MaxTint = 0.7f;

    static readonly Color tint = Color.FromHex("0d3a59");

    readonly List<UnitAnimatedImage> unitImages = [];

    /// <summary>The parent of each image, which positions and scales it.</summary>
    readonly List<SceneObject> anchors = [];

    List<SkinnedCreature> skins = [];
    HorizontalSwitcher switcher = null!;
    Rect content = null!;
    int current;
    float lastScrollX;

    /// <summary>The skin in the centre.</summary>
    public int Skin => skins[current].Skin;

    /// <summary>Raised when the player has switched to another skin.</summary>
    public event Action<SkinnedCreature> SkinChosen = delegate { };

    public static SkinCarousel Add(SceneObject stage) => stage.AddStretched("skins").Object.Add<SkinCarousel>();

    protected override void OnCreate()
    {
        content = Object.AddRect("portraits", TextAnchor.LowerCenter, 0, 0, 0, 0);
        content.Pivot = Vector2.Zero;

        switcher = Object.Add(new HorizontalSwitcher
        {
            // The card handles drags.
            Scroll = Object.Add(new ScrollRect { Content = content, Enabled = false }),
            ArrowLeft = Object.AddPreviousButton(TextAnchor.LowerLeft, 14, 44),
            ArrowRight = Object.AddNextButton(TextAnchor.LowerRight, -14, 44),
        });
        switcher.ArrowRight.Object.Scale = new Vector2(0.58f);
        switcher.ArrowLeft.Object.Scale = new Vector2(0.58f);
        switcher.SwitchStart += OnSkinsArrowsFlickStart;
    }

    /// <summary>Shows a unit in its current skin, paused.</summary>
    public void Show(CreatureType unit)
    {
        var skinNumbers = UnitSkinsManager.Instance.GetOwnedSkins(unit);
        List<SkinnedCreature> ownedSkins = [.. skinNumbers.Select(skin => new SkinnedCreature(unit, skin))];
        while (unitImages.Count < ownedSkins.Count)
            AddImage();

        foreach (var (index, image) in unitImages.Index())
        {
            bool isUsed = index < ownedSkins.Count;
            anchors[index].Active = isUsed;

            if (!isUsed)
                continue;

            image.SetUnit(ownedSkins[index]);
            image.SetAnimatorsPause(true);
        }

        skins = ownedSkins;
        current = Math.Max(0, skins.FindIndex(it => it.Skin == UnitSkinsManager.Instance.GetCurrentSkin(unit)));
        content.SizeDelta = new Vector2((skins.Count - 1) * Spacing, 0);
        content.AnchoredPosition = Vector2.Zero;
        switcher.MoveTo(current, animate: false);
        ApplyEffect();
    }

    void AddImage()
    {
        var anchor = content.Object.AddRect("skin", TextAnchor.LowerLeft, unitImages.Count * Spacing, 0, 0, 0).Object;
        anchors.Add(anchor);
        unitImages.Add(UnitAnimatedImage.Add(anchor, TextAnchor.LowerCenter, 0, FeetY, PersonScale));
    }

    public void PlayGreeting()
    {
        unitImages[current].SetAnimatorsPause(false);
        unitImages[current].PlayGreeting();
    }

    public void Blink()
    {
        foreach (var overlay in unitImages[current].LerpList)
            overlay.Blink();
    }

    void OnSkinsArrowsFlickStart(int index)
    {
        if (index == current)
            return;

        unitImages[current].SetAnimatorsPause(true);
        current = index;
        PlayGreeting();
        SkinChosen(skins[index]);
    }

    public void OnLateFrame()
    {
        if (content.AnchoredPosition.X != lastScrollX)
            ApplyEffect();
    }

    void ApplyEffect()
    {
        lastScrollX = content.AnchoredPosition.X;
        foreach (var (index, image) in unitImages.Take(skins.Count).Index())
        {
            float distance = Math.Abs(lastScrollX + index * Spacing);
            float shrink = MaxShrink * Math.Min(1, distance / ShrinkDistance);
            float tintAlpha = MaxTint * Math.Min(1, distance / TintDistance);
            anchors[index].Scale = new Vector2(1 - shrink);

            foreach (var overlay in image.LerpList)
                overlay.SetLerpColorColor(tint.WithAlpha(tintAlpha));
        }
    }
}
