using System.Globalization;
using Skelmoor.Debugging;
using Skelmoor.Services;

namespace Skelmoor.Workbench;

/// <summary>
/// Simulates the weekly events many times, regardless of the date, to tune their waves. No person should score more alone than the whole
/// deck. Where nobody is hired during the waves, choice should matter more than luck.
/// </summary>
static class EventTrials
{
    const int DefaultSeedCount = 9, Tickets = 3;

    /// <summary>The lowest score of a good choice of people and cells, relative to a random one.</summary>
    const double MinChoiceGain = 4 / 3d;

    /// <summary>The highest relative standard deviation of one player's scores.</summary>
    const double MaxDeviation = 0.2;

    /// <summary>The lowest score of people favoured by the season, relative to others at the same price.</summary>
    const double MinFavouredGain = 1.1;

    static readonly CardPlayer.Policy[] comparedPolicies = [CardPlayer.Policy.Random, CardPlayer.Policy.Quick, CardPlayer.Policy.Thinking];

    public static IEnumerable<EventTypes> AllTypes => Enum.GetValues<EventTypes>().Except([EventTypes.None]);

    /// <returns>the exit code; null if the arguments are invalid</returns>
    public static int? Run(string[] args)
    {
        int seedCount = DefaultSeedCount, stars = EndureEvents.Stars;
        var policies = comparedPolicies;
        EventTypes[] types = [.. AllTypes];
        // options come in pairs, so an extra word names an event
        if (args.Length % 2 == 1)
        {
            if (!EnumUtils.TryParseStored(args[0], out EventTypes onlyType, ignoreCase: true))
                throw new ToolException($"There is no event \"{args[0]}\", only {string.Join(", ", AllTypes)}.");

            types = [onlyType];
            args = args[1..];
        }

        for (int i = 0; i < args.Length; i += 2)
        {
            if (args[i] == "--policy" && EnumUtils.TryParseStored(args[i + 1], out CardPlayer.Policy policy, ignoreCase: true))
            {
                policies = [policy];
                continue;
            }

            if (!int.TryParse(args[i + 1], CultureInfo.InvariantCulture, out int number) || number <= 0)
                return null;

            if (args[i] == "--seeds")
                seedCount = number;
            else if (args[i] == "--stars")
                stars = number;
            else
                return null;
        }

        var content = GameContent.Load();
        var plan = MissionPlan.ForStars(stars);
        Console.WriteLine($"{stars} stars, {plan}");

        bool areTargetsMet = true;
        foreach (var type in types)
        {
            var scores = policies.ToDictionary(it => it, it => Report(type, it, FightMany(type, plan, seedCount, it)));
            // the targets compare all players
            if (policies == comparedPolicies)
                areTargetsMet &= Evaluate(type, plan, seedCount, scores);
        }

        return areTargetsMet && content.ErrorCount == 0 ? 0 : 1;
    }

    static bool Evaluate(EventTypes type, MissionPlan plan, int seedCount, Dictionary<CardPlayer.Policy, Score> scores)
    {
        bool areTargetsMet = type is EventTypes.CornFarm or EventTypes.WallMart
            ? BeatsBestPerson(type, plan, scores[CardPlayer.Policy.Quick].Mean, seedCount)
            : DoesChoiceMatter(type, plan, seedCount, scores[CardPlayer.Policy.Thinking]);
        if (type == WeeklyEventManager.SeasonalEventType)
            areTargetsMet &= AreFavouredSetsBetter(plan, seedCount);

        return areTargetsMet;
    }

    /// <summary>Returns the mark behind a value that misses its target.</summary>
    static string Off(bool isOff) => isOff ? ": off" : "";

    static List<EventAttempt> FightMany(EventTypes type, MissionPlan plan, int seedCount, CardPlayer.Policy policy) =>
        [.. Enumerable.Range(1, seedCount).Select(seed => Fight(type, plan, seed, policy))];

