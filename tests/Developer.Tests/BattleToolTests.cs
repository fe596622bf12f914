using Skelmoor.Debugging;

namespace Skelmoor.Tests;

public sealed class BattleToolTests : DeveloperTest
{
    static readonly ServerUnit[] arenaDeck =
        [new(CreatureType.h_naked, Position: 5, SkinId: 0), new(CreatureType.h_cop, Position: 6, SkinId: 0)];

    static readonly PVPBattleSettings arenaFight = new(
        PVPBattleSettings.BattleMode.User, [.. arenaDeck],
        [new("rival", "Rival", [.. arenaDeck], PaintManager.Paint.red, [], AlreadyDefeated: false)], instaPromoteWins: 1, currentLeague: 1);

    static readonly Dictionary<string, Action> battles = new()
    {
        ["campaign"] = () => MapController.Instance.LoadBattle(MissionsStorage.Instance.Missions[107]),
        ["truck"] = () =>
            MapController.Instance.LoadBattle(MissionsStorage.Instance.Missions[BattleParams.Instance.BanditTruckMissionId]),
        ["last boss"] = () =>
            MapController.Instance.LoadBattle(MissionsStorage.Instance.Missions.Values.First(it => it.IsCephalopodaMission)),
        ["arena"] = () => MapController.Instance.LoadPvP(arenaFight),
        ["damage"] = () => MapController.Instance.LoadDPS(
            new DPSManager.BattleSettings([new(CreatureType.h_naked, Skin: 0)], UnitLevel: 1, IsSpecialPowerOn: true)),
    };

    public static TheoryData<string> Battles => [.. battles.Keys];

    [Theory]
    [MemberData(nameof(Battles))]
    public void Every_entry_of_the_battle_panel_can_be_pressed(string kind)
    {
        bool isNewPlayer = kind == "campaign";
        if (!isNewPlayer)
            UnitsManager.Instance.UnlockAllUnits();

        battles[kind]();
        WaitForBattle();
        PressAll();
    }

    /// <summary>
    /// Whether a click in this mode has affected the unit after a fifth of a second. Other modes have no visible effect.
    /// </summary>
    static readonly Dictionary<DebugUnitActions.Mode, Func<CommonUnitBehaviour, bool>> effects = new()
    {
        [DebugUnitActions.Mode.None] = it => it.Creature.HealthPoints.IsMax,
        [DebugUnitActions.Mode.Indication] = it => it.Creature.HealthPoints.IsMax,
        [DebugUnitActions.Mode.Push] = it => it.XZ.X != 0,
        [DebugUnitActions.Mode.Freeze] = it => Battle.FreezeManager.IsFrozen(it),
        [DebugUnitActions.Mode.Kill] = it => it.IsDead,
        [DebugUnitActions.Mode.Damage] = it => it.Creature.HealthPoints is { IsMax: false, IsEmpty: false },
        [DebugUnitActions.Mode.Fire] = it => Battle.FireManager.IsTargetBurning(it),
        [DebugUnitActions.Mode.KillLikeBus] = it => it.IsDead,
        [DebugUnitActions.Mode.LightStike] = it => !it.Creature.HealthPoints.IsMax,
    };

    [Fact]
    public void A_click_on_a_unit_does_what_the_chosen_mode_says()
    {
        LoadBattle(107);

        // adds the panel that chooses what a click does
        Press(BattlePanel.Rows, "Developer");

        var actions = Battle.Hud.Canvas.GetInChildren<DebugUnitActions>().Single();
        foreach (var mode in Enum.GetValues<DebugUnitActions.Mode>())
        {
            actions.Current = mode;

            // this zombie never moves
            var options = new Spawner.Options(CreatureType.z_naked, x: 0, z: 46, level: 0)
            {
                OverrideBehaviourType = () => new TutorialZombieBehaviour(),
            };
            var zombie = Battle.RightTeam.Spawner.SpawnUnit(options)!;
            actions.ApplyTo(zombie);
            Frames(12);

            if (effects.TryGetValue(mode, out var hasEffect))
                Assert.True(hasEffect(zombie), $"{mode}");

            // no mode throws for a person or the barricade
            actions.ApplyTo(Battle.RightTeam.Spawner.SpawnUnit(new Spawner.Options(CreatureType.h_judi, x: 0, z: 46, level: 0))!);
            actions.ApplyTo(Battle.ZombieBase);
            Battle.UnitRegister.KillFightingUnits();
            Frames(2);
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_series_of_simulated_battles_goes_on_and_is_counted_until_it_is_stopped(bool hasComputerPlayer)
    {
        LoadBattle(102);

        int wins = MissionsStorage.Instance[102].Wins;
        if (hasComputerPlayer)
            ChooseThinkingPlayer();

        Press(BattlePanel.Rows, "Simulate");
        Await(() => DebugManager.Series!.CurrentBattleCount == 2);
        WaitForBattle();

        var rows = BattlePanel.Rows;
        Frames(1);

        var series = DebugManager.Series!;
        Assert.Contains($"W/L: {series.LeftTeamWinCount}/{series.LeftTeamLoseCount}",
            rows.Object.GetInChildren<TextV2>().Select(it => it.Text));

        // attacks are counted by their place on the road
        Assert.True(series.AttackHeatMap.Sum() > 10);

        Press(rows, "Stop");
        WaitForBattle();
        Assert.False(DebugManager.IsSimulationInProgress());
        Assert.Equal((2, wins), (series.CurrentBattleCount, MissionsStorage.Instance[102].Wins));

        // the simulation's deck is gone, so the player has his own again
        Assert.Null(GameController.Settings.Deck);

        static void ChooseThinkingPlayer()
        {
            // each press chooses the next policy
            for (var policy = CardPlayer.Policy.Idle; policy <= CardPlayer.Policy.Thinking; policy++)
                Press(BattlePanel.Rows, "Player");
        }
    }

    [Fact]
    public void Damage_is_measured_for_each_unit_and_comes_out_the_same_again()
    {
        DPSManager.Instance.SetSelectedUnits(
            [new(CreatureType.h_naked, Skin: 0), new(CreatureType.h_cop, Skin: 1), new(CreatureType.h_grenader, Skin: 0)]);

        string[] first = Measure();

        // the second run must write it again
        File.Delete(DPSController.ResultsFile);

        string[] second = Measure();
        Assert.Equal(first, second);
        Assert.Equal("UnitLevel:13 IsSpecPowerOn:False", first[0]);
        Assert.Equal(["h_naked", "h_cop#1", "h_grenader"], first[1..].Select(line => line.Split('\t')[0]));

        // the second column is the damage
        Assert.All(first[1..], line => Assert.True(float.Parse(line.Split('\t')[1]) > 1, line));
    }

    static string[] Measure()
    {
        Press("Damage", "Go");
        WaitForBattle();
        Await(() => !Battle.Exists() && WholeGame.IsMapIdle);
        return File.ReadAllLines(DPSController.ResultsFile);
    }

    [Fact]
    public void The_heat_map_runs_from_blue_to_red()
    {
        string[] colors = [.. ((int[])[0, 5, 10]).Select(it => $"{AttackHeatMap.GetColor(it, min: 0, max: 10)}")];
        Assert.Equal([$"{Color.FromHex("0000ff")}", $"{Color.FromHex("00ff00")}", $"{Color.FromHex("ff0000")}"], colors);
        Assert.Equal(Color.FromHex("0000ff"), AttackHeatMap.GetColor(3, min: 3, max: 3));
    }
}
