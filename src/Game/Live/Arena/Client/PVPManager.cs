using System.Text.Json.Nodes;

namespace Skelmoor;

/// <summary>The player in the arena: four defences, the room as last seen, and which hints are still due.</summary>
public sealed partial class PVPManager
{
    public enum PVPAvailability { Unavailable, FightAvailable }

    /// <summary>A hint comes once, and once it is closed it stays so.</summary>
    public sealed class BalloonState(BalloonState.State currentState = BalloonState.State.Hidden)
    {
        public enum State { Hidden, Show, CloseForever }

        public State CurrentState { get; private set; } = currentState;

        public bool TrySetState(State state)
        {
            if (state != CurrentState + 1)
                return false;
            CurrentState = state;
            return true;
        }
    }

    /// <summary>Its road is that of every fight.</summary>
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
    /// Set by code that edits the deck. Levels, powers, parts and paint need no mark: the defence is compared with the one that
    /// was sent.
    /// </summary>
    public bool NeedSendDeck
    {
        get => isDeckMarked || sentDefence != "" && sentDefence != DescribeDefence([]).ToJsonString();
        set
        {
            isDeckMarked = value;
            if (!value)
                sentDefence = DescribeDefence([]).ToJsonString();
        }
    }

    /// <summary>Until then it can't tell how strong the rivals are beside the player's crew.</summary>
    public bool HasSentDefence => sentDefence != "";

    public bool PVPAvailableMenuShowed { get; set; }
    public bool PVPFightMenuShowed { get; set; }

    /// <summary>The player has been in the arena, and it has answered.</summary>
    public bool PVPStudied { get; set; }

    public int LastKnownLeague { get; set; }
    public int LastKnownRank { get; set; }

    /// <summary>Rivals of this room whose people have dropped all that they will.</summary>
    public HashSet<string> UsersWithDroppedItems { get; set; } = [];

    public BalloonState EditDeckBalloonState { get; set; } = new();
    public BalloonState LeaguesMenuBalloonState { get; set; } = new();

    // won in the last fight, and yet to fly into the bars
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

    /// <summary>The player has never been there, or the room has ended since.</summary>
    public bool IsRequireNotification => IsOpen && (!PVPStudied || PVPScheduler.Instance.NeedShowNotification);

    static bool HasPassword => PVPServerPasswordHandler.Instance.Password != "";

    bool IsOpen => PVPAvailabilityState == PVPAvailability.FightAvailable;

    static List<ServerUnit> StarterDeck() => [new ServerUnit(UnitsManager.FirstPassenger, Position: 0, SkinId: 0)];

    static List<List<ServerUnit>> StarterDecks() => [.. Enumerable.Range(0, DeckCount).Select(static _ => StarterDeck())];

    public void OnPVPAvailableMenuShowed() => PVPFightMenuShowed |= IsOpen;

    public void SetEndBattleCoins(int endBattleCoins, int coinsForSafe) =>
        (EndBattleCoins, EndBattleCoinsForSafe) = (endBattleCoins, coinsForSafe);

    /// <summary>Holds the coins of the last battles back with each map, so that the bars don't show them before they have flown.</summary>
    public void ReturnBattleCoinsToStash()
    {
        if (EndBattleCoins == 0)
            return;
        MoneyManager.Instance.AddCurrencyToStashOnly(InGameCurrencies.Coins, EndBattleCoins);
        SafeManager.Instance.AddToStashOnly(EndBattleCoinsForSafe);
    }

    /// <summary>The place of a cell on the road. Rows count from the far side, columns from the rear.</summary>
    public static Vector3 GetUnitPosition(int cell, UnitTeam unitTeam)
    {
        var (row, column) = Math.DivRem(cell, Columns);
        float x = float.Lerp(MinUnitX, MaxUnitX, column / (Columns - 1f));
        return new Vector3(unitTeam == UnitTeam.Right ? -x : x, 0, float.Lerp(FarthestRowZ, 0, row / (Rows - 1f)));
    }

    /// <summary>A deck with a unit that the player may not bring becomes the first one.</summary>
    public void ValidateDeck(List<ServerUnit> deck)
    {
        if (deck.All(static unit => UnitsManager.Instance.UnitsAvailableForPVP.Any(allowed => allowed.UnitId == unit.CreatureType)))
            return;
        Log.Warning("Need reset PVPDeck: " + string.Join(", ", deck.Select(static unit => unit.CreatureType)));
        deck.Clear();
        deck.AddRange(StarterDeck());
        NeedSendDeck = true;
    }

    /// <summary>Adds the bus and the active deck.</summary>
    internal JsonObject DescribeDefence(JsonObject data)
    {
        data["Bus"] = BusManager.GetBusInfoForPVPServer();
        ServerUnitsSerializer.SerializeServerUnitsCurrentPlayer(data, ActiveDeck);
        return data;
    }
}
