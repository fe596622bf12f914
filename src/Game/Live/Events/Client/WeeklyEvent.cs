using System.Globalization;
using Skelmoor.SaveGame;

namespace Skelmoor;

/// <summary>Data types shared by the weekly events' classes.</summary>
public static class WeeklyEvent
{
    /// <param name="giveReward">false if the service has nothing to give</param>
    public delegate void RewardSuccessDelegate(bool giveReward, int position, int? score, int? playersCount, Neighbour[]? neighbors);

    public delegate void RequestFailDelegate(bool isNetworkError);

    /// <summary>When an event takes place, in Unix seconds. From <paramref name="Inactive"/> on only its results are shown.</summary>
    /// <param name="Day">from 1, for an event with a separate record for each day</param>
    public sealed record EventInfo(int ID, int Start, int Inactive, int End,
        int Day = 0, int MaxDay = 0, EventTypes EventType = EventTypes.None)
    {
        public override string ToString() => $"EventInfo:{ID},{EventType},{Start},{Inactive},{End},{Day},{MaxDay}";
    }

    /// <summary>The event service's state. A light response contains only the schedule.</summary>
    public sealed record EventServerState
    {
        public EventInfo? Current { get; set; }
        public EventInfo? Next { get; set; }
        public int? UsersCount { get; set; }

        /// <summary>The player's place in the top list, from 1; 0 or null if he isn't in it.</summary>
        public int? UserPositionInTop { get; set; }

        public TopListPlayer?[]? Top { get; set; }

        /// <summary>Seconds by which a developer has set the service's clock ahead.</summary>
        public int TimeOffset { get; set; }
    }

    /// <param name="Deck">the player's rank, then type and level of each unit</param>
    public sealed record TopListPlayer(int Score, string Nick, int[] Deck, int[]? DeckSkins = null, int PVPRank = 0);

    public sealed record Neighbour(int Position, int Score, string Nick);

    /// <summary>One of the player's scores in an event: his total, today's collected items, or his last run.</summary>
    public sealed class ScoreData(int eventID, int score, int bestScore, EventTypes eventType)
    {
        public const string PersonalKey = "Personal", SpecialScoreKey = "SpecialScore", RunScoreKey = "RunScore";

        const string SaveKeyPrefix = "WeeklyEventManager.ScoreData.";

        public int EventID => eventID;
        public EventTypes EventType => eventType;
        public int Score { get; private set; } = score;

        /// <summary>The highest value that <see cref="Score"/> has had. From an older save, the score of the best single run.</summary>
        public int BestScore { get; private set; } = bestScore;

        public ScoreData(ScoreData other) : this(other.EventID, other.Score, other.BestScore, other.EventType) { }

        public void ApplyScore(int newScore)
        {
            Score = newScore;
            BestScore = Math.Max(BestScore, newScore);
        }

        public void OnSave(ISaver saverServer, string key) => saverServer.SaveItem(SaveKeyPrefix + key, ToString());

        public static ScoreData? OnLoad(ILoader loaderServer, string key)
        {
            string? text = loaderServer.LoadItem(SaveKeyPrefix + key, "");
            return string.IsNullOrEmpty(text) ? null : Parse(text);
        }

        /// <summary>Reads the format that <see cref="ToString"/> writes; null if it is invalid.</summary>
        internal static ScoreData? Parse(string text)
        {
            string[] tokens = text.Split(',', StringSplitOptions.RemoveEmptyEntries);
            if (tokens.Length < 4)
            {
                Log.Error("WE.ScoreData invalid tokens.Length: " + text);
                return null;
            }

            if (!TryGetInt(0, out int id))
                return Refuse(0);

            var type = ParseType(tokens[1]);
            if (type == EventTypes.None)
                return Refuse(1);
            if (!TryGetInt(2, out int score))
                return Refuse(2);
            if (!TryGetInt(3, out int best))
                return Refuse(3);

            return new ScoreData(id, score, best, type);

            bool TryGetInt(int index, out int number) =>
                int.TryParse(tokens[index], CultureInfo.InvariantCulture, out number);

            ScoreData? Refuse(int index)
            {
                Log.Error($"WE.ScoreData Failed to parse EventIdentification tokens[{index}]: {text}");
                return null;
            }
        }

        public override string ToString() => string.Create(CultureInfo.InvariantCulture, $"{EventID},{EventType},{Score},{BestScore}");
    }

    /// <summary>Parses an event type given by name or number. Unknown types become None.</summary>
    public static EventTypes ParseType(string? text) => EnumUtils.TryParseStored(text, out EventTypes type) ? type : EventTypes.None;
}

/// <summary>The units that a player placed in one wave of the Xmas event.</summary>
/// <param name="Nick">null for the player's own units</param>
public sealed record WEXmasDeck(string? Nick, int PVPRank, List<ServerUnit> Deck, int Wave)
{
    public WEXmasDeck(List<ServerUnit> deck, int wave) : this(Nick: null, PVPRank: 0, deck, wave) { }

    public bool IsEmpty => Deck.Count == 0;
}
