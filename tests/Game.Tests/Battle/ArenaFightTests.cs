using Skelmoor.Debugging;
using static Skelmoor.CreatureType;

namespace Skelmoor.Tests;

/// <summary>Single arena fights, without a series or its screens.</summary>
public sealed class ArenaFightTests : BattleTest
{
    internal static PVPEnemy Rival(string id, CreatureType type, int level = 0) =>
        new(id, Nick: id, Deck(type, level), PaintManager.Paint.none, EquippedParts: [], AlreadyDefeated: false);

    /// <summary>A deck of one unit, with three points of health and attack for each level.</summary>
    internal static List<ServerUnit> Deck(CreatureType type, int level = 0) =>
        [new(type, Position: 7, SkinId: 0) { UnitLevel = level, HealthBonus = 3 * level, AttackBonus = 3 * level }];

    internal static PVPBattleSettings SingleFight(List<ServerUnit> own, PVPEnemy rival) =>
        new(PVPBattleSettings.BattleMode.User, own, [rival], instaPromoteWins: -1, currentLeague: 1);

    static void BeginFight(List<ServerUnit> own, PVPEnemy rival)
    {
        GameController.Settings.SetPVP(SingleFight(own, rival), isTestBattle: true);
        BeginWithSettings();
    }

    static CommonUnitBehaviour Spawn(TeamContent team, CreatureType type) =>
        team.Spawner.SpawnUnit(new Spawner.Options(type, 0, GameController.RoadMiddleZ, level: 0))!;

    [Theory]
    [InlineData(10, 0, UnitTeam.Left)]
    [InlineData(0, 10, UnitTeam.Right)]
    public void The_decks_are_placed_symmetrically_and_the_stronger_one_wins(int ownLevel, int rivalLevel, UnitTeam winner)
    {
        BeginFight(Deck(h_builder, ownLevel), Rival("a", h_builder, rivalLevel));
        var position = Battle.LeftTeam.TeamUnits.Single().XZ;
        Assert.Equal(-position.X, Battle.RightTeam.TeamUnits.Single().XZ.X, 1f);
        // the road's depth
        Assert.InRange(position.Y, 0, 92);

        Until(() => Battle.IsTeamWon(winner), seconds: 60);
    }

    [Fact]
    public void When_both_sides_fall_in_one_step_the_player_has_won()
    {
        BeginFight(Deck(h_naked), Rival("a", h_naked));

        foreach (var unit in Battle.UnitRegister.Units.ToArray())
            Kill(unit);

        Steps(1);

        Assert.True(Battle.IsTeamWon(UnitTeam.Left));
    }

    [Fact]
    public void No_unit_drops_water_or_rage_in_an_arena_fight()
    {
        // in other battles, the synergies of this deck drop rage for kills by h_naked and water for the death of h_queen
        CreatureType[] others = [h_sniper, h_queen, h_gorvash];
        BeginFight(
            [.. Deck(h_naked), .. others.Select((type, cell) => new ServerUnit(type, cell, SkinId: 0))],
            Rival("a", h_builder, level: 10));

        Assert.NotEmpty(Battle.LeftTeam.BattleSynergyManager.Synergies);
        var person = Battle.LeftTeam.TeamUnits.First(it => it.CreatureType == h_naked);
        for (int i = 0; i < 40; i++)
        {
            Kill(Spawn(Battle.LeftTeam, h_queen));
            AttackManager.DoAttack(person, Spawn(Battle.RightTeam, z_naked), 9999, DamageType.Melee, dmgDirX: 1);
        }

        Assert.Empty(Battle.LootRegister.WaterAndRage);
    }

    [Fact]
    public void A_rivals_people_drop_two_items_but_none_in_a_second_fight()
    {
        FreshStart.LoadPlayer();
        Assert.Equal((2, 2), (CountItemsAfterFight(), CountItemsAfterFight()));

        static int CountItemsAfterFight()
        {
            GameController.Settings.SetPVP(SingleFight(Deck(h_naked), Rival("a", h_naked)));
            BeginWithSettings();

            for (int i = 0; i < 40; i++)
                Kill(Spawn(Battle.RightTeam, h_naked));

            Seconds(3);
            Battle.Object.Destroy();
            Steps(1);
            return ItemStorage.Instance.AvailableItemsCount;
        }
    }

    [Fact]
    public void No_corpse_rises_after_an_arena_fight_is_decided()
    {
        BeginFight(
            [.. Deck(h_builder, level: 10), new(h_naked, Position: 1, SkinId: 0), new(h_farmer, Position: 2, SkinId: 0)],
            Rival("a", h_cop));

        // h_builder alone survives
        var victims = Battle.LeftTeam.TeamUnits.Where(it => it.CreatureType != h_builder).Concat(Battle.RightTeam.TeamUnits);
        foreach (var unit in victims.ToArray())
            AttackManager.DoAttack(dealer: null, unit, 9999, DamageType.Melee, dmgDirX: 1);

        Until(() => Battle.IsTeamWon(UnitTeam.Left));

        int risenCount = 0;
        Battle.UnitRegister.UnitAdded += _ => risenCount++;
        Seconds(30);
        Assert.Equal(0, risenCount);
    }

    [Fact]
    public void An_arena_fight_comes_to_an_end_with_any_unit_on_both_sides()
    {
        foreach (var person in UnitsManager.Instance.Creatures
            .Where(it => it.AvailableInPVP && UnitsManager.IsCollectableHumanPerson(it.UnitId)))
        {
            BeginFight([new(person.UnitId, Position: 4, SkinId: 0) { HasSpecialPower = true }], Rival("a", person.UnitId));
            Until(() => !Battle.IsInProgress, seconds: 180);
            Battle.Object.Destroy();
            Steps(1);
        }
    }
}

