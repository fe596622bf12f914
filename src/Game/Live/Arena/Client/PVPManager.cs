using System.Text.Json.Nodes;

namespace Skelmoor;

/// <summary>The player's state in the arena: four defence decks, the last known room, and the state of the hints.</summary>
public sealed partial class PVPManager
{
    /// <summary>Whether the arena is locked or unlocked.</summary>
    public enum PVPAvailability { Unavailable, FightAvailable }

    /// <summary>The state of a hint, which is shown once and never again after it was closed.</summary>
    public sealed class BalloonState(BalloonState.State currentState = BalloonState.State.Hidden)
    {
        public enum State { Hidden, Show, CloseForever }

        public State CurrentState { get; private set; } = currentState;

        /// <returns>false, changing nothing, if this isn't the next state</returns>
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

    /// <summary>X of the left side's rearmost and foremost cells on the road.</summary>
    public const float MinUnitX = -224, MaxUnitX = -32;

    const float FarthestRowZ = 92;

    /// <summary>After this many lost fights, a hint suggests editing the defence.</summary>
    const int LossesBeforeHint = 2;

    /// <summary>Whether the player has changed his decks since the arena last received one.</summary>
    bool isDeckDirty;

    /// <summary>The defence as last sent to the arena; empty if it was never sent.</summary>
    string sentDefence = "";

    public static PVPManager Instance { get; } = new();

    public List<List<ServerUnit>> Decks { get; set; } = CreateStarterDecks();
    public int ActiveDeckIndex { get; set; }
    public List<ServerUnit> ActiveDeck => Decks[ActiveDeckIndex];

    /// <summary>
    /// Whether the defence must be sent to the arena again. Code that edits the deck sets this. Changes to levels, powers, parts and paint
    /// are detected automatically.
    /// </summary>
    public bool NeedSendDeck
    {
        get => isDeckDirty || (HasSentDefence && sentDefence != CurrentDefence);
        set
        {
            isDeckDirty = value;
            if (!value)
                sentDefence = CurrentDefence;
        }
    }

    string CurrentDefence => AddDefence([]).ToJsonString();

    /// <summary>Whether the arena knows the player's defence, which it needs to rate rivals against him.</summary>
    public bool HasSentDefence => sentDefence != "";

    /// <summary>Unused, but preserved in the save.</summary>
    public bool PVPAvailableMenuShowed { get; set; }

    /// <summary>Whether the player has seen the screen that explains the arena since it was unlocked.</summary>
    public bool PVPFightMenuShowed { get; set; }

    /// <summary>Whether the player has opened the arena's screen and waited for a response or a failure.</summary>
    public bool PVPStudied { get; set; }

    public int LastKnownLeague { get; set; }

    /// <summary>The player's rank in the arena; see <see cref="Room.CurUserRank"/>.</summary>
    public int LastKnownRank { get; set; }

    /// <summary>Ids of rivals whose people have already dropped their items in this room.</summary>
    public HashSet<string> UsersWithDroppedItems { get; set; } = [];

    public BalloonState EditDeckBalloonState { get; set; } = new();
    public BalloonState LeaguesMenuBalloonState { get; set; } = new();

    // Coins won in the last fight, until they have flown to the bars.
    public int EndBattleCoins { get; set; }
    public int EndBattleCoinsForSafe { get; set; }

    /// <summary>All lost fights. From the second on, a balloon points to the button for the deck.</summary>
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

    public bool NeedShowPVPAvailableMenu => IsAvailable && !PVPFightMenuShowed;

    /// <summary>Whether the arena's button has a mark: the player has never been there, or something there is waiting for him.</summary>
    public bool IsRequireNotification =>
        IsAvailable && (!PVPStudied || PVPScheduler.Instance.NeedShowNotification || IsPrizePending);

    static bool HasPassword => PVPServerPasswordHandler.Instance.Password != "";

    bool IsAvailable => PVPAvailabilityState == PVPAvailability.FightAvailable;

    static List<ServerUnit> CreateStarterDeck() => [new ServerUnit(UnitsManager.StarterUnit, Position: 0, SkinId: 0)];

    static List<List<ServerUnit>> CreateStarterDecks() => [.. Enumerable.Range(0, DeckCount).Select(_ => CreateStarterDeck())];

    public void OnPVPAvailableMenuShowed() => PVPFightMenuShowed |= IsAvailable;

    public void SetEndBattleCoins(int endBattleCoins, int coinsForSafe)
    {
        EndBattleCoins = endBattleCoins;
        EndBattleCoinsForSafe = coinsForSafe;
    }

    /// <summary>Hides the last fight's coins from the bars until they have flown there. Called each time the map loads.</summary>
    public void ReturnBattleCoinsToStash()
    {
        if (EndBattleCoins == 0)
            return;

        MoneyManager.Instance.AddCurrencyToStashOnly(InGameCurrencies.Coins, EndBattleCoins);
        SafeManager.Instance.AddToStashOnly(EndBattleCoinsForSafe);
    }

    /// <summary>Returns the position of a cell on the road. Rows count from the far side, columns from the rear.</summary>
    public static Vector3 GetUnitPosition(int cell, UnitTeam unitTeam)
    {
        var (row, column) = Math.DivRem(cell, Columns);
        float x = float.Lerp(MinUnitX, MaxUnitX, column / (Columns - 1f));
        return new Vector3(unitTeam == UnitTeam.Right ? -x : x, 0, float.Lerp(FarthestRowZ, 0, row / (Rows - 1f)));
    }

    /// <summary>Replaces the deck with the starter deck if it contains a unit that isn't allowed.</summary>
    public void ValidateDeck(List<ServerUnit> deck)
    {
        var allowed = UnitsManager.Instance.UnitsAvailableForPVP.Select(unit => unit.UnitId).ToHashSet();
        if (deck.TrueForAll(unit => allowed.Contains(unit.CreatureType)))
            return;

        Log.Warning("Need reset PVPDeck: " + string.Join(", ", deck.Select(unit => unit.CreatureType)));
        deck.Clear();
        deck.AddRange(CreateStarterDeck());
        NeedSendDeck = true;
    }

    /// <summary>Adds the bus and the active deck to a request's data.</summary>
    internal JsonObject AddDefence(JsonObject data)
    {
        data["Bus"] = BusManager.GetBusInfoForPVPServer();
        ServerUnitsSerializer.SerializeServerUnitsCurrentPlayer(data, ActiveDeck);
        return data;
    }
}
