using System.Text.Json.Nodes;
using Skelmoor.Debugging;
using Skelmoor.Services;
using static Skelmoor.CreatureType;

namespace Skelmoor.Tests;

public sealed class ArenaServiceTests : SaveTest
{
    /// <summary>The values of "Status" in the arena's answers.</summary>
    const int Nothing = -1, NeedsDeck = 0, Promoted = 1, Stayed = 2, PromotedAtOnce = 3, WonTopLeague = 4;

    readonly ArenaClient arena = new();
    readonly Roster roster;
    DateTime now = new(2030, 1, 1);

    static GridDeck WeakDeck => CreateDeck(level: 4, h_naked);
    static GridDeck StrongDeck => CreateDeck(level: 11, h_builder, h_jailer, h_mechanic, h_firefighter, h_cop, h_judi, h_farmer);

    public ArenaServiceTests()
    {
        // Not in an initializer, because it needs the configuration, which the base constructor reads.
        roster = RivalServices.CreateRoster();
        ServiceClock.Source = () => now;
        ServiceDice.Seeds = new Random(7);
    }

    static GridDeck CreateDeck(int level, params CreatureType[] people) =>
        GridDeck.From([.. people.Select((it, cell) => new GridUnit(
            (int)it, level, Health: 2 * level, Attack: 2 * level, Luck: level, cell, Skin: 0, HasPower: false))]);

    /// <summary>Skips hours, and returns the arena's next answer.</summary>
    JsonNode VisitAfter(double hours)
    {
        now = now.AddHours(hours);
        return arena.GetStatus()!;
    }

    /// <summary>Plays a series, wins this many of its fights, and returns the arena's status.</summary>
    int WinSeries(int wins)
    {
        var rivals = arena.SendRequest("BeginFightRoom")!["UserIds"]!.AsArray();
        return (int)arena.EndSeries(rivals.Take(wins).Select(it => (string)it!))!["Status"]!;
    }

    void RiseTo(int league)
    {
        arena.GetStatus(StrongDeck);

        while (arena.League < league)
        {
            VisitAfter(hours: 6);
            Assert.Equal(PromotedAtOnce, WinSeries(11));
        }
    }

    /// <summary>If its file were damaged, the arena would start over, and ask for a deck.</summary>
    [Theory]
    [InlineData(2037)]
    [InlineData(2045)]
    public void A_year_beyond_the_range_of_its_numbers_doesnt_damage_the_arena(int year)
    {
        arena.GetStatus(WeakDeck);
        now = new(year, 12, 31);
        for (int visit = 0; visit < 4; visit++)
            Assert.NotEqual(NeedsDeck, (int)VisitAfter(hours: 24 * 20)["Status"]!);
    }

    [Fact]
    public void The_first_visit_asks_for_a_deck_and_finds_the_room_full()
    {
        Assert.Equal(NeedsDeck, (int)arena.GetStatus()!["Status"]!);
        Assert.Equal(Nothing, (int)arena.GetStatus(WeakDeck)!["Status"]!);
        Assert.Equal(LeagueRoom.Size - 1, arena.RivalIds.Length);
        // The room contains the player's chance to beat each rival, and 0 for the player himself.
        Assert.Single(arena.Room["Chances"]!.AsArray(), it => (int)it! == 0);
    }

    [Fact]
    public void In_some_periods_one_rival_beats_all_others_and_is_replaced()
    {
        arena.GetStatus(StrongDeck);

        int replacedCount = 0;
        for (int period = 0; period < 12; period++)
        {
            VisitAfter(hours: 6);
            string[] before = arena.RivalIds;

            // just before the end of the period, which takes 48 hours
            VisitAfter(hours: 41);
            Assert.Equal(LeagueRoom.Size - 1, arena.RivalIds.Length);
            Assert.InRange(before.Except(arena.RivalIds).Count(), 0, 1);
            replacedCount += before.Except(arena.RivalIds).Count();
            VisitAfter(hours: 1);
        }

        Assert.InRange(replacedCount, 2, 10);
    }

