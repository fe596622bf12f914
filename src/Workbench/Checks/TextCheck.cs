/*
 * Run looks up the check for a text by its kind, and FindErrors executes it while listening to
 * Log.Received. The checks therefore complain by logging a warning or by throwing, and needn't
 * know about rows or reports; Run attaches the complaints to the row as notes that aren't fatal.
 * Many checks parse the text with the game's own code first, and then examine the result, the raw
 * words or both. They rely on static game data, such as MissionsStorage.Instance, which must be
 * filled before. Lookups of pictures are skipped while Assets.Sprites is empty.
 */
namespace Skelmoor.Workbench;

/// <summary>Uses each text of the configuration as the game does. Exceptions and warnings are faults of the text.</summary>
static class TextCheck
{
    /// <summary>The longest pause in seconds, and the most units in a wave. More would look broken.</summary>
    const int LongestPause = 60, MostInWave = 60;

    /// <summary>
    /// Run skips kinds without an entry here. Wave and People share a check, as do Round and
    /// PeopleRound; they differ in which creatures belong and in the complaint about others.
    /// </summary>
    static readonly Dictionary<string, Action<ConfigText>> uses = new()
    {
        [TextKinds.Reward] = static it => UseReward(it.Text),
        [TextKinds.Price] = static it => UsePrice(it.Text),
        [TextKinds.Deal] = static it => UseDeal(it.Text),
        [TextKinds.StagePicture] = static it => NeedStagePicture(it.Text),
        [TextKinds.Wave] = static it => UseWave(it.Text, UnitsManager.IsEvilUnit, "no enemy"),
        [TextKinds.People] = static it => UseWave(it.Text, UnitsManager.IsAnyHumanPerson, "not on the player's side"),
        [TextKinds.Round] = static it => UseRound(it.Text, UnitsManager.IsEvilUnit, "no enemy"),
        [TextKinds.PeopleRound] = static it => UseRound(it.Text, UnitsManager.IsAnyHumanPerson, "not on the player's side"),
        [TextKinds.Crew] = static it => UseWave(WaveOfCrew(it.Text), UnitsManager.IsEvilUnit, "no enemy"),
        [TextKinds.GroundPicture] = static it => NeedPicture(it, it.Row.Whole("set")),
        [TextKinds.Skyline] = static it => NeedPicture(it, SetOfSkyline(it.Name)),
        [TextKinds.MissionLoot] = static it => UseMissionLoot(it.Text),
        [TextKinds.Skins] = static it => UseSkins(it.Text),
        [TextKinds.Cutscene] = static it => NeedCutscene(it.Text),
        [TextKinds.UnitLoot] = static it => UseUnitLoot(it.Text),
    };

    /// <summary>Adds the faults of all texts to the report. All readers must have read the table.</summary>
    public static void Run(ConfigReport report)
    {
        // The filter guarantees that the lookup below succeeds. ToList fixes the selection before
        // any check runs, so the loop doesn't enumerate the report's own collection while notes
        // are added.
        foreach (var text in report.Texts.Where(static it => uses.ContainsKey(it.Kind)).ToList())
        {
            foreach (string complaint in FindErrors(() => uses[text.Kind](text)))
                text.Row.Note(text.Name, complaint, isFatal: false);
        }
    }

    /// <summary>Returns "2z_cop;5" for "police(120 -20;2z_cop;5)".</summary>
    static string WaveOfCrew(string text) => text.Split(';', 2)[^1].TrimEnd(')');

    /// <summary>
    /// For a name such as "x_12", this looks up mission 12 and returns its set. A name without an
    /// underscore throws, which FindErrors turns into a complaint.
    /// </summary>
    static int SetOfSkyline(string name) => MissionsStorage.Instance.Missions[ContentNumber.Whole(name.Split('_')[1])].SetId;

    /// <summary>
    /// Warnings logged before an exception are kept, and its message comes last. The exception ends
    /// the use, so the remaining checks of this text don't run.
    /// </summary>
    static List<string> FindErrors(Action use)
    {
        var complaints = new List<string>();
        Log.Received += Note;
        try
        {
            use();
        }
        catch (Exception error)
        {
            complaints.Add(error.Message);
        }
        // This is reached after an exception too, because the catch takes all types. Otherwise the
        // handler would stay subscribed while later texts are checked.
        Log.Received -= Note;
        return complaints;

        void Note(LogType type, string text, Exception? error)
        {
            if (type != LogType.Log)
                complaints.Add(text);
        }
    }

