namespace Skelmoor;

/// <summary>All synergies, and how close a deck is to each.</summary>
public sealed class SynergyManager : CommonReader
{
    /// <param name="ID">the number of the synergy's row</param>
    public sealed record CurrentSynergyInfoItem(int ID, UnitSet UnitSet, int CurrentUnitCount, int NeedUnitCount)
    {
        public float Completion => (float)CurrentUnitCount / NeedUnitCount;
        public bool IsActive => CurrentUnitCount >= NeedUnitCount;
    }

    readonly List<Synergy> synergies = [];

    public static SynergyManager Instance { get; } = new();

    public IEnumerable<SynergyConfig> Configs => synergies.Select(synergy => synergy.Config);

    public SynergyManager() : base("Synergy_") { }

    public override void ClearLoadedItems() => synergies.Clear();

    /// <summary>Reads all synergies. The unit sets must have been read before.</summary>
    public override bool LoadItems(ConfigValues dict)
    {
        foreach (var (index, row) in GetValuesByIncrement(dict, startValue: 0))
        {
            string className = row.GetString("ClassName");
            var synergy = row.GetParsed(
                "Parameters", parse: text => Create(row, new SynergyConfig(index, className, text)), defaultValue: null, kind: "synergy");
            if (synergy != null)
                synergies.Add(synergy);
        }

        return true;
    }

    /// <summary>Creates the synergy of a row; null if a part is missing.</summary>
    static Synergy? Create(ConfigValues row, SynergyConfig config)
    {
        if (config.Incompleteness is { } fault)
        {
            row.ReportFault("Parameters", fault, isFatal: false);
            return null;
        }

        var synergy = config.CreateSynergyInstance();
        if (synergy.GetReasonIfImpossible() is { } reason)
            row.ReportFault("Parameters", "Synergy can never be active: " + reason, isFatal: false);

        foreach (string warning in config.Warnings)
            row.ReportFault("Parameters", warning, isFatal: false);

        return synergy;
    }

    public Synergy GetSynergy(int index) => synergies.First(synergy => synergy.ConfigIndex == index);

    /// <summary>Whether this deck has a synergy that keeps its dead from rising as zombies.</summary>
    public bool PreventsRising(IEnumerable<SkinnedCreature> deck)
    {
        var active = GetSynergiesInfo(deck).Where(it => it.IsActive).Select(it => it.ID);
        var effects = active.Select(GetSynergy).OfType<SynergyContinuousEffect>().SelectMany(it => it.Effects);
        return effects.Any(it => it is SynergyEffectDenyTeammatesZombieResurrection);
    }

    /// <summary>Returns how many of these people belong to the set of each synergy.</summary>
    /// <param name="excludedSets">sets whose synergies are left out</param>
    public List<CurrentSynergyInfoItem> GetSynergiesInfo(
        IEnumerable<SkinnedCreature> creatures, IReadOnlyList<UnitSet>? excludedSets = null)
    {
        var counts = creatures.CountBy(UnitSetManager.Instance.GetUnitSet).ToDictionary();
        var excluded = excludedSets ?? [];
        var included = synergies.Where(it => !excluded.Contains(it.UnitSet));
        return [.. included.Select(it => new CurrentSynergyInfoItem(
            it.ConfigIndex, it.UnitSet, counts.GetValueOrDefault(it.UnitSet), it.DeckMinimum.DeckMin))];
    }
}
