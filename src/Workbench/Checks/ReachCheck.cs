namespace Skelmoor.Workbench;

/// <summary>Finds content that no player can reach, such as a card that can't be obtained.</summary>
static class ReachCheck
{
    const string FeaturePrefix = "Feature_", RoadPrefix = "StarsRoad_";

    /// <summary>Parameters with the number of stars that unlocks something.</summary>
    static readonly string[] starParameters = ["param_PVPUnlockStars", "param_TutorialStars", "discount_bundle_minStars"];

    /// <summary>The number of stars in the campaign. Missions without a main wave have no fight, and so no stars.</summary>
    static int TotalStars =>
        MissionsStorage.MaxStars * MissionsStorage.Instance.Missions.Values.Count(it => it.ZombieMainWave != "");

    /// <summary>Checks the rows that refer to others by number. This works even if other rows have faults.</summary>
    public static void CheckReferences(ConfigValues table)
    {
        CheckFeatureReferences(table);
        CheckTips(table);

        foreach (int set in SetManager.AllVisibleSetsIds.Where(SetManager.Instance.SetHasCutscene))
        {
            var cutscene = new CutsceneManager.CutsceneId(CutsceneMenu.CutsceneNamePrefix + set);
            if (CutsceneScript.Find(cutscene) == null)
                Report(table, $"set_{set}", "there is no cutscene for this set");
        }

        const int noMission = -1;
        int truckMission = BattleParams.Instance.BanditTruckMissionId;
        if (truckMission != noMission && !MissionsStorage.Instance.Missions.ContainsKey(truckMission))
            Report(table, BattleParams.Prefix + "banditTruckMissionId", $"there is no mission {truckMission}");
    }

    /// <param name="table">already read by all readers, without a fault</param>
    public static void Run(ConfigValues table)
    {
        CheckFeatures(table);
        CheckSets(table);
        CheckRoad(table);
        CheckPeople(table);
        CheckPowers(table);
        CheckUnitSets(table);
        CheckPacks(table);
        CheckSafe(table);

        if (WebConfigParams.Instance.ForceUpdateGame)
            Report(table, "param_ForceUpdateGame", "no player could start the game: it would demand a newer version");

        var events = WeeklyEventManager.Instance.Config;
        if (events.StartCost.CurrencyAmount > events.WelcomeReward.CurrencyAmount)
            Report(table, "weeklyEvent_instance", "a start costs more than the welcome reward contains");

        if (StarsManager.Instance.RoadElements.LastOrDefault() is { } last && last.Stars > TotalStars)
            Report(table, RoadPrefix + last.ConfigIndex, $"{last.Stars} stars can't be reached, since there are only {TotalStars}");

        foreach (string parameter in starParameters.Where(it => table.Optional.GetInt(it, 0) > TotalStars))
            Report(table, parameter, $"this number of stars can't be reached, since there are only {TotalStars}");
    }

    /// <summary>Finds tips that are never shown: they belong to no existing screen, or to something that no mission has.</summary>
    static void CheckTips(ConfigValues table)
    {
        var missions = MissionsStorage.Instance.Missions;
        HashSet<string> contexts = [.. missions.Values.Select(TipsManager.GetContext), TipsManager.EntryContext, TipsManager.VanContext];
        foreach (var tip in TipsManager.Instance.AllTips)
        {
            if (!contexts.Contains(tip.Context))
                Report(table, $"tip_{tip.Id}", $"never shown: there is no {tip.Context}");
            if (tip.AfterMissionId != 0 && !missions.ContainsKey(tip.AfterMissionId))
                Report(table, $"tip_{tip.Id}", $"never shown: there is no mission {tip.AfterMissionId}");
            if (!tip.IsAboutPlayer && !missions.Values.Any(tip.AppliesTo))
                Report(table, $"tip_{tip.Id}", $"never shown: no mission has {tip.Subject}");
        }
    }