    static void UseReward(string text)
    {
        var reward = QuestReward.Parse(text);
        foreach (string feature in reward.Features.Except(FeaturesLocker.Instance.Features.Keys))
            Log.Warning(feature + " has no row");
        // A unit that appears only with a skin needs a row as well.
        foreach (var unit in reward.Units.Concat(reward.UnitSkins.Keys))
            NeedRow(unit);
        foreach (var skin in reward.UnitSkins.SelectMany(static it => it.Value.Select(skin => new SkinnedCreature(it.Key, skin))))
            NeedSkin(skin);
        RefuseNegatives(text);
        RefuseNothing(text);
        RefuseTwins(text);
    }

    static void UsePrice(string text)
    {
        // Rebuilds the cost from its currency and amount alone. If that differs from the parsed
        // cost, the text holds something besides, such as a unit. An empty cost skips this
        // comparison.
        if (ProductCost.Parse(text).Cost is { IsEmpty: false } cost
            && cost != QuestRewardFactory.FromCurrency(cost.CurrencyType, cost.CurrencyAmount))
            Log.Warning($"\"{text}\" isn't an amount of one currency");
        RefuseNegatives(text);
        RefuseNothing(text);
    }

    /// <summary>Resolves random parts and calculates the price, as the seller does each day.</summary>
    static void UseDeal(string text)
    {
        UseReward(text);
        // Parsed anew, since UseReward keeps its result to itself. Resolve must come before
        // CalcPrice, so that the price is that of the resolved deal.
        var deal = QuestReward.Parse(text);
        deal.Resolve(DropManager.RandomSeed.Common, null);
        if (QuestRewardCalcPrice.CalcPrice(deal).IsEmpty)
            Log.Warning("the seller would ask nothing for it");
        if (text.Contains(QuestRewardTokens.SplitRewards))
            Log.Warning("a card shows one kind of thing");
    }

    /// <param name="belongs">whether a creature may come in this wave</param>
    /// <param name="reason">what is wrong with any other creature</param>
    static void UseWave(string text, Func<CreatureType, bool> belongs, string reason)
    {
        var deck = Spawner.ParseDeckFromString(text);
        // TrueForAll is true for an empty list, so the count keeps an empty deck from being
        // reported here.
        if (deck.Count > 0 && deck.TrueForAll(static it => it.Type == DeckItem.ItemType.Delay))
            Log.Warning("nobody comes in this wave");
        // Pairs each item with its successor: a deck of creature, 5, 10, creature gives one
        // warning, for 5 and 10.
        foreach (var (one, next) in deck.Zip(deck.Skip(1)))
        {
            if (one.Type == DeckItem.ItemType.Delay && next.Type == DeckItem.ItemType.Delay)
                Log.Warning($"nobody comes between the pauses {one.DelaySec} and {next.DelaySec}");
        }
        foreach (var item in deck.Distinct())
        {
            if (item.Type == DeckItem.ItemType.Creature)
                UseCreature(item, belongs, reason);
            else if (item.DelaySec == 0)
                Log.Warning("a pause of 0 seconds is none");
            else if (item.DelaySec > LongestPause)
                Log.Warning($"{item.DelaySec} seconds are longer than anybody waits");
        }
        // Repeated creatures count each time here, unlike in the loop above: 60 pass, 61 don't.
        if (deck.Count(static it => it.Type == DeckItem.ItemType.Creature) > MostInWave)
            Log.Warning($"more than {MostInWave} come in one wave");
        RefuseNegatives(text);
    }

    static void UseCreature(DeckItem item, Func<CreatureType, bool> belongs, string reason)
    {
        NeedRow(item.CreatureType);
        if (!belongs(item.CreatureType))
            Log.Warning($"{item.CreatureType} is {reason}");
        int highest = BattleParams.Instance.MaxZombieLevel;
        if (item.Level > highest)
            Log.Warning($"{item.CreatureType}^{item.Level} goes beyond the highest level, {highest}");
    }

    static void UseRound(string text, Func<CreatureType, bool> belongs, string reason)
    {
        UseWave(text, belongs, reason);
        if (Spawner.IsTimeless(Spawner.ParseDeckFromString(text)))
            Log.Warning("it comes round and round, so it needs a pause, such as 5");
    }

