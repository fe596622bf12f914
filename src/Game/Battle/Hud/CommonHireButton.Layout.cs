namespace Skelmoor;

/// <summary>What a card looks like: in colour when it can be used, brown and lower when it can't.</summary>
public partial class CommonHireButton
{
    public const float Width = 44, Height = 54.5f;

    /// <summary>The picture in the card's rim.</summary>
    const float WindowX = 4.5f, WindowY = -4.5f, WindowWidth = 35, WindowHeight = 39;

    /// <summary>Hats rise over the rim.</summary>
    const float RoomForHats = 20.5f;

    const float PersonScale = 1.34f;

    const float HopHeight = 6, HopSeconds = 0.25f, FlashSeconds = 0.1f;

    static readonly Color BuffedCooldownColor = new(1, 2 / 255f, 242 / 255f, 102 / 255f);
    static readonly Color NormalCooldownColor = new(37 / 255f, 32 / 255f, 24 / 255f, 127 / 255f);
    static readonly Color lamp = Color.FromHex("ffe0a0");
    static readonly Color waterOff = Color.FromHex("3b5d56");
    static readonly Color rageOff = Color.FromHex("7a3a2a");

    Rect offsetTransform = null!;
    Image background = null!;
    Portrait unitIcon = null!;
    Image cooldownImage = null!;
    Image flash = null!;
    Image costIcon = null!;
    TextV2 costText = null!;
    LevelBadge? level;
    Sprite? faceInColour;
    Motion? hop;
    Motion? flashing;
    (bool InColour, int Price)? shown;
    float sunkTo;
    float hopped;

    bool IsThing => !UnitsManager.IsAnyHumanPerson(UnitId);

    void Build()
    {
        Object.Add<RaycastableGraphic>();
        buttonToPress = Object.Add<PressableButton>();
        Object.Add<OnClickSound>();
        if (UnitsManager.IsSpecialHuman(UnitId))
            Object.AddIcon("ui/glow", TextAnchor.MiddleCenter, 0, 0, 1.5f).Color = Color.White.WithAlpha(0.3f);
        offsetTransform = Object.AddStretched("face");
        var face = offsetTransform.Object;
        faceInColour = Assets.GetSprite(FaceOf(UnitId));
        background = face.AddImage("ui/hire-card", TextAnchor.UpperLeft);
        unitIcon = IsThing ? Portrait.AddThing(face, UnitId, TextAnchor.UpperLeft, Width / 2, -41) : AddPerson(face);
        AddCover(face);
        costIcon = face.AddIcon(Cost.Resource == WaterManager.Resource.Water ? "icons/award_water" : "icons/award_rage", TextAnchor.UpperLeft, 13, -47.9f, 0.72f);
        costText = face.AddBold("", 10, TextAnchor.UpperLeft, 27, -48.4f);
        costText.Alignment = TextAnchor.MiddleCenter;
        flash = face.AddImage("ui/hire-card-cover", TextAnchor.UpperLeft, WindowX, WindowY, WindowWidth, WindowHeight);
        flash.CatchesPointer = false;
        flash.Color = Color.White.WithAlpha(0);
        if (!isUnitBought)
            face.AddIcon("ui/glyph-lock", TextAnchor.UpperLeft, Width / 2, -25, 1.5f);
        else if (UnitsManager.GetPersonOrItemLevel(UnitId) is > 0 and var rank)
            level = face.AddLevel(rank, TextAnchor.UpperLeft, 5.5f, -6);
    }

    Portrait AddPerson(SceneObject face)
    {
        var window = face.AddRect("window", TextAnchor.UpperLeft, WindowX, WindowY + RoomForHats, WindowWidth, WindowHeight + RoomForHats).Object;
        window.Add<ClipRect>();
        return Portrait.AddPerson(window, Unit, TextAnchor.LowerLeft, 15.7f, -3.5f, PersonScale);
    }

    void AddCover(SceneObject face)
    {
        cooldownImage = face.AddImage("ui/hire-card-cover", TextAnchor.UpperLeft, WindowX, WindowY, WindowWidth, 0);
        cooldownImage.CatchesPointer = false;
        var edge = cooldownImage.Object.AddRect("edge", TextAnchor.LowerCenter, 0, 0, WindowWidth, 1.2f).Object.Add<Image>();
        edge.CatchesPointer = false;
        edge.Color = lamp;
    }