    [Fact]
    public void Only_a_password_from_the_service_is_accepted_and_none_is_stored_in_the_clear()
    {
        Assert.Null(arena.SendRequest("BeginFightRoom"));
        arena.GetStatus(WeakDeck);
        Assert.DoesNotContain(arena.Password![..8], File.ReadAllText(RivalServices.Arena.Store.Path));
        Assert.NotNull(arena.SendRequest("BeginFightRoom"));
        arena.Password += "x";
        Assert.Null(arena.GetStatus());
        Assert.Equal(401, arena.Code);
    }

    [Fact]
    public void An_illegal_deck_is_refused_and_the_last_one_is_kept()
    {
        // nobody, one person twice, an enemy, a person who costs rage, and a level that is too high; then in numbers: no such cell, a taken
        // one, a negative bonus, and too few numbers
        int naked = (int)h_naked, cop = (int)h_cop;
        GridDeck[] illegalDecks =
        [
            CreateDeck(1), CreateDeck(1, h_naked, h_naked), CreateDeck(1, z_naked), CreateDeck(1, h_specops), CreateDeck(14, h_naked),
            new([naked, 1, 1, 1, 1, 16], [0], 0), new([naked, 1, 1, 1, 1, 3, cop, 1, 1, 1, 1, 3], [0, 0], 0),
            new([naked, 1, -1, 1, 1, 0], [0], 0), new([naked, 1, 1], [0], 0),
        ];

        arena.GetStatus(WeakDeck);
        Assert.All(illegalDecks, deck => Assert.Equal((null, 400), (arena.GetStatus(deck), arena.Code)));
        Assert.Equal($"[{naked},0]", arena.GetStatus()!["Deck"]!.ToJsonString());
    }

    [Fact]
    public void A_deck_that_became_too_expensive_is_refused_but_the_player_still_gets_his_result()
    {
        var expensiveDeck = CreateDeck(1, h_medic, h_chopper, h_saw, h_agent, h_swat, h_heavyGuard);
        arena.GetStatus(WeakDeck);

        var response = arena.GetStatus(expensiveDeck)!;
        Assert.Equal((NeedsDeck, null, $"[{(int)h_naked},0]"),
            ((int)response["Status"]!, response["Deck"], arena.GetStatus()!["Deck"]!.ToJsonString()));
        now = now.AddHours(48);
        Assert.NotNull(arena.GetStatus(expensiveDeck)!["StatusData"]);
    }

    [Fact]
    public void Only_the_current_fight_can_be_ended_and_its_end_can_be_reported_twice()
    {
        arena.GetStatus(WeakDeck);

        var one = new { UserId = arena.RivalIds[0] };
        var other = new { UserId = arena.RivalIds[1] };
        Assert.Null(arena.SendRequest("EndFightUser", one));

        // The first fight ends without a result, because the game is killed.
        arena.SendRequest("BeginFightUser", other);
        arena.SendRequest("BeginFightUser", one);
        Assert.Null(arena.SendRequest("EndFightUser", other));
        Assert.Null(arena.EndSeries([one.UserId]));
        Assert.NotNull(arena.SendRequest("EndFightUser", one));
        Assert.NotNull(arena.SendRequest("EndFightUser", one));
        Assert.Equal(1, arena.TagCount);
        Assert.Null(arena.SendRequest("BeginFightUser", one)!["Deck"]);

        Assert.Single(arena.SendRequest("BeginFightRoom")!["Defeated"]!.AsArray());
        Assert.Null(arena.SendRequest("EndFightUser", one));
        Assert.Null(arena.EndSeries(Enumerable.Repeat(other.UserId, 11)));
        Assert.NotNull(arena.EndSeries([one.UserId, other.UserId]));
        Assert.NotNull(arena.EndSeries([one.UserId, other.UserId]));
        Assert.Equal(2, arena.TagCount);
    }