    /// <summary>Checks a list of skins, "h_judi 1 2;h_cop 1", or a single one, "h_judi#1". Warns of skins that nobody sells.</summary>
    static void UseSkins(string text)
    {
        foreach (string unit in text.Split(';', StringSplitOptions.RemoveEmptyEntries))
        {
            // "h_judi 1 2" becomes h_judi, 1 and 2, and "h_judi#1" becomes h_judi and 1, so both
            // notations end in the same loop.
            string[] words = unit.Split(' ', '#');
            foreach (string number in words[1..])
            {
                var skin = new SkinnedCreature(EnumNames.Parse<CreatureType>(words[0]), ContentNumber.Whole(number));
                if (!ProductsManager.Instance.HasUnitSkinBundle(skin))
                    Log.Warning($"nobody sells {skin}");
                else
                    NeedSkin(skin);
            }
        }
    }

    static void NeedSkin(SkinnedCreature skin)
    {
        // Gives at most one warning per skin: the figure is looked up only if the skin is
        // available and pictures are loaded.
        if (!UnitSkinsManager.GetAvailableSkins(skin.CreatureType).Contains(skin.Skin))
            Log.Warning($"{skin} isn't among AvailableUnitSkins");
        else if (Assets.Sprites.Count > 0 && !Figures.TryGet($"{skin}", out _))
            Log.Warning($"there is no figure {skin}");
    }

    static void NeedCutscene(string name)
    {
        // An empty name passes, as a text that asks for no cutscene.
        if (name != "" && CutsceneScript.Find(new CutsceneManager.CutsceneId(name)) == null)
            Log.Warning($"there is no cutscene \"{name}\"");
    }

    static void NeedRow(CreatureType unit)
    {
        if (UnitsManager.Instance.GetCreature(unit) == null)
            Log.Warning($"{unit} has no row, or nobody can meet him");
    }

    static void NeedStagePicture(string name)
    {
        if (name != "" && Assets.Sprites.Count > 0 && !Assets.SpritesOf("stage").Any(it => it.Name == "stage/" + name))
            Log.Warning($"there is no picture stage/{name}");
    }

    static void NeedPicture(ConfigText it, int set)
    {
        // without pictures the baker has failed, and has reported why
        if (it.Text != "" && Assets.Sprites.Count > 0 && new SetBattleResourcesAsset(set).Find(it.Text) == null)
            Log.Warning($"there is no {it.Kind} \"{it.Text}\"");
    }

    static void UseMissionLoot(string text)
    {
        new BattleLoot.InBattleItemsPool().Init(text);
        RefuseNegatives(text);
        RefuseNothing(text);
        RefuseTwins(text);
    }

    static void UseUnitLoot(string text)
    {
        new BattleLoot.LootByUnit().Init(CreatureType.None, text);
        RefuseNothing(text);
    }

    static void RefuseNegatives(string text)
    {
        // Finds a minus at the start of a word, as in "-5", or after the sign for a level, as in
        // "z_cop^-1". A hyphen elsewhere in a word is left alone.
        foreach (string token in text.Split(' ').Where(static token => token.StartsWith('-') || token.Contains("^-")))
            Log.Warning(token + " has a number below zero");
    }

    /// <summary>Warns of an amount of zero, which is a typo or useless.</summary>
    static void RefuseNothing(string text)
    {
        // Compares whole words, so "10" and "0.5" pass.
        if (text.Split(' ', ';').Contains("0"))
            Log.Warning($"\"{text}\" has an amount of nothing");
    }

    /// <summary>Warns of duplicates in a list, since one was probably meant to be something else.</summary>
    static void RefuseTwins(string text)
    {
        // "h_cop 1;h_cop 2" counts as a duplicate, because both parts are "h_cop" without their
        // numbers.
        var things = text.Split(';').Select(WithoutAmounts);
        foreach (var same in things.GroupBy(static it => it).Where(static it => it.Count() > 1))
            Log.Warning($"{same.Key} stands there twice");
    }

    /// <summary>
    /// Drops the words that are whole numbers and keeps the others in their order, so "a b" and "b
    /// a" remain different things.
    /// </summary>
    static string WithoutAmounts(string text) =>
        string.Join(' ', text.Split(' ').Where(static word => !ContentNumber.TryWhole(word, out _)));
}
