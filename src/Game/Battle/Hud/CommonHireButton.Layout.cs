namespace Skelmoor;

/// <summary>Draws the card: in colour when it can be used, brown and lower when it can't.</summary>
/// <remarks>A card that is too expensive fills up with its resource. A cover and a countdown show its cooldown.</remarks>
public partial class CommonHireButton
{
    public const float Width = 44, Height = 54.5f;

    /// <summary>The window in the card's frame that shows the unit's picture.</summary>
    const float PortraitX = 4.5f, PortraitY = -4.5f, PortraitWidth = 35, PortraitHeight = 39;

    /// <summary>The window's lower edge, measured from the lower edge of the card.</summary>
    const float PortraitBottom = Height + PortraitY - PortraitHeight;

    /// <summary>How far a unit's hat may extend above the window.</summary>
    const float MaxHatHeight = 20.5f;

    const float PersonScale = 1.34f;

    const float HopHeight = 6, HopSeconds = 0.25f, FlashSeconds = 0.1f, BurstSeconds = 0.25f;

    /// <summary>Position of the price, from the upper left corner.</summary>
    static readonly Vector2 pricePosition = new(27, -48.4f);

    static readonly Color BuffedCooldownColor = new(1, 2 / 255f, 242 / 255f, 102 / 255f);
    static readonly Color NormalCooldownColor = new(37 / 255f, 32 / 255f, 24 / 255f, 127 / 255f);
    static readonly Color lampColor = Color.FromHex("ffe0a0");
    static readonly Color waterProgressColor = Color.FromHex("1f9fe0"), rageProgressColor = Color.FromHex("e2402a");

    /// <summary>The visible card, which sinks and hops. The button itself doesn't move.</summary>
    Rect offsetTransform = null!;
    Image halo = null!;
    Image background = null!;
    Portrait unitIcon = null!;
    Image cooldownImage = null!;
    Image flash = null!;
    Image priceProgress = null!;
    Image secondsPlate = null!;
    TextV2 secondsLabel = null!;
    TextV2 costText = null!;
    LevelBadge? levelBadge;
    Image? synergyIcon;
    Image? arrow;
    Sprite? coloredBackground;
    Tweener? hopTween;
    Tweener? flashTween;

    /// <summary>What the face shows now, so that it is changed only if necessary; null until it is first shown.</summary>
    (bool IsColored, int Price)? shownFace;

    /// <summary>How far the face is lowered, and raised by a hop.</summary>
    float sinkOffset, hopOffset;

    /// <summary>
    /// Whether the card is flashing because it was just bought. Meanwhile it still looks as if it could be bought, without a cooldown.
    /// </summary>
    bool IsFlashing => flashTween != null;

    /// <summary>The key that works like a click on the card.</summary>
    public string KeyName { get; init; } = "";

    bool IsItem => !UnitsManager.IsAnyHumanPerson(UnitId);

    void Build(UnitSet unitSet)
    {
        Object.Add<RaycastableGraphic>();
        buttonToPress = Object.Add<PressableButton>();
        Object.Add<OnClickSound>();

        if (UnitsManager.IsSpecialHuman(UnitId))
            Object.AddLight(lampColor, TextAnchor.MiddleCenter, 0, 0, scale: 1.2f);

        offsetTransform = Object.AddStretched("face");
        var face = offsetTransform.Object;
        halo = face.AddIcon("ui/hire-card-halo", TextAnchor.MiddleCenter, 0, 0);
        coloredBackground = Assets.GetSprite(GetBackgroundName(UnitId));
        background = face.AddImage("ui/hire-card", TextAnchor.UpperLeft);
        unitIcon = IsItem ? Portrait.AddItem(face, UnitId, TextAnchor.UpperLeft, Width / 2, -41) : AddPerson(face);

        AddPriceProgress(face);
        AddCooldownCover(face);
        AddSecondsLabel(face);

        face.AddIcon(CostMana.GetIconName(CostInfo.Resource), TextAnchor.UpperLeft, 13, -47.9f, scale: 0.72f);
        costText = face.AddBold("", TextAnchor.UpperLeft, pricePosition.X, pricePosition.Y, size: 10);
        costText.Alignment = TextAnchor.MiddleCenter;

        flash = face.AddImage("ui/hire-card-cover", TextAnchor.UpperLeft, PortraitX, PortraitY, PortraitWidth, PortraitHeight);
        flash.IsRaycastTarget = false;
        flash.Color = Color.White.WithAlpha(0);

        if (unitSet != UnitSet.None)
            synergyIcon = face.AddIcon("icons/set_" + unitSet, TextAnchor.UpperRight, -5.5f, -36, scale: 0.6f);
        if (!isUnitBought)
            face.AddIcon("ui/glyph-lock", TextAnchor.UpperLeft, Width / 2, -25, scale: 1.5f);

        // The gunner's grenade is an item without levels.
        int unitLevel = UnitId == XRayManager.Grenade ? 0 : UnitsManager.GetPersonOrItemLevel(UnitId);
        if (unitLevel > 0)
            levelBadge = face.AddLevelBadge(unitLevel, TextAnchor.UpperLeft, 5.5f, -6);

        face.AddKeyLabel(KeyName);
    }

