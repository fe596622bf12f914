using static Skelmoor.TutorialStorage;

namespace Skelmoor;

/// <summary>
/// Determines which early hints about units are due: hire, level, redo, claim from the stars road. Code that shows their balloons asks
/// again when <see cref="StateChanged"/> is raised.
/// </summary>
public sealed class UnitUpgradeBalloonController : Component
{
    /// <summary>Raised when hints may have to appear or disappear.</summary>
    public event Action StateChanged = delegate { };

    static UnitsManager Units => UnitsManager.Instance;
    static StarsManager Stars => StarsManager.Instance;

    protected override void OnEnable()
    {
        TutorialStorage.Instance.TutorialPassed += OnTutorialPassed;
        ItemStorage.Instance.ItemChanged += Raise;
        MoneyManager.Instance.CurrencyVisualChanged[InGameCurrencies.Coins] += OnCoinsChanged;
        Units.UnitLockingChanged += OnUnitLockingChanged;
        BusManager.Instance.BusUpgraded += Raise;
        RankStorage.Instance.RewardTaken += Raise;
    }

    protected override void OnDisable()
    {
        TutorialStorage.Instance.TutorialPassed -= OnTutorialPassed;
        ItemStorage.Instance.ItemChanged -= Raise;
        MoneyManager.Instance.CurrencyVisualChanged[InGameCurrencies.Coins] -= OnCoinsChanged;
        Units.UnitLockingChanged -= OnUnitLockingChanged;
        BusManager.Instance.BusUpgraded -= Raise;
        RankStorage.Instance.RewardTaken -= Raise;
    }

    void OnTutorialPassed(string name)
    {
        if (name is TutorialUnitsUpgrade or TutorialGetUnitForStars)
            Raise();
    }

    void OnCoinsChanged(int current, int delta) => Raise();

    void OnUnitLockingChanged(CreatureType unit) => Raise();

    void Raise() => Log.SafeInvoke(StateChanged);

    static bool IsPending(string tutorial) => !TutorialStorage.Instance.IsTutorialPassed(tutorial);

    /// <summary>Whether the player still has to learn how to get units. This ends after a few stars.</summary>
    public static bool TeachesHiring => IsPending(TutorialGetUnitForStars);

    /// <summary>Whether a balloon should say that there is a person to hire.</summary>
    public static bool NeedBuyBalloonForAnyHumanPerson() => TeachesHiring && Units.CanBuyAnyHumanPersonRankTaken;

    /// <summary>Whether a balloon should tell the player to hire this person.</summary>
    public static bool NeedBuyBalloonForHumanPerson(CreatureType unit) =>
        TeachesHiring && Units.CanBuyHumanPersonRankTaken(unit);

    /// <summary>Whether to teach levels now. Hiring comes first.</summary>
    static bool CanTeachUpgrade => IsPending(TutorialUnitsUpgrade) && !NeedBuyBalloonForAnyHumanPerson();

    /// <summary>Whether a balloon should say that there is a person whose level can be raised.</summary>
    public static bool NeedUpgradeBalloonForAnyHumanPerson() => CanTeachUpgrade && Units.CanUpgradeAnyHumanPerson;

    /// <summary>Whether a balloon should tell the player to raise this person's level.</summary>
    public static bool NeedUpgradeBalloonForHumanPerson(CreatureType unit) =>
        CanTeachUpgrade && UnitsManager.IsCollectableHumanPerson(unit) && Units.CanUpgradeHumanUnit(unit);

    /// <summary>Whether a balloon should say that there is a person whose levels can get other items.</summary>
    public static bool NeedUnitChangeStatBalloonForAnyHumanPerson() =>
        IsPending(TutorialChangeUnitStats) && Units.CanResetAnyHumanPersonStats;

    /// <summary>Whether a balloon should explain how to replace the items in this person's levels.</summary>
    public static bool NeedUnitChangeStatBalloonForHumanPerson(CreatureType unit) =>
        IsPending(TutorialChangeUnitStats) && Units.CanChangeUnitStats(unit);

    /// <summary>Whether a balloon should point to a reward on the stars road.</summary>
    public static bool NeedStarRoadRewardBalloon() => TeachesHiring && Stars.NextToClaim(Stars.VisualStars) != null;

    /// <summary>Whether a balloon should tell the player to claim this unit on the stars road.</summary>
    public static bool NeedGetForStarsUnitBalloon(CreatureType unit) =>
        TeachesHiring && !Units.IsUnitOwned(unit) && CanClaimOnStarsRoad(unit);

    static bool CanClaimOnStarsRoad(CreatureType unit)
    {
        int stars = Stars.Stars ?? 0;
        return Stars.RoadElements.Any(element => Stars.CanClaim(element, stars) && element.Reward.Units.Contains(unit));
    }
}
