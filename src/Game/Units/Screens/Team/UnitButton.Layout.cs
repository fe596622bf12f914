namespace Skelmoor;

/// <summary>
/// The head extends above the tile. The level is in the left corner, the set in the right one, and the price at the bottom edge. People
/// who shoot have a bullet below the level.
/// </summary>
public sealed partial class UnitButton
{
    public static readonly Vector2 Size = new(52, 54.5f);

    Image background = null!, imageGlow = null!;
    SceneObject face = null!, goldenLight = null!, picture = null!, rangedIcon = null!;
    SceneObject sets = null!, priceTag = null!, notification = null!;
    OfferIndicator offerIndicator = null!;
    UnitLevelIcon unitLevelIcon = null!;
    Tweener? tweenerGlow;

    void Build()
    {
        Object.Add<RaycastableGraphic>();
        face = Object.AddStretched("face").Object;
        imageGlow = face.AddIcon("ui/glow", TextAnchor.MiddleCenter, 0, 0, scale: 1.75f);
        imageGlow.Object.Active = false;
        background = face.AddIcon("ui/unit-tile-light", TextAnchor.MiddleCenter, 0, 0);

        goldenLight = face.AddStretched("gold", new Padding(5, 5, 5, 7)).Object;
        goldenLight.Add(new ImageWithoutTexture { Color = Color.FromHex("f0a92bb0"), IsRaycastTarget = false });
        goldenLight.AddFittedImage(Game.LightsStorage.Get(LightsStorage.Color.White), TextAnchor.MiddleCenter, 0, 0, size: 44);

        picture = face.AddStretched("picture").Object;
        rangedIcon = face.AddIcon("icons/icon_ranged", TextAnchor.UpperLeft, 7, -24, scale: 1.1f).Object;
        sets = face.AddStretched("sets").Object;
        priceTag = face.AddRect("ticket", TextAnchor.LowerCenter, 0, 5, 0, 0).Object;

        unitLevelIcon = UnitLevelIcon.Add(face, TextAnchor.UpperLeft, 6, -7);
        notification = face.AddNewMark(TextAnchor.UpperLeft, 6, -5).Object;
        offerIndicator = OfferIndicator.Add(face, TextAnchor.UpperCenter, 0, -2);
        Button = Object.Add(new GreenButton { TransformToMove = face.Rect, Clicked = () => Clicked(this) });
    }

    void ShowUnit(SkinnedCreature unit)
    {
        SkinnedCreature = unit;
        picture.DestroyChildren();
        Portrait.AddTo(picture, unit).IsGrey = CurrentButtonType is ButtonType.AvailableToHire or ButtonType.LockedByRank;
        rangedIcon.Active = UnitsManager.IsCollectableHumanPerson(unit.CreatureType) && UnitsManager.IsShooter(unit.CreatureType);

        sets.DestroyChildren();
        var set = UnitSetManager.Instance.GetUnitSet(unit);
        if (set != UnitSet.None)
            SimpleSynergyIcon.Add(sets, TextAnchor.UpperRight, -4, -6).Init(set, isTinyIcon: false);

        if (CurrentButtonType == ButtonType.OtherPlayer)
            return;

        foreach (var (i, other) in UnitSkinsManager.Instance.GetJoinableUnitSets(UnitId).Index())
            SimpleSynergyIcon.Add(sets, TextAnchor.UpperRight, -3, -21 - 11 * i).Init(other, isTinyIcon: true);
    }

    public void Refresh()
    {
        var type = CurrentButtonType;
        background.Sprite = Assets.GetSprite("ui/unit-tile-" + backgroundType.ToString().ToLowerInvariant());
        goldenLight.Active = UnitBadge.IsGolden(UnitId);
        notification.Active = type == ButtonType.AvailableToHire && UnitsManager.Instance.CanBuyOrUnlockUnitNow(UnitId);
        offerIndicator.Init(UnitId, marksNewUnits: type == ButtonType.AvailableToHire && !UnitsManager.Instance.NeedStarForUnit(UnitId));
        priceTag.DestroyChildren();
        unitLevelIcon.Object.Active = false;

        switch (type)
        {
            case ButtonType.OtherPlayer:
                unitLevelIcon.InitOtherPlayer(UnitId, otherPlayerLevel);
                break;
            case ButtonType.Cost:
                unitLevelIcon.InitLocalPlayer(UnitId);
                CostMana.Add(priceTag, TextAnchor.MiddleCenter, 0, 0).Init(UnitsManager.Instance.GetTemplateUnitCost(UnitId));
                break;
            case ButtonType.AvailableToHire:
                ShowWayToGet();
                break;
            case ButtonType.LockedByRank:
                priceTag.AddIcon("ui/glyph-lock", TextAnchor.MiddleCenter, 0, 5, scale: 1.2f);
                break;
        }
    }

    /// <summary>Shows how to get the unit: with stars, money, an offer or an event.</summary>
    void ShowWayToGet()
    {
        var (icon, text) = DescribeWayToGet();
        var plate = priceTag.AddImage("ui/button-yellow", TextAnchor.MiddleCenter, 0, 0, 92, 38).Object;
        plate.Scale = new Vector2(0.5f);
        priceTag.AddFittedImage(Assets.GetSprite(icon), TextAnchor.MiddleCenter, -16, 2, size: 14);
        priceTag.AddCaption(text, TextAnchor.MiddleCenter, 6, 1.5f, maxWidth: 28, size: 10, TextColorPalette.OnYellow);
    }

    (string Icon, string Text) DescribeWayToGet()
    {
        var units = UnitsManager.Instance;
        var creature = UnitsManager.GetTemplate(UnitId);
        if (StarsManager.Instance.StarsToUnlockUnit(UnitId) is { } stars)
            return ("icons/award_star", $"{stars}");

        if (units.CanGetLockedUnitByInGameCurrency(creature))
        {
            var cost = units.GetCost(UnitId);
            return (Icons.GetSpriteName(cost.CurrencyType), FxMoneyFormatter.FormatMoney(cost.CurrencyAmount, showPlusSign: false));
        }

        return units.CanGetLockedUnitByProduct(creature)
            ? ("icons/menu_shop", Texts.Get("gui.menu.team.byOffer"))
            : ("icons/menu_skull", Texts.Get("gui.menu.team.byEvent"));
    }

    public void SetGlowEnabled(bool isEnabled)
    {
        if (imageGlow.Object.Active == isEnabled)
            return;

        TweenUtils.KillAndNull(ref tweenerGlow);
        imageGlow.Object.Active = isEnabled;
        imageGlow.Color = Color.FromHex("ffe27a");

        if (isEnabled)
            tweenerGlow = imageGlow.TweenAlpha(0.3f, 1).WithEase(Ease.Linear).WithYoyo();
    }
}