    Portrait AddPerson(SceneObject face)
    {
        const float top = PortraitY + MaxHatHeight, height = PortraitHeight + MaxHatHeight;
        var window = face.AddRect("window", TextAnchor.UpperLeft, PortraitX, top, PortraitWidth, height).Object;
        window.Add<ClipRect>();

        var unit = new SkinnedCreature(UnitId, UnitSkinsManager.Instance.GetCurrentSkin(UnitId));
        return Portrait.AddPerson(window, unit, TextAnchor.LowerLeft, 15.7f, -3.5f, PersonScale);
    }

    void AddCooldownCover(SceneObject face)
    {
        cooldownImage = face.AddImage("ui/hire-card-cover", TextAnchor.UpperLeft, PortraitX, PortraitY, PortraitWidth, 0);
        cooldownImage.IsRaycastTarget = false;

        var edge = cooldownImage.Object.AddRect("edge", TextAnchor.LowerCenter, 0, 0, PortraitWidth, 1.2f).Object.Add<Image>();
        edge.IsRaycastTarget = false;
        edge.Color = lampColor;
    }

    void AddSecondsLabel(SceneObject face)
    {
        // At the edge, so that it doesn't cover the unit's face: players recognize the card by that.
        secondsPlate = face.AddImage("ui/price-tag", TextAnchor.UpperLeft, 1, -30, 17, 13);
        secondsPlate.IsRaycastTarget = false;
        secondsLabel = secondsPlate.Object.AddBold("", TextAnchor.MiddleCenter, 0, 0.3f, size: 9.5f);
        secondsLabel.Color = lampColor;
    }

    void AddPriceProgress(SceneObject face)
    {
        var color = CostInfo.Resource == WaterManager.Resource.Rage ? rageProgressColor : waterProgressColor;
        priceProgress = face.AddRect("savings", TextAnchor.LowerLeft, PortraitX, PortraitBottom, PortraitWidth, 0).Object
            .Add(new Image { Color = color.WithAlpha(0.5f), IsRaycastTarget = false });
        priceProgress.Object.AddRect("surface", TextAnchor.UpperCenter, 0, 0, PortraitWidth, 1.5f).Object
            .Add(new Image { Color = Color.Lerp(color, Color.White, 0.55f), IsRaycastTarget = false });
    }

    /// <summary>Fills the card up to this height with the water or rage that the player has.</summary>
    /// <param name="share">share of the price that the player has</param>
    void ShowPriceProgress(float share)
    {
        priceProgress.Object.Active = share > 0 && !IsFlashing;
        priceProgress.Rect.SizeDelta = new Vector2(PortraitWidth, share * PortraitHeight);
    }

    internal static string GetBackgroundName(CreatureType unit)
    {
        if (UnitsManager.IsSpecialHuman(unit))
            return "ui/hire-card-special";
        if (UnitsManager.IsHumanItem(unit))
            return "ui/hire-card-item";

        return IsRareOrHigher(unit) ? "ui/hire-card-rare" : "ui/hire-card";
    }

    static bool IsRareOrHigher(CreatureType unit) =>
        UnitsManager.Instance.GetCreature(unit) is { } creature && Colors.IsRareOrHigher(creature.Rarity);

    void UpdateFace(bool isBuyable)
    {
        bool isColored = isBuyable || IsFlashing;
        var next = (isColored, CostInfo.Amount);
        if (shownFace == next)
            return;

        shownFace = next;
        background.Sprite = isColored ? coloredBackground : Assets.GetSprite("ui/hire-card-brown");
        unitIcon.IsGrey = !isColored;
        synergyIcon?.Material = isColored ? null : Portrait.GreyMaterial;
        levelBadge?.Kind = isColored ? UnitBadge.GetKind(UnitId) : LevelBadge.BadgeKind.Brown;

        costText.Text = $"{CostInfo.Amount}";
        // The palette also sets the outline. The text itself is duller while the card can't be used.
        costText.PaletteIndex = Colors.GetResourceColorPaletteIndex(CostInfo.Resource);
        costText.Color = Colors.GetActiveBattleButtonColors(CostInfo.Resource, isColored);
    }

