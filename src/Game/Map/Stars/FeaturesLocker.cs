using System.Globalization;
using System.Text.Json.Nodes;
using Skelmoor.SaveGame;

namespace Skelmoor;

/// <summary>
/// Decides which parts of the game, sets and missions are unlocked. They are unlocked by rewards, or by the number of stars.
/// </summary>
public sealed class FeaturesLocker : CommonReader, IPlayerProgress
{
    public enum FeatureTypes
    {
        None, ADVideo, WeeklyEvent, Roulette,
        Buffs = 5, TimeBoxes, Seller, PVP, Quest, Set, CrossPromo, Mission, News, UnitSkinsAvail,
    }

    /// <summary>A condition on the player's stars, such as "> 14" or "&lt; 5".</summary>
    public readonly record struct ConditionConfig(bool IsGreater, int ConditionValue)
    {
        public bool Passes(int stars) => IsGreater ? stars > ConditionValue : stars < ConditionValue;

        internal static ConditionConfig? Parse(string text) => text.Split(' ', StringSplitOptions.RemoveEmptyEntries) switch
        {
            [] => null,
            [">" or "<", var value] => new(text.Contains('>'), ContentNumber.ParseInt(value)),
            _ => throw new FormatException("Failed to parse condition symbol: " + text),
        };
    }

    /// <param name="AutoLockStars">locks the feature while true, overriding everything else</param>
    /// <param name="AutoUnLockStars">unlocks the feature while true, without a reward</param>
    public sealed record FeatureConfig(
        string ID, FeatureTypes FeatureType, ConditionConfig? AutoLockStars, ConditionConfig? AutoUnLockStars);

    const string ClaimedKey = "FeaturesLocker.ClaimedFeatures";

    readonly OrderedDictionary<string, FeatureConfig> features = [];
    HashSet<string> claimedFeatures = [];

    public static FeaturesLocker Instance { get; internal set; } = new();

    public IReadOnlyDictionary<string, FeatureConfig> Features => features;
    public IReadOnlySet<string> ClaimedFeatures => claimedFeatures;

    /// <summary>Called when features of a type may have been locked or unlocked, with the id of one of them.</summary>
    public Dictionary<FeatureTypes, Action<string>?> FeatureLockingChanged { get; } =
        Enum.GetValues<FeatureTypes>().ToDictionary(type => type, _ => (Action<string>?)null);

    public FeaturesLocker() : base("Feature_") { }

    /// <param name="defaultResult">for ids without a row; if null, such an id is reported as an error and locked</param>
    public bool IsLocked(string featureID, bool? defaultResult = null)
    {
        if (features.TryGetValue(featureID, out var feature))
            return IsLocked(feature, StarsManager.Instance.Stars ?? 0);

        if (defaultResult == null)
            Log.Error("Feature not found for check locking: " + featureID);

        return defaultResult ?? true;
    }

    bool IsLocked(FeatureConfig feature, int stars)
    {
        // overrides even features that the player was given
        if (feature.AutoLockStars?.Passes(stars) == true)
            return true;

        bool isUnlocked = claimedFeatures.Contains(feature.ID) || feature.AutoUnLockStars?.Passes(stars) == true;
        return !isUnlocked;
    }

    /// <summary>Returns how many stars unlock a feature automatically; null if stars alone don't.</summary>
    public int? MinStarsForAutoUnlock(string featureID)
    {
        var condition = features.GetValueOrDefault(featureID)?.AutoUnLockStars;
        // the condition "> 14" passes at 15
        return condition?.ConditionValue + 1;
    }

    public FeatureTypes GetTypeByID(string featureID)
    {
        if (features.TryGetValue(featureID, out var feature))
            return feature.FeatureType;

        Log.Error("Feature not found for check MinStarsForAutoUnlock: " + featureID);
        return FeatureTypes.None;
    }

    /// <summary>Returns the 3 of "Feature.set_3"; -1 if there is no number.</summary>
    public static int GetSetFromFeatureId(string featureId)
    {
        string[] parts = featureId.Split('_', StringSplitOptions.RemoveEmptyEntries);
        string? number = parts.ElementAtOrDefault(1);
        return int.TryParse(number, NumberStyles.None, CultureInfo.InvariantCulture, out int set) ? set : -1;
    }

    /// <summary>Unlocks a feature that the player was given, unless the number of his stars locks it.</summary>
    public void ClaimFeature(string featureID)
    {
        if (!claimedFeatures.Add(featureID))
            Log.Warning("Failed to claim feature: " + featureID);

        if (features.TryGetValue(featureID, out var feature))
            Log.SafeInvoke(FeatureLockingChanged[feature.FeatureType], featureID);
        else
            Log.Warning("Feature without config claimed: " + featureID);
    }

    /// <summary>Calls the listeners once for each type of feature that depends on stars.</summary>
    internal void OnStarsChanged()
    {
        var starFeatures = features.Values.Where(it => it.AutoLockStars != null || it.AutoUnLockStars != null);
        foreach (var feature in starFeatures.DistinctBy(it => it.FeatureType).ToList())
            Log.SafeInvoke(FeatureLockingChanged[feature.FeatureType], feature.ID);
    }

    public override void ClearLoadedItems() => features.Clear();

    public override bool LoadItems(ConfigValues dict)
    {
        foreach (var (_, row) in GetValuesByIncrement(dict, startValue: 0))
        {
            string id = row.GetString("ID");
            var type = row.GetParsed("FeatureType", EnumUtils.Parse<FeatureTypes>, kind: "feature type");
            var feature = new FeatureConfig(id, type, ReadCondition(row, "AutoLockStars"), ReadCondition(row, "AutoUnLockStars"));
            if (!features.TryAdd(id, feature))
                row.ReportFault("ID", "duplicate " + id, isFatal: false);
        }

        return true;
    }

    static ConditionConfig? ReadCondition(ConfigValues row, string column) =>
        row.GetParsed(column, ConditionConfig.Parse, defaultValue: "", kind: "condition \"> 14\"");

    public void OnSave(ISaver saverLocal, ISaver saverServer)
    {
        if (claimedFeatures.Count > 0)
            saverServer.SaveItem(ClaimedKey, SavedLists.ToJson(claimedFeatures));
    }

    public void CleanupBeforeOnLoad() => claimedFeatures = [];

    public void OnLoad(ILoader loaderLocal, ILoader loaderServer) =>
        claimedFeatures = [.. SavedLists.FromJson<string>(loaderServer.LoadItem(ClaimedKey, (JsonArray?)null))];
}
