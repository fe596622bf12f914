namespace Skelmoor.Workbench;

/// <summary>Names what is in the game, but no player could ever get to it.</summary>
static class ReachCheck
{
    const string FeatureRow = "Feature_", RoadRow = "StarsRoad_";

    /// <summary>Stars from which something begins.</summary>
    static readonly string[] conditions = ["param_PVPUnlockStars", "param_TutorialStars", "discount_bundle_minStars"];

    /// <summary>All that the campaign has.</summary>
    static int MostStars => MissionsStorage.MaxStars * MissionsStorage.Instance.Missions.Values.Count(static it => it.ZombieMainWave != "");

    /// <param name="table">which all readers have had</param>
    public static void Run(ConfigValues table)
    {
        CheckFeatures(table);
        CheckSets(table);
        if (StarsManager.Instance.RoadElements.LastOrDefault() is { } last && last.Stars > MostStars)
            Note(table, RoadRow + last.ConfigIndex, $"nobody can have {last.Stars} stars, for there are {MostStars}");
        foreach (string condition in conditions.Where(it => table.Optional.Whole(it, 0) > MostStars))
            Note(table, condition, $"nobody can have so many stars, for there are {MostStars}");
    }

    static void CheckFeatures(ConfigValues table)
    {
        foreach (var (number, feature) in FeaturesLocker.Instance.Features.Values.Index())
        {
            // The news are shut on purpose, until there is somebody who writes them.
            if (feature.FeatureType == FeaturesLocker.FeatureTypes.News)
                continue;
            if (feature.AutoUnLockStars is { } condition ? !condition.Passes(MostStars) : StarsManager.Instance.StarsToUnlockFeature(feature.ID) == null)
                Note(table, FeatureRow + number, $"{feature.ID} never opens: neither the stars road nor any number of stars does it");
        }
    }

    /// <summary>The road opens them one after the other.</summary>
    static void CheckSets(ConfigValues table)
    {
        int before = 0;
        foreach (int set in SetManager.AllVisibleSetsIds.Skip(1))
        {
            if (SetManager.GetStarsNeeded(set) is not { } stars)
                continue;
            if (stars <= before)
                Note(table, $"set_{set}", "it opens before the one that comes before it");
            before = stars;
        }
    }

    static void Note(ConfigValues table, string key, string reason) => table.Note(key, reason, isFatal: false);
}
