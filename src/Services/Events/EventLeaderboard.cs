namespace Skelmoor.Services;

/// <summary>The simulated players of one event. Their scores are derived from a seed and the time, and only rise.</summary>
public sealed class EventLeaderboard
{
    /// <param name="Deck">the player's rank, then the type and level of each unit</param>
    public sealed record Entry(int Score, string Nick, int[] Deck, int PvpRank, int[]? DeckSkins = null);

    /// <param name="AttemptTimes">the times at which the rival plays; each adds equally to the score</param>
    sealed record Rival(Entry FinalEntry, int[] AttemptTimes);

    public const int Size = 300;

    const int DeckSize = 6;

    /// <summary>The final scores of some places, as multiples of the score for the loot box. The others are interpolated.</summary>
    static readonly (int Place, double Boxes)[] curve = [(1, 15), (3, 12), (10, 8), (50, 1.8), (150, 1), (Size, 0.1)];

    readonly List<Rival> rivals = [];

    public EventLeaderboard(EventRecord record, int seed, int scoreForLootBox, Roster roster)
    {
        var dice = new Random(seed ^ record.ID);
        foreach (var (index, nick) in Nicknames.GetRandom(Size, dice.Next()).Index())
        {
            double boxes = GetFinalScoreInBoxes(index + 1);
            double variation = 0.98 + 0.04 * dice.NextDouble();
            int score = Math.Max(1, (int)(scoreForLootBox * boxes * variation));

            // Players with higher scores are in higher leagues and play more often.
            int league = Math.Clamp((int)(2 * boxes) + dice.Next(3), 1, LeagueRoom.TopLeague);
            int playCount = 2 + (int)(3 * boxes);
            int[] attemptTimes = [.. Enumerable.Range(0, playCount).Select(_ => GetRandomTime(record, dice))];

            int[] deck = CreateDeck(record.EventType, league, roster, dice);
            int rank = Math.Max(0, dice.Next(league) - 3);
            rivals.Add(new Rival(new Entry(score, nick, deck, rank), attemptTimes));
        }
    }

    /// <summary>Returns the simulated players who have scored by that time, best first.</summary>
    public List<Entry> GetEntries(int time) =>
    [
        .. rivals.Select(it => it.FinalEntry with { Score = GetScore(it, time) })
            .Where(it => it.Score > 0)
            .OrderByDescending(it => it.Score),
    ];

    static int GetScore(Rival rival, int time)
    {
        int playsSoFar = rival.AttemptTimes.Count(play => play <= time);
        return rival.FinalEntry.Score * playsSoFar / rival.AttemptTimes.Length;
    }

    /// <summary>Returns the final score of a place, as a multiple of the score for the loot box.</summary>
    public static double GetFinalScoreInBoxes(int place)
    {
        var (above, below) = curve.Zip(curve[1..]).First(it => place <= it.Second.Place);
        double position = (double)(place - above.Place) / (below.Place - above.Place);
        return double.Lerp(above.Boxes, below.Boxes, position);
    }

    /// <summary>Returns a time at which a rival plays. Early times are more likely, so that the list fills up soon.</summary>
    static int GetRandomTime(EventRecord record, Random dice) =>
        record.Start + (int)((record.Inactive - record.Start) * Math.Pow(dice.NextDouble(), 1.5));

    static int[] CreateDeck(EventTypes type, int league, Roster roster, Random dice)
    {
        int level = Math.Min(league + dice.Next(3, 6), roster.MaxLevel);
        // A player's rank is as high as the level of his best unit.
        bool usesOwnDeck = EventKind.Find(type) is { UsesOwnDeck: true };
        if (!usesOwnDeck)
            return [level];

        var people = new DeckGenerator(roster, league, dice).ChoosePeople(water: int.MaxValue, DeckSize);
        return [level, .. people.SelectMany(it => new[] { it.Type, level - dice.Next(3) })];
    }
}