    static string FaceOf(CreatureType unit)
    {
        if (UnitsManager.IsSpecialHuman(unit))
            return "ui/hire-card-special";
        if (UnitsManager.IsHumanItem(unit))
            return "ui/hire-card-item";
        return IsRare(unit) ? "ui/hire-card-rare" : "ui/hire-card";
    }

    static bool IsRare(CreatureType unit) => UnitsManager.Instance.GetCreature(unit)?.Rarity
        is CreatureTemplate.CreatureRarity.Rare or CreatureTemplate.CreatureRarity.Epic or CreatureTemplate.CreatureRarity.Legendary;

    LevelBadge.Look BadgeLook => UnitsManager.Instance.GetCreature(UnitId)?.UpgradeCategory == CreatureTemplate.CreatureUpgradeCategory.Golden
        ? LevelBadge.Look.Golden
        : IsRare(UnitId) ? LevelBadge.Look.Special : LevelBadge.Look.Plain;

    void ShowFace(bool isBuyable)
    {
        // Who was just paid stays in colour for as long as the flash lasts.
        bool inColour = isBuyable || flashing != null;
        if (shown == (inColour, Cost.Amount))
            return;
        shown = (inColour, Cost.Amount);
        bool isWater = Cost.Resource == WaterManager.Resource.Water;
        background.Sprite = inColour ? faceInColour : Assets.GetSprite("ui/hire-card-brown");
        unitIcon.IsGrey = !inColour;
        if (level != null)
            level.Kind = inColour ? BadgeLook : LevelBadge.Look.Brown;
        costIcon.Color = Color.White.WithAlpha(inColour ? 1 : 0.55f);
        costText.Text = $"{Cost.Amount}";
        costText.PaletteIndex = !inColour ? 0 : isWater ? Colors.WaterPaletteIndex : Colors.RagePaletteIndex;
        if (inColour)
            return;
        costText.Color = isWater ? waterOff : rageOff;
        costText.OutlineColor = Color.Clear;
    }

    /// <param name="left">share of the rest that is still to come</param>
    void ShowCooldown(float left)
    {
        cooldownImage.Object.Active = left > 0;
        cooldownImage.Rect.SizeDelta = new Vector2(WindowWidth, left * WindowHeight);
    }

    void TintCover() => cooldownImage.Color = cooldownInfo is { HasMultipliers: true } ? BuffedCooldownColor : NormalCooldownColor;

    void Sink(float to)
    {
        sunkTo = to;
        PlaceFace();
    }

    void PlaceFace() => offsetTransform.AnchoredPosition = new Vector2(0, sunkTo + hopped);

    /// <summary>He is ready.</summary>
    public void Hop()
    {
        TweenUtils.KillAndNull(ref hop);
        float way = 0;
        hop = Motion.To(() => way, Show, 1, HopSeconds).On(TweenClock.Unscaled).TiedTo(Object);

        void Show(float share)
        {
            way = share;
            hopped = HopHeight * MathF.Sin(share * MathF.PI);
            PlaceFace();
        }
    }

    /// <summary>The price leaves upwards, and the card flashes.</summary>
    public void ShowPaid(CreatureCost paid)
    {
        TweenUtils.KillAndNull(ref flashing);
        flash.Color = Color.White.WithAlpha(0.34f);
        flashing = flash.TweenAlpha(0, FlashSeconds).On(TweenClock.Unscaled).OnComplete(() =>
        {
            flashing = null;
            ShowFace(CanBuyCard());
        });
        ShowFace(isBuyable: true);
        SpendResourceFlyingText.Add(Object, $"-{paid.Amount}", paid.Resource, new Vector2(0, 8), SpendResourceFlyingText.Way.Up);
    }

    void ShowCostChange(int by) =>
        SpendResourceFlyingText.Add(offsetTransform.Object, $"{by}", Cost.Resource, new Vector2(0, -Height), SpendResourceFlyingText.Way.Down);
}
