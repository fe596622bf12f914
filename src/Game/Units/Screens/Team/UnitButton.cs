namespace Skelmoor;

/// <summary>The tile of a unit in all lists: its portrait, set and level, and its cost or what it is waiting for.</summary>
public sealed partial class UnitButton : Component
{
    public enum ButtonType { OtherPlayer, Cost, AvailableToHire, LockedByRank }

    public enum BackgroundType { Light, Medium, Dark }

    BackgroundType backgroundType;
    int otherPlayerLevel;
    SceneObject? balloonParent;
    BalloonMessage? tutorialBuyMessage, tutorialUpgradeMessage, tutorialGetForStarsMessage;

    /// <summary>How far a balloon overlaps its tile. It is more in the deck, where there is little room above the tiles.</summary>
    float BalloonOverlap => balloonParent != null ? 6 : 9;

    public event Action<UnitButton> Clicked = delegate { };

    public SkinnedCreature SkinnedCreature { get; private set; }
    public CreatureType UnitId => SkinnedCreature.CreatureType;
    public ButtonType CurrentButtonType { get; private set; }
    public Button Button { get; private set; } = null!;

    /// <summary>Adds a tile centred on (x, y). It is empty until it is given a unit.</summary>
    public static UnitButton Add(SceneObject parent, TextAnchor anchor, float x, float y)
    {
        var rect = parent.AddRect("unit", anchor, x, y, Size.X, Size.Y);
        rect.Pivot = new Vector2(0.5f);

        var tile = rect.Object.Add<UnitButton>();
        tile.Build();
        return tile;
    }

    /// <summary>Shows a unit as the player has it, or could get it.</summary>
    /// <param name="balloonParent">the parent of its balloons; null for the tile itself</param>
    public void InitLocalPlayer(CreatureType unitId, ButtonType buttonType,
        BackgroundType backgroundType, SceneObject? balloonParent = null)
    {
        CurrentButtonType = buttonType;
        this.backgroundType = backgroundType;
        this.balloonParent = balloonParent;
        ShowUnit(new SkinnedCreature(unitId, UnitSkinsManager.Instance.GetCurrentSkin(unitId)));
        Refresh();
    }

    /// <summary>Shows a unit of another player's deck, which can't be pressed.</summary>
    public void InitOtherPlayer(SkinnedCreature unit, int level, BackgroundType backgroundType)
    {
        CurrentButtonType = ButtonType.OtherPlayer;
        this.backgroundType = backgroundType;
        otherPlayerLevel = level;
        Button.Interactable = false;
        ShowUnit(unit);
        Refresh();
    }

    protected override void OnEnable()
    {
        UnitSkinsManager.Instance.CurrentSkinChanged += OnCurrentSkinChanged;
        // The skin may have changed while the tile was inactive.
        OnCurrentSkinChanged(UnitId);
    }

    protected override void OnDisable() => UnitSkinsManager.Instance.CurrentSkinChanged -= OnCurrentSkinChanged;

    void OnCurrentSkinChanged(CreatureType unitId)
    {
        var current = new SkinnedCreature(unitId, UnitSkinsManager.Instance.GetCurrentSkin(unitId));
        if (CurrentButtonType != ButtonType.OtherPlayer && unitId == UnitId && current != SkinnedCreature)
            ShowUnit(current);
    }

    /// <summary>Shows or removes the balloon that teaches hiring.</summary>
    public void CheckTutorialBuyBalloon(bool needBalloon) =>
        CheckBalloon(needBalloon, ref tutorialBuyMessage, "gui.balloon.buyUnitTutorial.btn.unit");

    /// <summary>Shows or removes the balloon that teaches levels.</summary>
    public void CheckTutorialUpgradeBalloon(bool needBalloon) =>
        CheckBalloon(needBalloon, ref tutorialUpgradeMessage, "gui.balloon.upgradetutorial.btn.unit");

    /// <summary>Shows or removes the balloon that teaches claiming units for stars.</summary>
    public void CheckTutorialGetForStarsBalloon(bool needBalloon) =>
        CheckBalloon(needBalloon, ref tutorialGetForStarsMessage, "gui.balloon.upgradetutorial.btn.unit");

    void CheckBalloon(bool needBalloon, ref BalloonMessage? balloon, string key)
    {
        BalloonMessageManager.CheckBalloon(needBalloon, ref balloon, () => BalloonMessageManager.SpawnBalloon(
            Texts.Get(key), Object, balloonParent ?? Object, Corners.CornerType.Bottom, closeOnClick: false, BalloonOverlap,
            closeOnScroll: false));

        // A balloon would cover the "new" flag.
        bool hasBalloon = tutorialBuyMessage != null || tutorialUpgradeMessage != null || tutorialGetForStarsMessage != null;
        offerIndicator.Object.Active = !hasBalloon;
    }
}
