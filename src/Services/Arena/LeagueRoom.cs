using System.Globalization;

namespace Skelmoor.Services;

/// <summary>
/// The player and eleven made-up rivals for one period. Each has a seat for good, and a place, which the dog tags decide. In some
/// rooms one of them beats all others and is promoted at once; a new rival comes in exchange.
/// </summary>
public sealed class LeagueRoom
{
    /// <param name="Joins">seconds since 1970</param>
    public sealed record Rival(string Id, string Nick, int Rank, GridDeck Deck, int[] Bus, double Strength, int Joins);

    /// <param name="Luck">the attacker wins if the chance of winning is above it</param>
    sealed record Attack(int Time, int Attacker, int Defender, double Luck);

    public const int Size = 12, PlayerSeat = 0, PromotedPlaces = 3, TopLeague = 10, TopRank = 20;
    public const int Hour = 3600, Period = 48 * Hour;

    const int SeatsAtStart = 6, FillingTime = 6 * Hour, LevelsBeforeFirstLeague = 4;

    /// <summary>Of the rival who comes in place of the promoted one.</summary>
    const int SpareSeat = Size;

    const int RoomsForOneRiser = 2, LevelsOfRiser = 2;

    /// <summary>With this luck every attack is won.</summary>
    const double Certain = -1;

    readonly RoomState state;
    readonly Roster roster;
    readonly List<Rival> rivals = [];
    readonly List<Attack> attacks = [];

    public LeagueRoom(RoomState state, Roster roster)
    {
        (this.state, this.roster) = (state, roster);
        string[] nicks = Nicknames.Draw(SpareSeat + 1, state.Seed);
        for (int seat = 1; seat <= SpareSeat; seat++)
        {
            // Each rival has separate dice, so that a change to one leaves the others as they are.
            var dice = new Random(state.Seed ^ seat * 0x2545F491);
            PlanAttacks(seat, JoinsAt(seat), dice);
            rivals.Add(MakeRival(seat, nicks[seat], dice));
        }
        if (state.Riser != PlayerSeat)
            attacks.AddRange(Enumerable.Range(0, Size).Where(IsNotRiser).Select(seat => new Attack(state.RisesAt, state.Riser, seat, Certain)));
    }

    /// <summary>For a new room. The best have nowhere to go.</summary>
    public static void ChooseRiser(RoomState room)
    {
        var dice = new Random(~room.Seed);
        if (room.League == TopLeague || dice.Next(RoomsForOneRiser) > 0)
            return;
        room.Riser = dice.Next(1, SeatsAtStart);
        room.RisesAt = room.Starts + dice.Next(FillingTime, Period);
    }

    public RoomState State => state;

    /// <summary>Of all who are in the room by now, the player among them.</summary>
    public IEnumerable<int> Seats => Enumerable.Range(0, SpareSeat + 1).Where(seat => IsThere(seat, state.PlayedUntil));
    public IEnumerable<int> RivalSeats => Seats.Skip(1);

    /// <summary>The seats, the best first. Of two with as many tags the earlier one leads; the player comes last without any.</summary>
    public List<int> Standings =>
        [.. Seats.Reverse().OrderByDescending(CountTags).ThenBy(seat => state.Wins.FindLastIndex(it => it.Winner == seat))];

    public Rival this[int seat] => rivals[seat - 1];

    public int CountTags(int seat) => state.Wins.Count(it => it.Winner == seat);

    public bool HasBeaten(int winner, int loser) => state.Wins.Contains(new RoomState.Win(winner, loser));

    public int? FindSeat(string id) => RivalSeats.Cast<int?>().FirstOrDefault(seat => this[seat!.Value].Id == id);

    public void AddWin(int winner, int loser)
    {
        if (!HasBeaten(winner, loser))
            state.Wins.Add(new RoomState.Win(winner, loser));
    }

    /// <summary>Plays what the rivals did since the last time.</summary>
    /// <param name="defence">the player's during that time; without one the player isn't attacked</param>
    public void PlayUntil(int now, GridDeck? defence)
    {
        int until = Math.Min(now, state.Ends);
        foreach (var attack in attacks.Where(it => it.Time > state.PlayedUntil && it.Time <= until).OrderBy(static it => it.Time))
        {
            if (attack.Defender == PlayerSeat && defence == null || !IsThere(attack.Attacker, attack.Time - 1) || !IsThere(attack.Defender, attack.Time - 1))
                continue;
            double defender = attack.Defender == PlayerSeat ? Strength.Fitted.Of(defence!, roster) : this[attack.Defender].Strength;
            if (Strength.Fitted.ChanceToWin(this[attack.Attacker].Strength, defender) > attack.Luck)
                AddWin(attack.Attacker, attack.Defender);
        }
        state.PlayedUntil = Math.Max(state.PlayedUntil, until);
    }

    bool IsNotRiser(int seat) => state.Riser == PlayerSeat || seat != state.Riser;

    bool IsThere(int seat, int time) => JoinsAt(seat) <= time && (IsNotRiser(seat) || time < state.RisesAt);

    int JoinsAt(int seat) => seat == SpareSeat
        ? state.Riser == PlayerSeat ? state.Ends + 1 : state.RisesAt
        : state.Starts + Math.Max(0, seat + 1 - SeatsAtStart) * FillingTime / (Size - SeatsAtStart);

    Rival MakeRival(int seat, string nick, Random dice)
    {
        int league = state.League;
        var maker = new DeckMaker(roster, league, dice);
        // In the low leagues some haven't the people to use all the water.
        int water = roster.Water * (100 - dice.Next(3 * (TopLeague - league) + 1)) / 100;
        int level = LevelsBeforeFirstLeague + league + dice.Next(-1, 2);
        var deck = maker.Make(water, IsNotRiser(seat) ? level : level + LevelsOfRiser);
        int rank = Math.Max(0, dice.Next(league) - dice.Next(TopLeague - 3));
        string id = string.Create(CultureInfo.InvariantCulture, $"R{state.Seed:x8}{seat:x}");
        return new Rival(id, nick, rank, deck, maker.MakeBus(), Strength.Fitted.Of(deck, roster), JoinsAt(seat));
    }

    /// <summary>A rival looks in now and then, and each time attacks some of the others. Some are keen, some hardly play.</summary>
    void PlanAttacks(int seat, int joins, Random dice)
    {
        const int minute = 60;
        double zeal = 0.25 + 0.6 * dice.NextDouble();
        for (int visit = joins + dice.Next(10 * minute, 6 * Hour); visit < state.Ends; visit += dice.Next(6 * Hour, 22 * Hour))
        {
            for (int other = 0; other < Size; other++)
            {
                if (other != seat && JoinsAt(other) <= visit && dice.NextDouble() < zeal)
                    attacks.Add(new Attack(visit + other * minute, seat, other, dice.NextDouble()));
            }
        }
    }
}
