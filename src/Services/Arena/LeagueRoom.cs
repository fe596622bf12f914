using System.Globalization;

namespace Skelmoor.Services;

/// <summary>
/// The player and eleven simulated rivals during one period. They are ranked by the dog tags that they win. In some rooms, one rival, the
/// riser, beats all others and is promoted at once; a new one replaces him.
/// </summary>
public sealed class LeagueRoom
{
    /// <param name="Bus">see <see cref="DeckGenerator.CreateBus"/></param>
    public sealed record Rival(string Id, string Nick, int Rank, GridDeck Deck, int[] Bus, double Strength);

    /// <param name="RequiredChance">the attacker wins if his chance of winning is higher than this</param>
    sealed record Attack(int Time, int Attacker, int Defender, double RequiredChance);

    public const int Size = 12, PlayerSeat = 0, PromotedPlaces = 3, TopLeague = 10, TopRank = 20;
    public const int Hour = 3600, Period = 48 * Hour;

    const int BaseLevel = 4;

    /// <summary>
    /// Seconds for which the rivals keep attacking while the player is away. With this value, a player who visits rarely ends in the same
    /// league as one who visits daily; with half of it, he would end one league higher. "./workbench endure arena" compares the two.
    /// </summary>
    const int MaxCatchUpSeconds = 24 * Hour;

    /// <summary>Minimum seconds before the riser attacks, so that the player has time to fight.</summary>
    const int MinRiseSeconds = 6 * Hour;

    /// <summary>The seat of the rival who replaces the promoted one.</summary>
    const int SpareSeat = Size;

    const int RoomsPerRiser = 2, RiserLevelBonus = 2;

    /// <summary>A rival's rank is reduced by up to this number, so that most rivals in low leagues have rank 0.</summary>
    const int MaxRankReduction = 6;

    /// <summary>As the required chance, this means that the attacker always wins.</summary>
    const double CertainWin = -1;

    readonly RoomState state;
    readonly Roster roster;
    readonly List<Rival> rivals = [];
    readonly List<Attack> attacks = [];

    public LeagueRoom(RoomState state, Roster roster)
    {
        this.state = state;
        this.roster = roster;

        string[] nicks = Nicknames.GetRandom(SpareSeat + 1, state.Seed);
        for (int seat = 1; seat <= SpareSeat; seat++)
        {
            // Each rival has his own random numbers, so that changing one leaves the others as they are. The factor only spreads the seeds.
            var dice = new Random(state.Seed ^ seat * 0x2545F491);
            PlanAttacks(seat, dice);
            rivals.Add(CreateRival(seat, nicks[seat], dice));
        }

        if (!HasRiser)
            return;

        foreach (int other in Enumerable.Range(0, Size).Where(seat => !IsRiser(seat)))
            attacks.Add(new Attack(state.RisesAt, state.Riser, other, CertainWin));
    }

    /// <summary>
    /// Decides which rival in a new room is promoted at once, and when. There is none in the top league and some other rooms.
    /// </summary>
    public static void ChooseRiser(RoomState room)
    {
        // The seed is inverted, so that these random numbers differ from those of the rivals.
        var dice = new Random(~room.Seed);
        if (room.League == TopLeague || dice.Next(RoomsPerRiser) > 0)
            return;

        room.Riser = dice.Next(1, Size);
        room.RisesAt = room.Starts + dice.Next(MinRiseSeconds, Period);
    }

    public RoomState State => state;

    /// <summary>The seats that are currently taken, including the player's.</summary>
    public IEnumerable<int> Seats => Enumerable.Range(0, SpareSeat + 1).Where(seat => IsTaken(seat, state.PlayedUntil));
    public IEnumerable<int> RivalSeats => Seats.Skip(1);

    /// <summary>The seats, best first.</summary>
    public List<int> Standings
    {
        get
        {
            // Seats without any tags stay in this order, so the player comes last.
            var seats = Seats.Reverse();
            // On a tie, the seat that got there first leads.
            return [.. seats.OrderByDescending(CountWins).ThenBy(seat => state.Wins.FindLastIndex(it => it.Winner == seat))];
        }
    }

    public Rival this[int seat] => rivals[seat - 1];

    public int CountWins(int seat) => state.Wins.Count(it => it.Winner == seat);

    public bool HasBeaten(int winner, int loser) => state.Wins.Contains(new RoomState.Win(winner, loser));

