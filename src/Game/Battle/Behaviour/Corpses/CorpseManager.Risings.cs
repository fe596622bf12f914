using static Skelmoor.CreatureType;

namespace Skelmoor;

/// <summary>Who gets up from whose body, how often, and after how long.</summary>
public sealed partial class CorpseManager
{
    /// <param name="ResurrectTo">who gets up</param>
    /// <param name="MaxResurrectCount">the longest chain of risings that may lead to him</param>
    public sealed record ResurrectInfo(CreatureType ResurrectTo, int MaxResurrectCount, ResurrectTime CorpseResurrectTime);

    /// <summary>For how many seconds a body lies, give or take a few.</summary>
    public readonly record struct ResurrectTime(float CorpseLifeTime, float CorpseLifeTimeDelta)
    {
        public float GetRandomCorpseLifeTime() =>
            Math.Max(AtOnceSeconds, CorpseLifeTime + GameController.Instance.Dice.Range(-CorpseLifeTimeDelta, CorpseLifeTimeDelta));
    }

    const float AtOnceSeconds = 0.001f;

    static readonly ResurrectTime usual = new(10, 1), atOnce = new(0, 0);

    static readonly Dictionary<CreatureType, ResurrectInfo> resurrectInfos = Table(
        new(z_naked, 1, usual, h_naked, h_berserker, b_naked),
        new(z_puke, 1, usual, h_farmer, h_carlos, h_jailer, h_jailerrifle, h_mechanic, h_austin, h_agent, h_agent002),
        new(z_puke, 1, usual, b_farmer, b_cap, b_biker),
        new(z_girl, 1, usual, h_charlotte, h_judi, h_sniper, h_carol, h_queen),
        new(z_witch, 1, usual, h_medic, h_sonya, h_turbogirl, h_toadstool),
        new(z_builder, 1, usual, h_builder),
        new(z_chopper, 1, usual, h_chopper),
        new(z_cop, 1, usual, h_cop),
        new(z_gorvash, 1, usual, h_gorvash),
        new(z_firefighter, 1, usual, h_firefighter),
        new(z_heavyGuard, 1, usual, h_heavyGuard),
        new(z_monk, 1, atOnce, h_saw),
        new(z_undead, 1, usual, h_guard, b_builder),
        new(z_undead, 5, usual, z_undead),
        new(z_soldier, 1, usual, h_hero, h_lightSoldier, z_soldier),
        new(z_preAlien, 2, atOnce, z_prisoner),
        new(h_glenn2, 1, usual, h_glenn),
        new(z_puke, 2, usual, h_glenn2));

    /// <summary>Whose special power was bought gets up more often.</summary>
    static readonly Dictionary<CreatureType, ResurrectInfo> specialResurrectInfo = Table(
        new(h_glenn1, 3, usual, h_glenn),
        new(h_glenn2, 3, usual, h_glenn1),
        new(z_puke, 3, usual, h_glenn2));

    readonly record struct Rising(CreatureType To, int MaxCount, ResurrectTime Time, params CreatureType[] From);

    static Dictionary<CreatureType, ResurrectInfo> Table(params Rising[] risings)
    {
        var table = new Dictionary<CreatureType, ResurrectInfo>();
        foreach (var rising in risings)
        {
            var info = new ResurrectInfo(rising.To, rising.MaxCount, rising.Time);
            foreach (var from in rising.From)
                table.Add(from, info);
        }
        return table;
    }

    /// <param name="creature">as the player saw him</param>
    /// <param name="isSpecialIgnored">as if no power had been bought</param>
    /// <returns>none if he never gets up</returns>
    public static ResurrectInfo? GetResurrectingInfo(
        CreatureType creature, CreatureUpgradesProvider upgradeProvider, bool isSpecialIgnored = false)
    {
        bool hasPower = !isSpecialIgnored && upgradeProvider.IsSpecialPowerBought(UnitsManager.GetRealType(creature));
        if (hasPower && specialResurrectInfo.TryGetValue(creature, out var special))
            return special;
        return resurrectInfos.GetValueOrDefault(creature);
    }

    /// <returns>None if he stays where he fell</returns>
    public static CreatureType GetRespawnVisualType(Spawner.SpawnInfo spawnInfo, ResurrectInfo? resurrectInfo = null)
    {
        resurrectInfo ??= GetResurrectingInfo(spawnInfo.Options.VisualType, ProviderOf(spawnInfo));
        bool getsUp = resurrectInfo != null && spawnInfo.Options.ResurrectCounter < resurrectInfo.MaxResurrectCount;
        return getsUp ? resurrectInfo!.ResurrectTo : None;
    }

    public static bool WillUnitResurrectToSameFaction(Spawner.SpawnInfo spawnInfo, ResurrectInfo? resurrectInfo = null) =>
        UnitsManager.IsSameFaction(GetRespawnVisualType(spawnInfo, resurrectInfo), spawnInfo.Options.RealType);

    static CreatureUpgradesProvider ProviderOf(Spawner.SpawnInfo spawnInfo) =>
        spawnInfo.Spawner?.UnitUpgradesProvider ?? CreatureUpgradesProvider.Zero;

    public static bool IsResurrectingCreatureTemplate(CreatureTemplate creature) => resurrectInfos.ContainsKey(creature.UnitId);

    /// <summary>Gets up as himself.</summary>
    public static bool IsUndead(CreatureType creature) => resurrectInfos.GetValueOrDefault(creature)?.ResurrectTo == creature;

    /// <summary>In seconds, drawn anew each time.</summary>
    public static float GetCorpseLifeTime(CreatureType creature) =>
        (resurrectInfos.GetValueOrDefault(creature)?.CorpseResurrectTime ?? usual).GetRandomCorpseLifeTime();
}
