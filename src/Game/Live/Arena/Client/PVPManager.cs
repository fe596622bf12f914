using System.Text.Json.Nodes;

namespace Skelmoor;

/// <summary>The player in the arena: four defences, the room as last seen, and which hints are still due.</summary>
public sealed partial class PVPManager
{
    public enum PVPAvailability { Unavailable, FightAvailable }

    /// <summary>Whether a hint is shown. It comes once, and stays away when it has been closed.</summary>
    public sealed class BalloonState(BalloonState.State currentState = BalloonState.State.Hidden)
    {
        public enum State { Hidden, Show, CloseForever }

        public State CurrentState { get; private set; } = currentState;

        /// <returns>false if this isn't the next state; then nothing changes</returns>
        public bool TrySetState(State state)
        {
            if (state != CurrentState + 1)
                return false;
            CurrentState = state;
            return true;
        }
    }

    /// <summary>The mission whose road all fights take place on.</summary>
    public const int PVPMissionId = 194;

    public const string FeatureKey = "Feature.PVP";
    public const int TotalLeaguesCount = 10, MaxRank = 20, DeckCount = 4;
    public const int Rows = 4, Columns = 4;

    /// <summary>The rearmost and the foremost place of the left side's cells on the road.</summary>
    public const float MinUnitX = -224, MaxUnitX = -32;

    const float FarthestRowZ = 92;
    const int LossesBeforeHint = 2;

    bool isDeckMarked;

    /// <summary>The defence as the arena last heard of it; empty if it never has.</summary>
    string sentDefence = "";

    public static PVPManager Instance { get; } = new();

    public List<List<ServerUnit>> Decks { get; set; } = StarterDecks();
    public int ActiveDeckIndex { get; set; }
    public List<ServerUnit> ActiveDeck => Decks[ActiveDeckIndex];

    /// <summary>
    /// Whether the arena must be sent the defence anew. Code that edits the deck sets this. Levels, powers, parts and paint need no mark:
    /// the defence is compared with the one that was sent.
    /// </summary>
    public bool NeedSendDeck
    {
        get => isDeckMarked || (sentDefence != "" && sentDefence != DescribeDefence([]).ToJsonString());
        set
        {
            isDeckMarked = value;
            if (!value)
                sentDefence = DescribeDefence([]).ToJsonString();
        }
    }

    /// <summary>Whether the arena knows the player's defence. Only then can it tell how strong rivals are compared with him.</summary>
    public bool HasSentDefence => sentDefence != "";

    public bool PVPAvailableMenuShowed { get; set; }
    public bool PVPFightMenuShowed { get; set; }

    /// <summary>Whether the player has opened the arena's screen and waited for its answer, even if none came.</summary>
    public bool PVPStudied { get; set; }

    public int LastKnownLeague { get; set; }
    public int LastKnownRank { get; set; }

    /// <summary>The ids of rivals whose people have dropped all that they will in this room.</summary>
    public HashSet<string> UsersWithDroppedItems { get; set; } = [];

    public BalloonState EditDeckBalloonState { get; set; } = new();
    public BalloonState LeaguesMenuBalloonState { get; set; } = new();

    // Coins won in the last fight, until they have flown into the bars.
    public int EndBattleCoins { get; set; }
    public int EndBattleCoinsForSafe { get; set; }

    public int LoseCount
    {
        get;
        set
        {
            field = value;
            if (value >= LossesBeforeHint)
                EditDeckBalloonState.TrySetState(BalloonState.State.Show);
        }
    }

    public PVPAvailability PVPAvailabilityState =>
        FeaturesLocker.Instance.IsLocked(FeatureKey) ? PVPAvailability.Unavailable : PVPAvailability.FightAvailable;

    public bool NeedShowPVPAvailableMenu => IsOpen && !PVPFightMenuShowed;

    /// <summary>Whether the arena's button has a mark: the player has never been there, or his room has ended since.</summary>
    public bool IsRequireNotification => IsOpen && (!PVPStudied || PVPScheduler.Instance.NeedShowNotification);

    static bool HasPassword => PVPServerPasswordHandler.Instance.Password != "";

    bool IsOpen => PVPAvailabilityState == PVPAvailability.FightAvailable;

    static List<ServerUnit> StarterDeck() => [new ServerUnit(UnitsManager.FirstPassenger, Position: 0, SkinId: 0)];

    static List<List<ServerUnit>> StarterDecks() => [.. Enumerable.Range(0, DeckCount).Select(static _ => StarterDeck())];

    public void OnPVPAvailableMenuShowed() => PVPFightMenuShowed |= IsOpen;

    public void SetEndBattleCoins(int endBattleCoins, int coinsForSafe)
    {
        EndBattleCoins = endBattleCoins;
        EndBattleCoinsForSafe = coinsForSafe;
    }

    /// <summary>Hides the last fight's coins from the bars until they have flown there. Each map does so anew.</summary>
    public void ReturnBattleCoinsToStash()
    {
        if (EndBattleCoins == 0)
            return;
        MoneyManager.Instance.AddCurrencyToStashOnly(InGameCurrencies.Coins, EndBattleCoins);
        SafeManager.Instance.AddToStashOnly(EndBattleCoinsForSafe);
    }

    /// <summary>Returns where a cell lies on the road. Rows count from the far side, columns from the rear.</summary>
    public static Vector3 GetUnitPosition(int cell, UnitTeam unitTeam)
    {
        var (row, column) = Math.DivRem(cell, Columns);
        float x = float.Lerp(MinUnitX, MaxUnitX, column / (Columns - 1f));
        return new Vector3(unitTeam == UnitTeam.Right ? -x : x, 0, float.Lerp(FarthestRowZ, 0, row / (Rows - 1f)));
    }

    /// <summary>Puts the starter deck in place of one that has a unit which the player may not bring.</summary>
    public void ValidateDeck(List<ServerUnit> deck)
    {
        if (deck.All(static unit => UnitsManager.Instance.UnitsAvailableForPVP.Any(allowed => allowed.UnitId == unit.CreatureType)))
            return;
        Log.Warning("Need reset PVPDeck: " + string.Join(", ", deck.Select(static unit => unit.CreatureType)));
        deck.Clear();
        deck.AddRange(StarterDeck());
        NeedSendDeck = true;
    }

    /// <summary>Adds the bus and the active deck to a request's data.</summary>
    internal JsonObject DescribeDefence(JsonObject data)
    {
        data["Bus"] = BusManager.GetBusInfoForPVPServer();
        ServerUnitsSerializer.SerializeServerUnitsCurrentPlayer(data, ActiveDeck);
        return data;
    }
}
