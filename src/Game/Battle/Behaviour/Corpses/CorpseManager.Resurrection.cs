namespace Skelmoor;

/// <summary>Which kind rises from which corpse, how often, and after how long, as configured for each creature.</summary>
public sealed partial class CorpseManager
{
    /// <summary>Lifetime of a corpse that rises at once, in seconds.</summary>
    const float MinLifeTime = 0.001f;

    /// <param name="creature">the kind that the player saw</param>
    /// <param name="isSpecialIgnored">whether to ignore bought special powers</param>
    /// <returns>how this kind rises; null if it never does</returns>
    public static ResurrectInfo? GetResurrectingInfo(CreatureType creature,
        CreatureUpgradesProvider upgradeProvider, bool isSpecialIgnored = false)
    {
        var traits = UnitsManager.GetTraits(creature);
        bool hasPower = !isSpecialIgnored && upgradeProvider.IsSpecialPowerBought(UnitsManager.GetRealType(creature));
        if (hasPower && traits.SpecialResurrectInfo != null)
            return traits.SpecialResurrectInfo;

        return traits.ResurrectInfo;
    }

    /// <returns>the kind that rises from the dead unit; None if it doesn't rise</returns>
    public static CreatureType GetRespawnVisualType(Spawner.SpawnInfo spawnInfo, ResurrectInfo? resurrectInfo = null)
    {
        resurrectInfo ??= GetResurrectingInfo(spawnInfo.Options.VisualType, GetUpgradesProvider(spawnInfo));
        if (resurrectInfo == null || spawnInfo.Options.ResurrectCounter >= resurrectInfo.MaxResurrectCount)
            return CreatureType.None;

        return resurrectInfo.ResurrectTo;
    }

    public static bool WillUnitResurrectToSameFaction(Spawner.SpawnInfo spawnInfo, ResurrectInfo? resurrectInfo = null) =>
        UnitsManager.IsSameFaction(GetRespawnVisualType(spawnInfo, resurrectInfo), spawnInfo.Options.RealType);

    static CreatureUpgradesProvider GetUpgradesProvider(Spawner.SpawnInfo spawnInfo) => spawnInfo.Spawner.UnitUpgradesProvider;

    /// <summary>Whether this kind rises as itself.</summary>
    public static bool IsUndead(CreatureType creature) => UnitsManager.GetTraits(creature).ResurrectInfo?.ResurrectTo == creature;

    /// <summary>Returns a random lifetime for a corpse of this kind, in seconds.</summary>
    public static float GetCorpseLifeTime(CreatureType creature) => GetRandomCorpseLifeTime(UnitsManager.GetTraits(creature).ResurrectInfo);

    static float GetRandomCorpseLifeTime(ResurrectInfo? resurrectInfo)
    {
        float average = resurrectInfo?.CorpseResurrectTime ?? ResurrectInfo.DefaultSeconds;
        float spread = average * ResurrectInfo.VariationFraction;
        return Math.Max(MinLifeTime, average + GameController.Instance.Dice.Range(-spread, spread));
    }
}
