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
        CheckRoad(table);
        CheckQuests(table);
        CheckPeople(table);
        if (BattleParams.Instance.BanditTruckMissionId is > 0 and var mission && !MissionsStorage.Instance.Missions.ContainsKey(mission))
            Note(table, BattleParams.Prefix + "banditTruckMissionId", $"there is no mission {mission}");
        if (WeeklyEventManager.Instance.Config is var events && events.StartCost.CurrencyAmount > events.WelcomeReward.CurrencyAmount)
            Note(table, "weeklyEvent_instance", "a start costs more than a newcomer has");
        if (StarsManager.Instance.RoadElements.LastOrDefault() is { } last && last.Stars > MostStars)
            Note(table, RoadRow + last.ConfigIndex, $"nobody can have {last.Stars} stars, for there are {MostStars}");
        foreach (string condition in conditions.Where(it => table.Optional.Whole(it, 0) > MostStars))
            Note(table, condition, $"nobody can have so many stars, for there are {MostStars}");
    }

    static void CheckFeatures(ConfigValues table)
    {
        foreach (var (number, feature) in FeaturesLocker.Instance.Features.Values.Index())
        {
            // The news are shut on purpose, until news are written.
            if (feature.FeatureType == FeaturesLocker.FeatureTypes.News)
                continue;
            if (feature.AutoUnLockStars is { } condition ? !condition.Passes(MostStars) : StarsManager.Instance.StarsToUnlockFeature(feature.ID) == null)
                Note(table, FeatureRow + number, $"{feature.ID} never opens: neither the stars road nor any number of stars does it");
        }
    }

    /// <summary>People, paints, coats and features are given once.</summary>
    static void CheckRoad(ConfigValues table)
    {
        var given = new HashSet<string>();
        foreach (var element in StarsManager.Instance.RoadElements)
        {
            var reward = element.Reward;
            var things = reward.Units.Select(static it => $"{it}").Concat(reward.Paints.Select(static it => $"the paint {it}")).Concat(reward.Features)
                .Concat(reward.UnitSkins.SelectMany(static it => it.Value.Select(skin => $"{it.Key}#{skin}")));
            foreach (string again in things.Where(it => !given.Add(it)))
                Note(table, RoadRow + element.ConfigIndex, $"the road gives {again} twice");
        }
    }

    /// <summary>Features are asked for by names that hold a number: each must lead to something, and each quest needs one.</summary>
    static void CheckQuests(ConfigValues table)
    {
        for (int quest = 1; table.Has("quest_" + quest); quest++)
        {
            if (!FeaturesLocker.Instance.Features.ContainsKey($"Feature.quest_{quest}"))
                Note(table, FeatureRow + FeaturesLocker.Instance.Features.Count, $"the quest {quest} never comes: there is no Feature.quest_{quest}");
        }
        foreach (var (number, feature) in FeaturesLocker.Instance.Features.Values.Index())
        {
            string row = feature.ID.Split('.')[^1].ToLowerInvariant();
            bool isKnown = feature.FeatureType is FeaturesLocker.FeatureTypes.Quest or FeaturesLocker.FeatureTypes.Set or FeaturesLocker.FeatureTypes.Mission
                ? row == "quest_all" || table.Has(row)
                : CodeCheck.Names(feature.ID);
            if (!isKnown)
                Note(table, FeatureRow + number, $"nothing asks for {feature.ID}");
        }
    }

    /// <summary>Somebody whom no rank, price, gift or event brings.</summary>
    static void CheckPeople(ConfigValues table)
    {
        var gifts = table.Report.Texts.Where(static it => it.Kind == TextKinds.Reward).Select(static it => QuestReward.Parse(it.Text, static _ => { })).ToList();
        var given = gifts.SelectMany(static it => it.Units).ToHashSet();
        foreach (var unit in CreatureTemplate.AllUnitIds.Where(static it => UnitsManager.IsHumanPersonOrItem(it)))
        {
            if (UnitsManager.Instance.GetCreature(unit) is { BuyCondition: null, Nature.ComesByEvent: false } && !given.Contains(unit)
                && unit != CreatureType.h_naked)
                Note(table, $"unit_{unit}", "nobody can ever get this card");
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
