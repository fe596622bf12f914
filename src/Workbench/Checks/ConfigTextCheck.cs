/*
 * Tries out the texts that the configuration readers have recorded, each with the check for its
 * kind. The checks return nothing: they parse the text with the game's own parsers, look up what
 * it names and call Log.Warning for what is wrong. FindErrors listens to the log while one check
 * runs and turns warnings and exceptions into a list, which Run reports on the text's row. Since
 * the lookups go to the game's singletons, the table must have been loaded into the game before.
 */
namespace Skelmoor.Workbench;

/// <summary>Uses each text of the configuration as the game does. Exceptions and warnings are faults of the text.</summary>
static class ConfigTextCheck
{
    /// <summary>The longest pause in seconds, and the most units in a wave. More would look broken.</summary>
    const int MaxPauseSeconds = 60, MaxUnitsInWave = 60;

    /// <summary>
    /// Kinds without an entry here are skipped by Run. The reason passed with a wave completes the
    /// message "X is ...", so it must fit the predicate beside it.
    /// </summary>
    static readonly Dictionary<string, Action<ConfigText>> checks = new()
    {
        [TextKinds.Reward] = it => CheckReward(it.Text),
        [TextKinds.Price] = it => CheckPrice(it.Text),
        [TextKinds.Deal] = it => CheckDeal(it.Text),
        [TextKinds.StagePicture] = it => CheckStagePicture(it.Text),
        [TextKinds.Wave] = it => CheckWave(it.Text, UnitsManager.IsEvilUnit, "not an enemy"),
        [TextKinds.PeopleWave] = it => CheckWave(it.Text, UnitsManager.IsAnyHumanPerson, "not on the player's side"),
        [TextKinds.LoopingWave] = it => CheckLoopingWave(it.Text, UnitsManager.IsEvilUnit, "not an enemy"),
        [TextKinds.LoopingPeopleWave] = it => CheckLoopingWave(it.Text, UnitsManager.IsAnyHumanPerson, "not on the player's side"),
        [TextKinds.Crew] = it => CheckWave(GetCrewWave(it.Text), UnitsManager.IsEvilUnit, "not an enemy"),
        [TextKinds.GroundPicture] = it => CheckPicture(it, it.Row.GetInt("set")),
        [TextKinds.Skyline] = it => CheckPicture(it, GetSkylineSet(it.Name)),
        [TextKinds.MissionLoot] = it => CheckMissionLoot(it.Text),
        [TextKinds.Skins] = it => CheckSkins(it.Text),
        [TextKinds.Cutscene] = it => CheckCutscene(it.Text),
        [TextKinds.UnitLoot] = it => CheckUnitLoot(it.Text),
    };

    /// <summary>Whether pictures can be checked. There are none if the baker has failed, which it has reported itself.</summary>
    static bool HasPictures => Assets.Sprites.Count > 0;

    /// <summary>Adds the faults of all texts to the report. All readers must have read the table.</summary>
    public static void Run(ConfigReport report)
    {
        // The copy keeps the loop valid even if using a text changes the report's list.
        foreach (var text in report.Texts.Where(it => checks.ContainsKey(it.Kind)).ToList())
        {
            // Not fatal, so the remaining texts are still checked. A fault reported here does make
            // ConfigCheck skip its reach and mission checks for this build.
            foreach (string error in FindErrors(() => checks[text.Kind](text)))
                text.Row.ReportFault(text.Name, error, isFatal: false);
        }
    }

    /// <summary>Returns "2z_cop;5" for "police(120 -20;2z_cop;5)".</summary>
    static string GetCrewWave(string text) => text.Split(';', 2)[^1].TrimEnd(')');

    /// <summary>Returns the set of a skyline. The key contains its mission, as in "MissionsParallax_105_".</summary>
    static int GetSkylineSet(string name) => MissionsStorage.Instance.Missions[ContentNumber.ParseInt(name.Split('_')[1])].SetId;

    /// <summary>
    /// Warnings logged before an exception are kept, in order, with the exception's message after
    /// them. The exception ends this check only.
    /// </summary>
    static List<string> FindErrors(Action use)
    {
        var errors = new List<string>();
        Log.Received += OnLog;

        try
        {
            use();
        }
        catch (Exception error)
        {
            errors.Add(error.Message);
        }

        // Reached after failures too, since the catch above takes every exception. A handler left
        // behind would go on collecting the warnings of later texts.
        Log.Received -= OnLog;
        return errors;

        void OnLog(LogType type, string text, Exception? error)
        {
            // Plain messages are normal output; any other type counts as an error.
            if (type != LogType.Log)
                errors.Add(text);
        }
    }

