namespace Skelmoor;

/// <summary>The row of a synergy: its class and its parts, one per line.</summary>
public sealed class SynergyConfig
{
    readonly OrderedDictionary<string, SynergyParameters> parts = [];

    /// <summary>The number of the row, which also names its texts.</summary>
    public int Index { get; }

    public string ClassName { get; }

    /// <exception cref="ArgumentException">a part is listed twice</exception>
    public SynergyConfig(int index, string className, string parameters)
    {
        Index = index;
        ClassName = className;

        foreach (string line in parameters.Split('\n', StringSplitOptions.RemoveEmptyEntries))
        {
            var part = new SynergyParameters(line);
            parts.Add(part.PartName, part);
        }
    }

    public SynergyParameters GetParameters(string partName) =>
        parts.GetValueOrDefault(partName) ?? throw new FormatException($"GetParameter failed: {partName} is no part of Synergy_{Index}");

    /// <summary>Says which kind of part is missing from the row; null if it is complete.</summary>
    public string? Incompleteness
    {
        get
        {
            if (!HasPart(SynergyTypesStorage.Conditions))
                return $"Synergy without conditions. ConfigIndex {Index}";
            if (!parts.ContainsKey(nameof(SynergyConditionUnitSetDeckMin)))
                return $"Synergy without {nameof(SynergyConditionUnitSetDeckMin)}. ConfigIndex {Index}";
            if (ClassName == nameof(SynergyContinuousEffect))
                return HasPart(SynergyTypesStorage.Effects) ? null : $"Synergy without Effects. ConfigIndex {Index}";
            // CreateSynergyInstance refuses all other classes.
            if (ClassName != nameof(SynergyWithTrigger))
                return null;
            if (!HasPart(SynergyTypesStorage.TriggerConditions))
                return $"Synergy without TriggerCondition. ConfigIndex: {Index}";

            return HasPart(SynergyTypesStorage.TriggerActions) ? null : $"Synergy without TriggerActions. ConfigIndex: {Index}";
        }
    }

    /// <summary>Warnings about valid but suspicious parts. Create an instance first, or every value counts as unused.</summary>
    public IEnumerable<string> Warnings =>
        parts.Values.SelectMany(part => SynergyTypesStorage.IsKnown(part.PartName) ? part.Warnings : [$"unknown part {part.PartName}"]);

    bool HasPart<T>(Dictionary<string, SynergyTypesStorage.Factory<T>> factories) => parts.Keys.Any(factories.ContainsKey);

    /// <summary>Creates a synergy from the row, which has to be complete: see <see cref="Incompleteness"/>.</summary>
    /// <exception cref="FormatException">a value can't be read</exception>
    public Synergy CreateSynergyInstance()
    {
        var conditions = CreateInstances(SynergyTypesStorage.Conditions);
        return ClassName switch
        {
            nameof(SynergyContinuousEffect) => new SynergyContinuousEffect(this, conditions, CreateInstances(SynergyTypesStorage.Effects)),
            nameof(SynergyWithTrigger) => new SynergyWithTrigger(
                this, conditions, CreateTrigger(), CreateInstances(SynergyTypesStorage.TriggerActions)),
            _ => throw new FormatException($"Synergy creation failed (invalid ClassName):  Synergy_{Index} ClassName {ClassName}"),
        };
    }

    /// <summary>Creates the row's trigger. If there are several, only the last one is read.</summary>
    SynergyTriggerCondition CreateTrigger()
    {
        var factories = SynergyTypesStorage.TriggerConditions;
        var part = parts.Values.Last(it => factories.ContainsKey(it.PartName));
        return factories[part.PartName](part);
    }

    /// <summary>Creates the row's parts of one kind, in the order of the row.</summary>
    T[] CreateInstances<T>(Dictionary<string, SynergyTypesStorage.Factory<T>> factories)
    {
        var created = new List<T>();
        foreach (var part in parts.Values)
        {
            if (factories.TryGetValue(part.PartName, out var factory))
                created.Add(factory(part));
        }

        return [.. created];
    }
}