    /// <summary>If the next period has ended meanwhile, its result follows once the first is paid.</summary>
    [Fact]
    public void A_periods_result_is_sent_until_it_is_paid()
    {
        arena.GetStatus(StrongDeck);
        string first = VisitAfter(hours: 49)["StatusData"]!.ToJsonString();
        // as if the game had been killed before it paid that result
        arena.LastPaidResultNumber = 0;
        Assert.Equal(first, VisitAfter(hours: 49)["StatusData"]!.ToJsonString());
        Assert.NotEqual(first, VisitAfter(hours: 0)["StatusData"]!.ToJsonString());
        Assert.Null(VisitAfter(hours: 0)["StatusData"]);
    }

    [Fact]
    public void The_third_place_is_promoted_and_the_fourth_isnt_and_each_result_is_reported_once()
    {
        arena.GetStatus(StrongDeck);

        Dictionary<int, int> statusByPlace = [];
        // The wins needed for third or fourth place depend on the rivals, so several numbers are tried.
        for (int period = 0; period < 200 && !(statusByPlace.ContainsKey(3) && statusByPlace.ContainsKey(4)); period++)
        {
            VisitAfter(hours: 6);
            WinSeries(7 + period % 4);

            var end = VisitAfter(hours: 42);
            var details = end["StatusData"]!;
            int place = (int)details["TopPlace"]! + (int)details["PlayerIndex"]!;
            if ((int)details["OldLeague"]! < LeagueRoom.TopLeague)
                statusByPlace[place] = (int)end["Status"]!;

            // the end of a season may move the player once more
            var lastMove = details["SeasonEndData"] ?? details;
            Assert.Equal((int)lastMove["NewLeague"]!, arena.League);
            Assert.Equal(Nothing, (int)VisitAfter(hours: 0)["Status"]!);
        }

        Assert.Equal((Promoted, Stayed), (statusByPlace[3], statusByPlace[4]));
    }

    [Theory]
    [InlineData(1, 1, 0)]
    [InlineData(7, 3, 0)]
    [InlineData(10, 5, 1)]
    public void After_a_long_absence_one_season_has_ended(int league, int nextLeague, int rank)
    {
        RiseTo(league);
        var season = VisitAfter(hours: 100 * 24)["StatusData"]!["SeasonEndData"]!;
        Assert.Equal((league, nextLeague, rank), ((int)season["OldLeague"]!, arena.League, (int)arena.Room["CurUserRank"]!));
        Assert.Null(VisitAfter(hours: 48)["StatusData"]!["SeasonEndData"]);
    }

    [Theory]
    [InlineData(24, 28, 30)]
    [InlineData(7 * 24, 9, 10)]
    public void A_season_lasts_for_many_visits_even_if_they_are_rare(int hoursBetween, int minVisits, int maxVisits)
    {
        arena.GetStatus(StrongDeck);
        int visits = 1;
        while (VisitAfter(hoursBetween)["StatusData"]?["SeasonEndData"] == null)
            visits++;

        Assert.InRange(visits, minVisits, maxVisits);
    }

    [Fact]
    public void The_top_league_has_prizes_but_no_promotion()
    {
        RiseTo(10);
        VisitAfter(hours: 6);
        Assert.Equal(Nothing, WinSeries(11));
        Assert.Equal((WonTopLeague, 10), ((int)VisitAfter(hours: 42)["Status"]!, arena.League));
    }

    [Theory]
    [InlineData(false, 3, 11)]
    [InlineData(true, 0, 1)]
    public void A_weak_deck_loses_several_dog_tags_overnight_and_a_strong_one_hardly_any(bool isStrong, int min, int max)
    {
        arena.GetStatus(isStrong ? StrongDeck : WeakDeck);
        VisitAfter(hours: 12);
        Assert.InRange(arena.LostTagCount, min, max);
    }

