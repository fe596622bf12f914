namespace Skelmoor;

/// <summary>The stats of the bus, from its level and its parts.</summary>
public sealed partial class BusManager
{
    /// <summary>A stat of the bus, not one of the features that the player unlocks.</summary>
    public enum Feature { None, Durability, Damage, Slots, Shield }

    /// <summary>Where a stat comes from. Full is the sum of the other two.</summary>
    public enum FeatureSource { None, Full, PlacedParts, BusLevel }

    /// <summary>The present level of the bus, or the next one, for previews.</summary>
    public enum FeatureLevel { None, Current, Next }

    /// <summary>The bus's health in battle, including its parts.</summary>
    public int Durability => GetFeatureValue(Feature.Durability, FeatureSource.Full, FeatureLevel.Current);

    /// <summary>The damage of one shot from the hatch.</summary>
    public int Damage => GetFeatureValue(Feature.Damage, FeatureSource.BusLevel, FeatureLevel.Current);

    /// <summary>The damage that the parts absorb before the bus itself is hurt.</summary>
    public int Shield => GetFeatureValue(Feature.Shield, FeatureSource.PlacedParts, FeatureLevel.Current);

    /// <summary>
    /// Returns a feature's value from this source. Throws for invalid combinations: parts only have values for the current level, damage
    /// and slots only come from levels, and shields only from parts.
    /// </summary>
    public int GetFeatureValue(Feature feature, FeatureSource option, FeatureLevel level)
    {
        if (level is not (FeatureLevel.Current or FeatureLevel.Next))
            throw new ArgumentException($"Invalid FeatureLevel: {feature} {option} {level}");

        int busLevel = level == FeatureLevel.Current ? Level : Level + 1;
        if (busLevel > MaxLevel)
            throw new ArgumentException($"BusManager.GetFeatureValue({feature} {option} {level}) for lvl > MaxLevel");

        return option switch
        {
            FeatureSource.Full => GetFeatureValueByParts(feature, level) + GetFeatureValueByLevel(feature, busLevel),
            FeatureSource.PlacedParts => GetFeatureValueByParts(feature, level),
            FeatureSource.BusLevel => GetFeatureValueByLevel(feature, busLevel),
            _ => throw new ArgumentException($"Invalid FeatureSource: {feature} {option} {level}"),
        };
    }

    int GetFeatureValueByParts(Feature feature, FeatureLevel level)
    {
        if (level != FeatureLevel.Current)
            throw new ArgumentException("GetFeatureValueByParts available only for current level, requested: " + level);

        var parts = CarPartsManager.Instance.GetEquippedParts(CurrentBus).Select(part => part.Info);
        return feature switch
        {
            Feature.Durability => parts.Sum(part => part?.Durability ?? 0),
            Feature.Shield => parts.Sum(part => part?.Shield ?? 0),
            _ => throw new ArgumentException("Unexpected GetFeatureValue by Parts: " + feature),
        };
    }

    static int GetFeatureValueByLevel(Feature feature, int level) => feature switch
    {
        Feature.Durability => BusCharacteristicsStorage.Instance.GetCharacteristics(level).Durability,
        Feature.Damage => BusCharacteristicsStorage.Instance.GetCharacteristics(level).Damage,
        Feature.Slots => GetUnlockedSlotsIDs(level).Count(),
        _ => throw new ArgumentException("Unexpected GetFeatureValue by Level: " + feature),
    };
}
