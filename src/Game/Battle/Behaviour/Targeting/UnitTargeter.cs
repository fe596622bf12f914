namespace Skelmoor;

/// <summary>Finds a unit's targets. It stores none: each decision searches again, based on current positions.</summary>
public sealed partial class UnitTargeter
{
    // The default reach of blows, across the road and along it.
    const float VerticalMeleeZone = 0;
    const float HorizontalMeleeZone = 28;

    CommonBehaviour owner = null!;
    Enemies targets = null!;
    UnitTargetingInfo targetingInfo = UnitTargetingInfo.Empty;
    int internalMoveDirX;

    // The unit's own reach; 0 for the default.
    float personalHorizontalMeleeZone;
    float personalVerticalMeleeZone;

    /// <summary>Raised whenever the direction is set, even to the same value.</summary>
    public event Action MoveDirectionSetEvent = delegate { };

    /// <summary>1 to the right end of the road, -1 to the left one.</summary>
    public int MoveDirectionX
    {
        get => internalMoveDirX;
        set
        {
            internalMoveDirX = value;
            MoveDirectionSetEvent();
        }
    }

    /// <summary>Where the unit walks when no enemy makes it turn: 1, -1, or 0 if it finds targets everywhere.</summary>
    public int FreeMoveDirectionX { get; set; }

    /// <summary>Whether the unit is striking its target, which it keeps even if the target steps back a little.</summary>
    public bool IsAttackingMeleeTarget { get; set; }

    /// <summary>Whether the unit sees all targets at any distance and on both sides, and prefers none.</summary>
    public bool FindsTargetsEverywhere { get; set; }

    /// <summary>How far the unit's blows reach along the road.</summary>
    public float MeleeZoneX
    {
        get => personalHorizontalMeleeZone != 0 ? personalHorizontalMeleeZone : HorizontalMeleeZone;
        set => personalHorizontalMeleeZone = value;
    }

    /// <summary>How far the unit's blows reach to each side. 0 is enough, because the target has its own depth.</summary>
    public float MeleeZoneZ
    {
        get => personalVerticalMeleeZone != 0 ? personalVerticalMeleeZone : VerticalMeleeZone;
        set => personalVerticalMeleeZone = value;
    }

    /// <param name="personalHorizontalMeleeZone">0 for the default reach</param>
    /// <param name="personalVerticalMeleeZone">0 for the default reach</param>
    public void Init(int freeMoveDirectionX, CommonBehaviour owner, Enemies targets, bool findsTargetsEverywhere = false,
        float personalHorizontalMeleeZone = 0, float personalVerticalMeleeZone = 0)
    {
        this.owner = owner;
        MoveDirectionX = freeMoveDirectionX;
        this.targets = targets;
        this.personalHorizontalMeleeZone = personalHorizontalMeleeZone;
        this.personalVerticalMeleeZone = personalVerticalMeleeZone;
        FindsTargetsEverywhere = findsTargetsEverywhere;
        FreeMoveDirectionX = findsTargetsEverywhere ? 0 : freeMoveDirectionX;
        targetingInfo = UnitsManager.Instance.GetCreature(owner.CreatureType)?.Targeting ?? UnitTargetingInfo.Empty;
        fightsAsHuman = UnitsManager.IsAnyHumanPerson(owner.CreatureType) || UnitsManager.IsBandit(owner.CreatureType);
    }

    /// <summary>Whether the unit prefers bases to other targets.</summary>
    public bool IsEnemyBaseAttacker() => targetingInfo.IsEnemyBaseAttacker;

    /// <summary>Returns the targets of people on this side.</summary>
    public static Enemies GetHumanTargets(UnitTeam team) =>
        GameController.Instance.UnitRegister.GetUnitsForOtherTeam(team).Filter(IsTargetForHumans);

    static bool IsTargetForHumans(ICommonBehaviour target)
    {
        bool isIgnored = target.Creature?.Template.Traits.IsUnitInvisibleForHumans == true;
        return !isIgnored && !IsSupportUnitIgnoredByHumans(target);
    }

    // The only items that people attack are machines.
    static bool IsSupportUnitIgnoredByHumans(ICommonBehaviour target) => target.Type == UnitType.Support && target is not MachineBehaviour;

    public static bool IsSupportUnitIgnoredByBullets(ICommonBehaviour target, UnitTeam dealerTeam)
    {
        bool isOwnItem = target.Type == UnitType.Support && target.Team == dealerTeam;
        return isOwnItem || IsSupportUnitIgnoredByHumans(target);
    }

    /// <summary>Whether the unit is a base or an item. Cars are bases too, even while they drive.</summary>
    public static bool IsStationaryUnit(ICommonBehaviour unit) => unit.Type is UnitType.Support or UnitType.Base;
}