    [Fact]
    public void After_a_day_of_absence_a_player_loses_no_more_dog_tags()
    {
        int tagsLostInOneDay = CountLostTags(hours: 25);
        Assert.True(tagsLostInOneDay > 0);
        Assert.Equal(tagsLostInOneDay, CountLostTags(hours: 47));

        int CountLostTags(int hours)
        {
            var room = new LeagueRoom(new RoomState { Seed = 7, League = 3, Ends = LeagueRoom.Period }, roster);
            room.SimulateUntil(hours * LeagueRoom.Hour, WeakDeck);
            return room.RivalSeats.Count(seat => room.HasBeaten(seat, LeagueRoom.PlayerSeat));
        }
    }

    [Fact]
    public void A_deck_with_shooters_in_front_of_melee_fighters_is_weaker()
    {
        // the last cell of a row is the one in front
        var wellPlacedDeck = CreatePair(fighterCell: 3, shooterCell: 0);
        var mixedUpDeck = CreatePair(fighterCell: 0, shooterCell: 3);
        Assert.InRange(Strength.Fitted.GetStrength(mixedUpDeck, roster) / Strength.Fitted.GetStrength(wellPlacedDeck, roster), 0.5, 0.9);

        static GridDeck CreatePair(int fighterCell, int shooterCell)
        {
            var units = CreateDeck(level: 4, h_builder, h_cop).GetUnits();
            return GridDeck.From([units[0] with { Cell = fighterCell }, units[1] with { Cell = shooterCell }]);
        }
    }

    [Fact]
    public void Advice_to_a_beaten_player_gives_a_legal_deck_with_a_better_chance_to_win()
    {
        int adviceCount = 0;
        foreach (int seed in Enumerable.Range(0, 40))
        {
            var generator = new DeckGenerator(roster, league: 1 + seed % 10, new Random(seed));
            var own = generator.Create(roster.Water - seed, level: 6);
            var rival = generator.Create(roster.Water, level: 6);
            // the player also owns everyone else, at the same level
            var other = new GridUnit(Type: 0, Level: 6, Health: 6, Attack: 6, Luck: 6, Cell: 0, Skin: 0, HasPower: false);
            if (CrewAdvice.Find(own, rival, roster.People.Select(it => other with { Type = it.Type }), roster) is not { } change)
                continue;

            var changed = CrewAdvice.Apply(own, change, roster);
            Assert.True(changed.IsAllowed(roster));
            Assert.True(Strength.Fitted.GetWinChance(changed, rival, roster) > Strength.Fitted.GetWinChance(own, rival, roster));
            adviceCount++;
        }

        Assert.InRange(adviceCount, 20, 40);

        // a deck that wins anyway needs no advice
        Assert.Null(CrewAdvice.Find(StrongDeck, WeakDeck, StrongDeck.GetUnits(), roster));
    }

    [Fact]
    public void Rivals_bring_legal_decks_with_fighters_in_front_and_from_the_fourth_league_a_set_or_later_a_proven_team()
    {
        int provenCount = 0;
        foreach (int seed in Enumerable.Range(0, 300))
        {
            int league = seed % 10 + 1;
            var deck = new DeckGenerator(roster, league, new Random(seed)).Create(roster.Water, 4 + league);
            Assert.True(deck.IsAllowed(roster));

            var units = deck.GetUnits();
            Assert.All(units, it => Assert.True(roster.Find(it.Type)!.IsMelee || it.Cell % 4 < 2));
            Assert.True(league >= 7 || deck.SpecPowers == 0);

            var synergies =
                SynergyManager.Instance.GetSynergiesInfo(units.Select(it => new SkinnedCreature((CreatureType)it.Type, it.Skin)));
            var names = units.Select(it => roster.Find(it.Type)!.Name).ToHashSet();
            bool isProven = league > 7 && ProvenDecks.All.Any(names.SetEquals);
            if (isProven)
                provenCount++;

            Assert.True(league < 4 || isProven || synergies.Exists(it => it.IsActive), $"seed {seed}");
        }

        // There are 30 decks of each league. Of the last three, a quarter, half and three quarters are proven teams.
        Assert.InRange(provenCount, 30, 60);
    }
}