/// <summary>A series of arena fights as in the game: each fight reloads the scene.</summary>
public sealed class ArenaSeriesTests : DataFolderTest
{
    static GameController Battle => GameController.Instance;
    static PVPBattleGui Gui => Battle.Hud.Canvas.GetInChildren<PVPBattleGui>()[0];

    /// <summary>Runs an action that ends a battle, and plays until the next one has begun.</summary>
    static void PlayToNextBattleAfter(Action cause)
    {
        var before = Battle;
        cause();
        WholeGame.RunUntil(() => Battle.Exists() && Battle != before && Battle.Tick > 0);
    }

    static void KillAll(TeamContent team)
    {
        foreach (var unit in team.TeamUnits.ToArray())
            AttackManager.DoAttack(dealer: null, unit, 9999, DamageType.Melee, dmgDirX: 1);
    }

    /// <summary>Starts the game, and loads the first fight against four rivals.</summary>
    static PVPBattleSettings BeginSeries()
    {
        WholeGame.Start();
        WholeGame.RunUntil(() => Battle.Exists());

        List<PVPEnemy> rivals = [.. "abcd".Select(id => ArenaFightTests.Rival($"{id}", h_naked))];
        var series = new PVPBattleSettings(
            PVPBattleSettings.BattleMode.Room, ArenaFightTests.Deck(h_naked), rivals, instaPromoteWins: 11, currentLeague: 1);
        GameController.Settings.SetPVP(series);
        PlayToNextBattleAfter(() => SceneSwitcher.Instance.LoadScene(SceneSwitcher.Scene.Battle));
        return series;
    }

    [Fact]
    public void Clicking_on_and_on_to_start_a_series_does_not_give_up_its_first_fight()
    {
        BeginSeries();
        Frames(60);

        // where the league's screen has its button for the series
        var button = Gui.Object.GetInChildren<GreenButton>(includeInactive: true).Single();
        var position = button.Object.CanvasCamera.ToScreen(button.Object.Rect.GetWorldCenter());
        for (int i = 0; i < 4; i++)
            new Hand().Tap(position.X, position.Y).Wait(frames: 24);

        Assert.True(button.IsActiveInScene);
        Assert.False(Battle.ExitProcessStarted);
    }

    [Fact]
    public void A_series_waits_for_its_start_button_counts_wins_and_losses_and_pays_nothing_if_the_service_refuses()
    {
        var series = BeginSeries();
        var own = Battle.LeftTeam.TeamUnits.Single();
        int coins = MoneyManager.Instance.Coins;
        var rival = Battle.RightTeam.TeamUnits.Single();
        var positions = (own.XZ, rival.XZ);

        // presses that were meant for the last screen don't start the fight, even if its first frame takes long
        Frame.Run(0.6);
        Press(Key.Enter);
        new Hand().Tap(300, 200);

        // it doesn't begin automatically, nor when Enter closes the pause screen, but on the next Enter
        Frames(300);
        MenuManager.Instance.Present<PauseMenu>();
        Frames(30);
        Press(Key.Enter);
        Frames(120);
        Assert.False(Battle.IsBattlePaused);
        Assert.Equal(positions, (own.XZ, rival.XZ));

        Press(Key.Enter);
        WholeGame.RunUntil(() => (own.XZ, rival.XZ) != positions);

        PlayToNextBattleAfter(() => KillAll(Battle.RightTeam));
        PlayToNextBattleAfter(() => KillAll(Battle.LeftTeam));

        // a click that was meant for the second fight doesn't forfeit the third
        var buttonGiveUp = Gui.Object.GetInChildren<GreenButton>().Single();
        var position = buttonGiveUp.Object.CanvasCamera.ToScreen(buttonGiveUp.Object.Rect.GetWorldCenter());
        new Hand().Tap(position.X, position.Y);
        Assert.False(Battle.ExitProcessStarted);

        // a later one does, and a loot box that is still closed gives its item
        int items = ItemStorage.Instance.AvailableItemsCount;
        FxLootItem.Create(default).Init(ItemStorage.Instance.AllItems[0], itemCount: 1, timeToAutoPick: 2, giveItemOnOpen: true);
        PlayToNextBattleAfter(() => new Hand().Wait(30).Tap(position.X, position.Y));
        Assert.Equal(items + 1, ItemStorage.Instance.AvailableItemsCount);

        // the service refuses the result of the series, and an alert says so
        KillAll(Battle.RightTeam);
        WholeGame.RunUntil(() => Lines.Exists(line => line.StartsWith("NativeAlert.Show")));
        Frames(30);
        Press(Key.Enter);
        WholeGame.RunUntil(() => MenuManager.Instance.CurrentMenu is EndPVPBattleMenu end
            && end.Object.GetInChildren<GreenButton>().Any());

        // won, lost, forfeited, won; only the second counts as lost
        Assert.Equal(["a", "d"], series.NewDefeatedUserIds);
        Assert.Equal((1, coins), (PVPManager.Instance.LoseCount, MoneyManager.Instance.Coins));

        // the music of the fight doesn't loop, so another track follows behind the result
        Assert.Equal(AudioPlayer.MusicTrack.PVP, AudioPlayer.Instance.Track);
        WholeGame.RunUntil(() => AudioPlayer.Instance.Track == AudioPlayer.MusicTrack.PVPStart);
    }
}