    /// <summary>Returns the deck's chance to beat the rival, in percent. Never 0, which the game would treat as unknown.</summary>
    public int GetWinChance(int seat, GridDeck deck) =>
        Math.Max(1, (int)Math.Round(100 * Strength.Fitted.GetWinChance(deck, this[seat].Deck, roster)));

    /// <summary>Returns the seat of the rival with this id; null if he isn't in the room.</summary>
    public int? FindSeat(string id)
    {
        foreach (int seat in RivalSeats)
        {
            if (this[seat].Id == id)
                return seat;
        }

        return null;
    }

    public void AddWin(int winner, int loser)
    {
        if (!HasBeaten(winner, loser))
            state.Wins.Add(new RoomState.Win(winner, loser));
    }

    /// <summary>Simulates the rivals' attacks since the last time.</summary>
    /// <param name="defence">the player's defence during that time; if null, he isn't attacked</param>
    public void SimulateUntil(int now, GridDeck? defence)
    {
        int until = Math.Min(now, state.Ends);
        int catchUpEnd = state.PlayedUntil + MaxCatchUpSeconds;
        var dueAttacks = attacks.Where(it => it.Time > state.PlayedUntil && it.Time <= until);
        foreach (var attack in dueAttacks.OrderBy(it => it.Time))
        {
            // After a long absence, only the promoted rival still attacks.
            if (attack.Time > catchUpEnd && attack.RequiredChance != CertainWin)
                continue;

            var defender = attack.Defender == PlayerSeat ? defence : this[attack.Defender].Deck;
            // A second earlier, because the promoted rival leaves at the time of his own attacks.
            int checkedTime = attack.Time - 1;
            bool arePresent = IsTaken(attack.Attacker, checkedTime) && IsTaken(attack.Defender, checkedTime);
            if (defender == null || !arePresent)
                continue;

            if (Strength.Fitted.GetWinChance(this[attack.Attacker].Deck, defender, roster) > attack.RequiredChance)
                AddWin(attack.Attacker, attack.Defender);
        }

        state.PlayedUntil = Math.Max(state.PlayedUntil, until);
    }

    /// <summary>Whether one of the rivals is the riser. His seat is 0, the player's, if there is none.</summary>
    bool HasRiser => state.Riser != PlayerSeat;

    bool IsRiser(int seat) => HasRiser && seat == state.Riser;

    /// <summary>Whether the seat is taken at that time. When the promoted rival leaves, another takes the spare seat.</summary>
    bool IsTaken(int seat, int time)
    {
        bool hasRisen = HasRiser && time >= state.RisesAt;
        if (seat == SpareSeat)
            return hasRisen;

        return !hasRisen || !IsRiser(seat);
    }

    Rival CreateRival(int seat, string nick, Random dice)
    {
        int league = state.League;
        var generator = new DeckGenerator(roster, league, dice);

        // In low leagues, some rivals own too few people to use all the water.
        int unusedPercent = dice.Next(3 * (TopLeague - league) + 1);
        int water = roster.Water * (100 - unusedPercent) / 100;

        int level = BaseLevel + league + dice.Next(-1, 2);
        var deck = generator.Create(water, IsRiser(seat) ? level + RiserLevelBonus : level);

        int rank = Math.Max(0, dice.Next(league) - dice.Next(MaxRankReduction + 1));
        string id = string.Create(CultureInfo.InvariantCulture, $"R{state.Seed:x8}{seat:x}");
        return new Rival(id, nick, rank, deck, generator.CreateBus(), Strength.Fitted.GetStrength(deck, roster));
    }

    /// <summary>Plans a rival's visits and his attacks in each. Some rivals are active, others hardly play.</summary>
    void PlanAttacks(int seat, Random dice)
    {
        const int minute = 60;
        int joinTime = Math.Max(state.Starts, seat == SpareSeat ? state.RisesAt : 0);
        double attackChance = 0.25 + 0.6 * dice.NextDouble();
        int firstVisit = joinTime + dice.Next(10 * minute, 6 * Hour);
        for (int visitTime = firstVisit; visitTime < state.Ends; visitTime += dice.Next(6 * Hour, 22 * Hour))
        {
            for (int other = 0; other < Size; other++)
            {
                if (other != seat && dice.NextDouble() < attackChance)
                    attacks.Add(new Attack(visitTime + other * minute, seat, other, dice.NextDouble()));
            }
        }
    }
}