    static void CheckReward(string text)
    {
        // Malformed text throws here, so the checks below run only on a reward that could be
        // parsed.
        var reward = QuestReward.Parse(text);
        foreach (string feature in reward.Features.Except(FeaturesLocker.Instance.Features.Keys))
            Log.Warning("unknown feature " + feature);

        // Units that appear only as owners of a skin must exist too.
        foreach (var unit in reward.Units.Concat(reward.UnitSkins.Keys))
            CheckUnitExists(unit);

        // Flattens the map from unit to skins into single pairs: one unit with skins 1 and 2 gives
        // two checks.
        foreach (var skin in reward.UnitSkins.SelectMany(it => it.Value.Select(skin => new SkinnedCreature(it.Key, skin))))
            CheckSkin(skin);

        RejectNegatives(text);
        RejectZero(text);
        RejectDuplicates(text);
    }

    static void CheckPrice(string text)
    {
        var cost = ProductCost.Parse(text).Cost;
        bool isFreeOrForMoney = cost == null || cost.IsEmpty;
        // Rebuilds the cost from its currency and amount alone. If the text holds anything more,
        // the two differ. Free products and those for money have no such amount and pass.
        if (!isFreeOrForMoney && cost != QuestRewardFactory.FromCurrency(cost!.CurrencyType, cost.CurrencyAmount))
            Log.Warning($"\"{text}\" isn't an amount of one currency");

        RejectNegatives(text);
        RejectZero(text);
    }

    /// <summary>Resolves random parts and calculates the price, as the seller does each day.</summary>
    static void CheckDeal(string text)
    {
        CheckReward(text);
        // Parsed anew, because CheckReward keeps its result to itself. Random parts are resolved
        // before the price is calculated, so that it is the price of definite things.
        var deal = QuestReward.Parse(text);
        deal.Resolve(DropManager.RandomSeed.Common, excludeRewards: null);

        if (QuestRewardCalcPrice.CalcPrice(deal).IsEmpty)
            Log.Warning("the seller's price for this is 0");
        if (text.Contains(QuestRewardTokens.SplitRewards))
            Log.Warning("a card can only show one kind of reward");
    }

    /// <param name="belongs">whether a creature is allowed in this wave</param>
    /// <param name="reason">what is wrong with any other creature</param>
    static void CheckWave(string text, Func<CreatureType, bool> belongs, string reason)
    {
        var deck = Spawner.ParseDeckFromString(text);
        // The count is tested because TrueForAll is true for an empty list; an empty wave is
        // allowed.
        if (deck.Count > 0 && deck.TrueForAll(it => it.Type == DeckItem.ItemType.Delay))
            Log.Warning("this wave has no units");

        // Pairs each item with its successor: unit, 5, 7, unit gives (unit, 5), (5, 7) and (7,
        // unit), and only the middle pair is reported.
        foreach (var (item, next) in deck.Zip(deck.Skip(1)))
        {
            if (item.Type == DeckItem.ItemType.Delay && next.Type == DeckItem.ItemType.Delay)
                Log.Warning($"no units between the pauses {item.DelaySec} and {next.DelaySec}");
        }

        // Equal items are checked once, so that a unit repeated in the wave doesn't repeat its
        // warning.
        foreach (var item in deck.Distinct())
        {
            if (item.Type == DeckItem.ItemType.Creature)
                CheckCreature(item, belongs, reason);
            else if (item.DelaySec == 0)
                Log.Warning("a pause of 0 seconds has no effect");
            else if (item.DelaySec > MaxPauseSeconds)
                Log.Warning($"a pause of {item.DelaySec} seconds is longer than {MaxPauseSeconds}");
        }

        // Counts the whole deck with its repeats, but without pauses: 60 units pass, 61 don't.
        if (deck.Count(it => it.Type == DeckItem.ItemType.Creature) > MaxUnitsInWave)
            Log.Warning($"more than {MaxUnitsInWave} units in one wave");

        RejectNegatives(text);
    }

    /// <summary>
    /// The three tests are independent, so one item can cause several warnings.
    /// </summary>
    static void CheckCreature(DeckItem item, Func<CreatureType, bool> belongs, string reason)
    {
        CheckUnitExists(item.CreatureType);
        if (!belongs(item.CreatureType))
            Log.Warning($"{item.CreatureType} is {reason}");

        // This limit holds for both sides, as people's waves come through here too. The highest
        // level itself is allowed.
        int highest = BattleParams.Instance.MaxZombieLevel;
        if (item.Level > highest)
            Log.Warning($"{item.CreatureType}^{item.Level} exceeds the maximum level, {highest}");
    }

    static void CheckLoopingWave(string text, Func<CreatureType, bool> belongs, string reason)
    {
        // Text that can't be parsed throws in here, so it is reported once and the test for a
        // pause is not reached.
        CheckWave(text, belongs, reason);
        if (Spawner.HasNoPause(Spawner.ParseDeckFromString(text)))
            Log.Warning("a looping wave needs a pause, such as 5");
    }

