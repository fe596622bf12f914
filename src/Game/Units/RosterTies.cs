namespace Skelmoor;

/// <summary>
/// What the rules of people ask of the rooms that bring people to the player: the garage, the stars road, the store and this week's
/// event. Each of them answers here once it stands; until then somebody's rarity tells which way he comes.
/// </summary>
public class RosterTies
{
    public static RosterTies Instance { get; set; } = new();

    /// <summary>Nobody's level goes beyond it.</summary>
    public virtual int BusLevel => BusManager.Instance.Level;

    /// <summary>The stars road brings him.</summary>
    public virtual bool ComesByStars(CreatureTemplate unit) => unit.Rarity == CreatureTemplate.CreatureRarity.StarReward;

    /// <summary>How many stars it takes, and how many the player has; none if the road doesn't bring him.</summary>
    public virtual (int Needed, int Owned)? StarsFor(CreatureType unit) =>
        StarsManager.Instance.StarsToUnlockUnit(unit) is { } needed ? (needed, StarsManager.Instance.Stars ?? 0) : null;

    /// <summary>A product of the store holds him.</summary>
    public virtual bool ComesByProduct(CreatureTemplate unit) => ProductsManager.Instance.HasProductWithUnit(unit.UnitId);

    /// <summary>Makes good for levels that an older game had, and this one no longer has.</summary>
    /// <param name="lostStats">what they had added to each stat; none for things of the roof rack</param>
    public virtual void CompensateLostLevels(IReadOnlyList<int> oldLevels, IReadOnlyList<int>? lostStats) =>
        CompensationManager.Instance.CompensateMaxUnitRanksDecrease(oldLevels, lostStats);

    /// <summary>The same for the bus, which had this level.</summary>
    public virtual void CompensateLostBusLevels(int oldLevel) => CompensationManager.Instance.CompensateMaxBusLevelDecrease(oldLevel);
}