    static void CheckFeatures(ConfigValues table)
    {
        foreach (var (number, feature) in FeaturesLocker.Instance.Features.Values.Index())
        {
            // news stay locked on purpose until some are written
            if (feature.FeatureType == FeaturesLocker.FeatureTypes.News)
                continue;

            bool canOpen = feature.AutoUnLockStars is { } condition
                ? condition.Passes(TotalStars)
                : StarsManager.Instance.StarsToUnlockFeature(feature.ID) != null;
            if (!canOpen)
                Report(table, FeaturePrefix + number, $"{feature.ID} never opens: neither the stars road nor a number of stars unlocks it");
        }
    }

    /// <summary>Finds people, paints, skins and features that the stars road gives twice.</summary>
    static void CheckRoad(ConfigValues table)
    {
        var given = new HashSet<string>();
        foreach (var element in StarsManager.Instance.RoadElements)
        {
            var reward = element.Reward;
            string[] things =
            [
                .. reward.Units.Select(it => $"{it}"),
                .. reward.Paints.Select(it => $"the paint {it}"),
                .. reward.Features,
                .. reward.UnitSkins.SelectMany(it => it.Value.Select(skin => $"{it.Key}#{skin}")),
            ];
            foreach (string duplicate in things.Where(it => !given.Add(it)))
                Report(table, RoadPrefix + element.ConfigIndex, $"the stars road gives {duplicate} twice");
        }
    }

    /// <summary>Finds quests that never start, and features that unlock nothing.</summary>
    static void CheckFeatureReferences(ConfigValues table)
    {
        // the row that should follow the last one
        string missingRow = FeaturePrefix + FeaturesLocker.Instance.Features.Count;
        for (int quest = 1; table.Has("quest_" + quest); quest++)
        {
            if (!FeaturesLocker.Instance.Features.ContainsKey($"Feature.quest_{quest}"))
                Report(table, missingRow, $"quest {quest} never starts: there is no Feature.quest_{quest}");
        }

        foreach (var (number, feature) in FeaturesLocker.Instance.Features.Values.Index())
        {
            if (!OpensSomething(feature))
                Report(table, FeaturePrefix + number, $"{feature.ID} unlocks nothing");
        }

        bool OpensSomething(FeaturesLocker.FeatureConfig feature)
        {
            // these open a row of the configuration, all others something that the code names
            bool opensRow = feature.FeatureType is FeaturesLocker.FeatureTypes.Quest
                or FeaturesLocker.FeatureTypes.Set or FeaturesLocker.FeatureTypes.Mission;
            if (!opensRow)
                return CodeCheck.HasLiteral(feature.ID);

            string row = feature.ID.Replace(QuestRewardTokens.FeaturePrefix, "").ToLowerInvariant();
            // quest_all opens the daily quests as a whole, and needs no row
            return row == "quest_all" || table.Has(row);
        }
    }

    /// <summary>Finds currency packs with a higher price per piece than a cheaper pack.</summary>
    static void CheckPacks(ConfigValues table)
    {
        foreach (var (number, product) in ProductsManager.Instance.Products.Index())
        {
            if (ProductsManager.GetCurrencyFromCategory(product.Category) == InGameCurrencies.None)
                continue;

            if (ProductsManager.Instance.GetProducts(product.Category).Exists(other => CostsLessInTotalAndPerPiece(other, product)))
                Report(table, GetProductRow(number), $"{product.Id} costs more per piece than a smaller pack");
        }
    }

    /// <summary>Returns the key of a product's row. These are numbered from 1.</summary>
    static string GetProductRow(int index) => $"product_{index + 1}";