    /// <summary>Whether the deck scores at least as much as its best person with its items.</summary>
    static bool BeatsBestPerson(EventTypes type, MissionPlan plan, double deckScore, int seedCount)
    {
        const int seedsAtFirst = 2;
        var people = plan.Cards.Select(it => it.Type).Where(UnitsManager.IsCollectableHumanPerson).ToList();
        var best = people.MaxBy(it => ScoreAlone(it, seedsAtFirst));
        double score = ScoreAlone(best, seedCount);
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"          {best} alone {score:0.0}{Off(score > deckScore)}"));

        return score <= deckScore;

        double ScoreAlone(CreatureType person, int tries)
        {
            var planForOne = plan with { Deck = [person, .. plan.Deck.Where(UnitsManager.IsHumanItem)] };
            return FightMany(type, planForOne, tries, CardPlayer.Policy.Quick).Average(it => it.Score);
        }
    }

    static bool DoesChoiceMatter(EventTypes type, MissionPlan plan, int seedCount, Score thinking)
    {
        var choiceGain = MeasureWithRetries(seedCount, count =>
            GetScore(CardPlayer.Policy.Thinking, count).GetGain(GetScore(CardPlayer.Policy.Random, count), MinChoiceGain));

        bool dependsOnLuck = thinking.Deviation >= MaxDeviation;
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
            $"          a good choice scores {choiceGain.Value:0.00} times as much as a random one{Off(choiceGain.IsMissed)}"
            + $", deviation by luck {thinking.Deviation:0.00}{Off(dependsOnLuck)}"));
        return !choiceGain.IsMissed && !dependsOnLuck;

        Score GetScore(CardPlayer.Policy policy, int count) => Score.From(FightMany(type, plan, count, policy));
    }

    /// <summary>Measures something, and measures it up to twice again with more fights while the result misses its target.</summary>
    /// <param name="measure">receives the number of fights</param>
    static Metric MeasureWithRetries(int count, Func<int, Metric> measure)
    {
        const int maxRetries = 2;
        var result = measure(count);
        for (int retry = 0; retry < maxRetries && !result.IsMet; retry++)
        {
            count *= MarginOfError.RetryFactor;
            result = measure(count);
        }

        return result;
    }

    /// <summary>
    /// Whether the unit sets favoured by the season score more than others. All their people fight, and then random others with as many
    /// shooters and about the same price.
    /// </summary>
    static bool AreFavouredSetsBetter(MissionPlan plan, int seedCount)
    {
        const int crewsPerSeed = 4;
        const double priceSpread = 0.05;
        var favoured = SeasonalEventPresentationMenu.HalloweenUnitSets.SelectMany(UnitSetManager.Instance.GetUnits)
            .Select(it => it.CreatureType).ToArray();
        var others = UnitsManager.Instance.CollectableHumanPeople.Where(it => it.Cost.Water > 0 && !favoured.Contains(it.UnitId)).ToArray();
        int price = favoured.Sum(it => UnitsManager.GetTemplate(it).Cost.Water);
        int shooterCount = favoured.Count(UnitsManager.IsShooter);

        var favouredGain = MeasureWithRetries(crewsPerSeed * seedCount, MeasureGain);
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
            $"          the season's unit sets score {favouredGain.Value:0.00} times as much as others at the same price"
            + $"{Off(favouredGain.IsMissed)}"));
        return !favouredGain.IsMissed;

        Metric MeasureGain(int crewCount)
        {
            var seeds = Enumerable.Range(1, crewCount).ToList();
            var favouredScore = Score.From([.. seeds.Select(seed => Fight(favoured, seed))]);
            var otherScore = Score.From([.. seeds.Select(seed => Fight(GetRandomCrew(new Random(seed)), seed))]);
            return favouredScore.GetGain(otherScore, MinFavouredGain);
        }

        CreatureType[] GetRandomCrew(Random random)
        {
            while (true)
            {
                random.Shuffle(others);

                CreatureTemplate[] crew =
                [
                    .. others.Where(it => it.IsRanged).Take(shooterCount),
                    .. others.Where(it => !it.IsRanged).Take(favoured.Length - shooterCount),
                ];
                int difference = crew.Sum(it => it.Cost.Water) - price;
                if (Math.Abs(difference) < priceSpread * price)
                    return [.. crew.Select(it => it.UnitId)];
            }
        }

        EventAttempt Fight(CreatureType[] crew, int seed)
        {
            // all at the same level, even people whom the campaign's player hasn't trained
            var equalLevelPlan = plan.WithDeck(plan.Deck);
            return EventTrials.Fight(WeeklyEventManager.SeasonalEventType, equalLevelPlan, seed, CardPlayer.Policy.Thinking, crew);
        }
    }

    static EventAttempt Fight(EventTypes type, MissionPlan plan, int seed, CardPlayer.Policy policy, CreatureType[]? crew = null)
    {
        Frame.Reset();
        FreshStart.LoadPlayer();

        foreach (var person in plan.Cards.Select(it => it.Type).Concat(crew ?? []))
            UnitsManager.Instance.SetUnitOwned(person);

        GameController.Seed = seed;

        var settings = GameController.Settings;
        // each event has a mode with the same name
        settings.SetWeeklyEvent(EnumUtils.Parse<GameController.Mode>($"{type}"));
        settings.Deck = plan.Deck;
        settings.PlayerUpgrades = plan.Upgrades;
        BusManager.Instance.Level = plan.BusLevel;

        var roster = RivalServices.CreateRoster();
        var random = new Random(seed);
        XmasEventController.GetTestRival = wave =>
        {
            var rivalDeck = XmasRival.CreateDeck(roster, wave, random);
            return new WEXmasDeck(Duel.ToServerUnits(rivalDeck), wave);
        };

        return EventAttempt.Play(new SceneObject("battle").Add<GameController>(), seed, policy, crew);
    }

    /// <param name="Deviation">standard deviation, relative to the mean</param>
    /// <param name="Margin">margin of error of the mean, relative to it</param>
    readonly record struct Score(double Mean, double Deviation, double Margin)
    {
        public static Score From(IReadOnlyCollection<EventAttempt> attempts)
        {
            double[] scores = [.. attempts.Select(it => (double)it.Score)];
            double mean = scores.Average();
            double deviation = Math.Sqrt(scores.Average(it => (it - mean) * (it - mean)));
            return new(mean, deviation / mean, MarginOfError.ForMean(scores) / mean);
        }

        /// <summary>Returns how many times as high as the other mean this one is.</summary>
        public Metric GetGain(Score other, double minGain)
        {
            double gain = Mean / other.Mean;
            return new(gain, new Band(minGain, double.PositiveInfinity), gain * MarginOfError.ForDifference(Margin, other.Margin));
        }
    }

    static Score Report(EventTypes type, CardPlayer.Policy player, List<EventAttempt> attempts)
    {
        var score = Score.From(attempts);
        int scoreForBox = WeeklyEventManager.Instance.Config.GetScoreForSimpleLootBox(type)!.Value;
        double ticketsForTenthPlace = Math.Ceiling(EventLeaderboard.GetFinalScoreInBoxes(10) * scoreForBox / score.Mean);
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
            $"{type,-9} {player,-8} {score.Mean,5:0.0} ({attempts.Min(it => it.Score)} to {attempts.Max(it => it.Score)})"
            + $"  {attempts.Average(it => it.Seconds),4:0} s"
            + $"  with {Tickets} tickets {Tickets * score.Mean,4:0} of {scoreForBox} points for the box"
            + $"  tenth place needs {ticketsForTenthPlace} tickets"));

        return score;
    }
}