    void ShowHalo(float strength)
    {
        halo.Object.Active = strength > 0;
        halo.Color = lampColor.WithAlpha(strength);
    }

    /// <param name="remainingShare">remaining share of the cooldown</param>
    void ShowCooldown(float remainingShare)
    {
        bool isShown = remainingShare > 0 && !IsFlashing;
        secondsPlate.Object.Active = isShown;
        cooldownImage.Object.Active = isShown;
        secondsLabel.Text = $"{Math.Ceiling(CooldownInfo?.SecondsLeft ?? 0)}";
        cooldownImage.Rect.SizeDelta = new Vector2(PortraitWidth, remainingShare * PortraitHeight);
    }

    /// <summary>Tints the cooldown cover of a card whose cooldown is longer or shorter than normal.</summary>
    public void SetCooldownBuffActive(bool active) => cooldownImage.Color = active ? BuffedCooldownColor : NormalCooldownColor;

    void SetSinkOffset(float offset)
    {
        // A card that is just being lowered stops hopping.
        if (offset < sinkOffset)
        {
            TweenUtils.KillAndNull(ref hopTween);
            hopOffset = 0;
        }

        sinkOffset = offset;
        PlaceFace();
    }

    void PlaceFace() => offsetTransform.AnchoredPosition = new Vector2(0, sinkOffset + hopOffset);

    /// <summary>Hints at the card: it hops once, and an arrow bounces over it a few times or until the card is bought.</summary>
    public void ShowPressHint()
    {
        const float highY = 34, lowY = 22, dipSeconds = 0.3f, fadeSeconds = 0.15f;
        const int bounceCount = 6;
        Hop();
        arrow = Object.AddIcon("ui/glyph-arrow", TextAnchor.UpperCenter, 0, highY, scale: 2.3f);
        arrow.Color = lampColor;
        arrow.Object.Angle = -90;

        var bounceSequence = new Sequence();
        for (int i = 0; i < bounceCount; i++)
        {
            bounceSequence.Append(arrow.Rect.TweenAnchoredY(lowY, dipSeconds).WithEase(Ease.InQuad));
            bounceSequence.Append(arrow.Rect.TweenAnchoredY(highY, dipSeconds).WithEase(Ease.OutQuad));
        }

        bounceSequence.Append(arrow.TweenAlpha(0, fadeSeconds)).LinkedTo(arrow.Object).OnComplete(arrow.Object.Destroy);
    }

    void Hop()
    {
        TweenUtils.KillAndNull(ref hopTween);

        hopTween = Tweener.FromTo(0, 1, Show, HopSeconds).On(TweenClock.Unscaled).LinkedTo(Object);

        void Show(float share)
        {
            hopOffset = HopHeight * MathF.Sin(share * MathF.PI);
            PlaceFace();
        }
    }

    /// <summary>Shows that the card was bought: it flashes, and the price floats up.</summary>
    public void ShowPurchase(int amount)
    {
        TweenUtils.KillAndNull(ref flashTween);
        flash.Color = Color.White.WithAlpha(0.34f);

        flashTween = flash.TweenAlpha(0, FlashSeconds).On(TweenClock.Unscaled).OnComplete(() =>
        {
            flashTween = null;
            UpdateFace(CanBuyCard());
        });

        UpdateFace(CanBuyCard());
        Burst();

        if (arrow.Exists())
            arrow.Object.Destroy();

        SpendResourceFlyingText.Add(Object, pricePosition with { Y = 4 }, SpendResourceFlyingText.Direction.Up)
            .Init(staticText: "", flyingText: $"{-amount}", CostInfo.Resource);
    }

    void Burst()
    {
        // A card that was just paid for is lowered, so only this much of it is above its normal lower edge.
        const float visibleHeight = Height + VerticalOffset;
        var center = Object.Rect.AnchoredPosition + new Vector2(Width, visibleHeight) / 2;

        // A child of the row, so that no neighbour covers it.
        var burst = Object.Parent.AddIcon("ui/hire-card-burst", TextAnchor.LowerLeft, center.X, center.Y);

        new Sequence()
            .Append(burst.Object.TweenScale(1.2f, BurstSeconds).WithEase(Ease.OutQuad))
            .Insert(FlashSeconds, burst.TweenAlpha(0, BurstSeconds - FlashSeconds))
            .On(TweenClock.Unscaled).LinkedTo(Object).OnComplete(burst.Object.Destroy);
    }

    void ShowCostChange(int by) => SpendResourceFlyingText
        .Add(offsetTransform.Object, pricePosition, SpendResourceFlyingText.Direction.Down)
        .Init(staticText: $"{CostInfo.Amount}", flyingText: $"{by}", CostInfo.Resource);
}