    /// <summary>Whether a pack costs less than another, both in total and per piece.</summary>
    static bool CostsLessInTotalAndPerPiece(Product pack, Product other)
    {
        var price = pack.Cost.Cost;
        var otherPrice = other.Cost.Cost;
        // free, or sold for money
        if (price == null || price.IsEmpty || otherPrice == null || otherPrice.IsEmpty)
            return false;

        // price / amount < other price / other amount, without a division
        bool isCheaperPerPiece = (long)price.CurrencyAmount * other.Reward.CurrencyAmount
            < (long)otherPrice.CurrencyAmount * pack.Reward.CurrencyAmount;
        return isCheaperPerPiece && price.CurrencyType == otherPrice.CurrencyType && price.CurrencyAmount < otherPrice.CurrencyAmount;
    }

    /// <summary>Finds products that sell the safe at a different price than the map does.</summary>
    static void CheckSafe(ConfigValues table)
    {
        foreach (var (number, product) in ProductsManager.Instance.Products.Index())
        {
            if (product.Category == ProductId.ProductCategory.Safe && product.Cost.Cost != SafeManager.Cost)
                Report(table, GetProductRow(number), $"the price differs from safeCost, {WebConfigParams.Instance.SafeCost}");
        }
    }

    /// <summary>Finds people and items that can't be obtained.</summary>
    static void CheckPeople(ConfigValues table)
    {
        // the report contains every text that was read, and so all rewards
        var rewards = table.Report.Texts.Where(it => it.Kind == TextKinds.Reward)
            .Select(it => QuestReward.Parse(it.Text, _ => { }));
        var given = rewards.SelectMany(it => it.Units).ToHashSet();
        // every player begins with this one
        given.Add(UnitsManager.StarterUnit);

        foreach (var unit in CreatureTemplate.AllUnitIds.Where(it => UnitsManager.IsHumanPersonOrItem(it)))
        {
            var card = UnitsManager.Instance.GetCreature(unit);
            bool isForSale = card?.BuyCondition != null;
            if (card != null && !isForSale && !given.Contains(unit))
                Report(table, $"unit_{unit}", "this card can't be obtained");
        }
    }

    /// <summary>Finds sets of people that need a skin that is only sold on a few days of the year.</summary>
    static void CheckUnitSets(ConfigValues table)
    {
        SkinnedCreature[] regularSkins = [.. DiscountSkinService.RegularSkins];
        foreach (var synergy in SynergyManager.Instance.Configs.Select(it => SynergyManager.Instance.GetSynergy(it.Index)))
        {
            int peopleCount = UnitSetManager.Instance.GetUnits(synergy.UnitSet)
                .Where(it => it.Skin == UnitSkinsManager.DefaultSkinId || regularSkins.Contains(it))
                .DistinctBy(it => it.CreatureType).Count();
            if (peopleCount < synergy.DeckMinimum.DeckMin)
                Report(table, $"UnitSet_{(int)synergy.UnitSet}", $"only {peopleCount} of these people can be obtained all year");
        }
    }

    /// <summary>Finds special powers that nobody can learn.</summary>
    static void CheckPowers(ConfigValues table)
    {
        var people = UnitsManager.Instance.CollectableHumanPeople;
        var learnable = people.Select(it => SpecialPowerManager.Instance.GetPowerData(it.UnitId)?.PowerType).ToHashSet();
        foreach (var power in SpecialPowerManager.AllSpecialPowerIds.Where(it => !learnable.Contains(it)))
        {
            string key = $"specialPower_{power}";
            if (table.Has(key))
                Report(table, key, "nobody can learn this power");
        }
    }

    /// <summary>Checks that the sets unlock in order.</summary>
    static void CheckSets(ConfigValues table)
    {
        int before = 0;
        foreach (int set in SetManager.AllVisibleSetsIds.Skip(1))
        {
            if (SetManager.GetStarsNeeded(set) is not { } stars)
                continue;

            if (stars <= before)
                Report(table, $"set_{set}", "it doesn't need more stars than the set before it");

            before = stars;
        }
    }

    static void Report(ConfigValues table, string key, string reason) => table.ReportFault(key, reason, isFatal: false);
}