    /// <summary>
    /// Checks a list of skins, "h_judi 1 2;h_cop 1", or a single one, "h_judi#1". Warns of skins that no product contains.
    /// </summary>
    static void CheckSkins(string text)
    {
        foreach (string unit in text.Split(';', StringSplitOptions.RemoveEmptyEntries))
        {
            // Both notations end up alike: "h_judi 1 2" gives h_judi, 1, 2 and "h_judi#1" gives
            // h_judi, 1. The first part is the unit, the others are its skins. An empty text has
            // no entries and passes.
            string[] parts = unit.Split(' ', '#');
            foreach (string number in parts[1..])
            {
                var skin = new SkinnedCreature(EnumUtils.Parse<CreatureType>(parts[0]), ContentNumber.ParseInt(number));
                // An unsold skin gets this warning alone; its availability and figure aren't
                // looked at.
                if (!ProductsManager.Instance.HasUnitSkinBundle(skin))
                    Log.Warning($"no product sells {skin}");
                else
                    CheckSkin(skin);
            }
        }
    }

    static void CheckSkin(SkinnedCreature skin)
    {
        // The figure is looked up only for an available skin, so one mistake gives one warning.
        if (!UnitSkinsManager.GetAvailableSkins(skin.CreatureType).Contains(skin.Skin))
            Log.Warning($"{skin} isn't in AvailableUnitSkins");
        else if (HasPictures && !Figures.TryGet($"{skin}", out _))
            Log.Warning($"there is no figure {skin}");
    }

    static void CheckCutscene(string name)
    {
        // An empty name means that there is no cutscene, and passes.
        if (name != "" && CutsceneScript.Find(new CutsceneManager.CutsceneId(name)) == null)
            Log.Warning($"there is no cutscene \"{name}\"");
    }

    static void CheckUnitExists(CreatureType unit)
    {
        if (UnitsManager.Instance.GetCreature(unit) == null)
            Log.Warning($"{unit} has no row, or never appears in the game");
    }

    static void CheckStagePicture(string name)
    {
        // Sprite names include their folder, hence the prefix before comparing. Empty names pass.
        if (name != "" && HasPictures && !Assets.GetSprites("stage").Any(it => it.Name == "stage/" + name))
            Log.Warning($"there is no picture stage/{name}");
    }

    /// <summary>
    /// The same name may exist in one set and not in another, so the caller must give the right
    /// one: the row's own set for ground, the mission's set for a skyline.
    /// </summary>
    static void CheckPicture(ConfigText it, int set)
    {
        if (it.Text != "" && HasPictures && new SetBattleResourcesAsset(set).Find(it.Text) == null)
            Log.Warning($"there is no {it.Kind} \"{it.Text}\"");
    }

    static void CheckMissionLoot(string text)
    {
        // The pool is thrown away; filling it serves to bring out the parser's exceptions and
        // warnings.
        new BattleLoot.InBattleItemsPool().Init(text);
        RejectNegatives(text);
        RejectZero(text);
        RejectDuplicates(text);
    }

    static void CheckUnitLoot(string text)
    {
        // Only the parsing matters here too, so no real creature is named.
        new BattleLoot.LootByUnit().Init(CreatureType.None, text);
        RejectZero(text);
    }

    static void RejectNegatives(string text)
    {
        // Finds negative amounts, as in "120 -20", and negative levels, as in "2z_cop^-1". A
        // hyphen elsewhere in a word is accepted.
        foreach (string token in text.Split(' ').Where(token => token.StartsWith('-') || token.Contains("^-")))
            Log.Warning(token + " has a negative number");
    }

    /// <summary>Warns of an amount of zero, which is a typo or useless.</summary>
    static void RejectZero(string text)
    {
        // Compares whole words, so "a 0;b 5" is reported, while 10 or 0.5 is not.
        if (text.Split(' ', ';').Contains("0"))
            Log.Warning($"\"{text}\" has an amount of 0");
    }

    /// <summary>Warns of duplicates in a list, since one was probably meant to be something else.</summary>
    static void RejectDuplicates(string text)
    {
        // Entries are compared without their amounts: "a 5;b 1;a 10" becomes a, b, a and is
        // reported once, for a.
        var things = text.Split(';').Select(RemoveAmounts);
        foreach (var duplicates in things.GroupBy(it => it).Where(it => it.Count() > 1))
            Log.Warning($"duplicate {duplicates.Key}");
    }

    /// <summary>
    /// Drops the words that are whole numbers and keeps the others in order, so entries that differ
    /// in another word stay distinct.
    /// </summary>
    static string RemoveAmounts(string text) =>
        string.Join(' ', text.Split(' ').Where(word => !ContentNumber.TryParseInt(word, out _)));
}
