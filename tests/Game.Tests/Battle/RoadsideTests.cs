using Skelmoor.SaveGame;

namespace Skelmoor.Tests;

/// <summary>The objects that a mission's row puts on the road: barrels, radio, captain and van.</summary>
public sealed class RoadsideTests : WatchedBattleTest
{
    const int VanMissionId = 104;

    static Van Van => Battle.ExtraCarsManager!.Van!;

    static void BeginWithObject(string name, string start = "", int set = 1) =>
        BeginWith($$""" "missionObjects": "[{ \"Name\": \"{{name}}\", \"X\": 100, \"Z\": 46 }]" """, set, start);

    static void BeginVanMission()
    {
        Frame.Reset();
        GameController.Settings.SetCampaign(MissionsStorage.Instance.Missions[VanMissionId]);
        BeginWithSettings();
    }

    static void TapVan()
    {
        Van.OnVanDoorsClicked();
        Seconds(0.3f);
    }

    [Fact]
    public void A_zombie_that_breaks_a_missions_barrel_dies_in_the_explosion()
    {
        BeginWithObject("Barrel");
        var zombie = Put(CreatureType.z_naked, 150);
        Seconds(14);
        Assert.Equal(0, Battle.UnitRegister.CountUnitsForTeam(UnitTeam.Left, CreatureType.item_red_barrel));
        Assert.True(zombie.IsDead);
    }

    [Fact]
    public void The_radio_reads_its_lines_in_order_and_repeats_none_in_four_minutes()
    {
        BeginWithObject("Radio");

        var heardLines = new List<string>();
        for (int second = 0; second < 240; second++)
        {
            Seconds(1);
            if (Battle.Object.GetInChildren<FxBalloon>() is [var balloon] && heardLines.LastOrDefault() != balloon.Text)
                heardLines.Add(balloon.Text);
        }

        Assert.Equal(UnitReplics.Instance.Infos[UnitReplics.ReplicType.Radio].Count, heardLines.Count);
        Assert.Equal(heardLines.Select((_, i) => UnitReplics.Instance.GetReplic(UnitReplics.ReplicType.Radio, i)), heardLines);
    }

    [Fact]
    public void The_radio_of_a_later_set_begins_with_other_lines()
    {
        BeginWithObject("Radio", set: 6);
        Seconds(11);
        Assert.Equal(UnitReplics.Instance.GetReplic(UnitReplics.ReplicType.Radio, 15), Battle.Object.GetInChildren<FxBalloon>().Single().Text);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_bandit_captain_replaces_the_start_wave_and_speaks_if_he_lives(bool isKilled)
    {
        BeginWithObject("BanditCap", start: "3z_naked");
        var captain = Assert.Single(Battle.RightTeam.TeamUnits.OfType<CommonUnitBehaviour>());
        if (isKilled)
            Kill(captain);

        Seconds(2.2f);
        Assert.Equal(!isKilled,
            Battle.Object.GetInChildren<FxBalloon>().Any(it => it.ReplicType == UnitReplics.ReplicType.BanditYouShellNotPass));
    }

    [Fact]
    public void Two_taps_open_the_van_and_a_tap_while_it_rocks_is_ignored()
    {
        // a van at 70, 98 with three zombies and two items
        BeginWith(""" "extraWave": "Van2(70 98;2z_dog 5 z_cop)", "extraReward": "Van2(item_bread 1;item_fizzy 1)" """);

        // the first tap makes it rock
        Van.OnVanDoorsClicked();
        TapVan();
        Assert.True(Van.IsClosed);
        TapVan();
        Seconds(1);
        Assert.Equal(
            [CreatureType.z_dog, CreatureType.z_dog, CreatureType.z_cop],
            Battle.RightTeam.TeamUnits.OfType<CommonUnitBehaviour>().Select(it => it.CreatureType));

        // an open van has nothing more to give
        TapVan();
        Seconds(1);
        Assert.Equal(1, Battle.UnitRegister.CountUnitsForTeam(UnitTeam.Right, CreatureType.z_cop));
    }

    /// <summary>Begins the van's mission with a barrel at -100, 0, and then adds the camera and the cards, as the game does.</summary>
    static RedBarrelBehaviour BeginInScene(params IReadOnlyList<CreatureType> deck)
    {
        GameController.Settings.SetCampaign(MissionsStorage.Instance.Missions[VanMissionId]);
        GameController.Settings.Deck = deck;

        var battle = new SceneObject("battle").Add<GameController>();
        var barrel = MissionObjectsManager.SpawnObject(new("Barrel", -100, 0), battle.Object)!.Require<RedBarrelBehaviour>();
        var camera = battle.Object.Add<BattleStage>().Camera;
        battle.Object.Add<TwoFingerInputModule>();
        new SceneObject("interface", battle.Object).Add(new CanvasHudBattle { BattleCamera = camera });
        battle.SkipBusSlowingAnimation();
        Steps(2);
        return barrel;
    }

    static void Tap(float x, float y)
    {
        var position = Battle.Hud.BattleCamera.ToScreen(new Vector2(x, y));
        Input.Press(position);
        Steps(1);
        Input.Release(position);
        Seconds(0.3f);
    }

    [Fact]
    public void The_van_and_a_barrel_can_be_clicked_even_if_they_were_made_before_the_camera()
    {
        var barrel = BeginInScene(CreatureType.h_naked);
        var doors = ApplySpriteOffsetY.Get(Battle.BattleMode.Mission!.ExtraCarInfo.Position) + new Vector3(0, 40, 0);
        Tap(doors.X, doors.Y);
        // its front, beside the doors
        Tap(doors.X + 60, doors.Y);
        Assert.False(Van.IsClosed);
        Tap(-100, 12);
        Assert.True(barrel.IsDead);
    }

    [Fact]
    public void A_tap_on_water_behind_a_barrel_collects_the_water_and_does_not_blow_up_the_barrel()
    {
        var barrel = BeginInScene(CreatureType.h_naked);
        var water = FxLoot.Create(new Vector3(-100, 0, 10), BattleLoot.InBattleItemType.Water, 5);
        Steps(1);
        Tap(-100, 12);
        Assert.True(water.IsCollected);
        Assert.False(barrel.IsDead);
    }

    /// <summary>Begins like <see cref="BeginInScene"/>, and picks up a card that the player can pay for.</summary>
    static RedBarrelBehaviour BeginWithMedkitInHand()
    {
        const CreatureType medkit = CreatureType.item_medkit;
        FreshStart.LoadPlayer();
        UnitsManager.Instance.SetUnitOwned(medkit);
        var barrel = BeginInScene(medkit);
        Battle.LeftTeam.WaterManager.Rage.Resource = 50;
        Battle.CooldownManager.ForceCooldownEnd(medkit);
        Battle.Hud.UnitsPanel.FindButton(medkit)!.Tap();
        return barrel;
    }

    [Fact]
    public void A_tap_that_places_an_item_beside_a_barrel_does_not_blow_up_the_barrel()
    {
        var barrel = BeginWithMedkitInHand();
        int rage = Battle.LeftTeam.WaterManager.Rage.Resource;
        Tap(-100, 12);
        Assert.True(Battle.LeftTeam.WaterManager.Rage.Resource < rage);
        Assert.False(barrel.IsDead);

        // the next tap is for the barrel again
        Tap(-100, 12);
        Assert.True(barrel.IsDead);
    }

    [Fact]
    public void A_tap_on_the_van_counts_if_the_item_in_hand_cannot_land_there()
    {
        BeginWithMedkitInHand();
        int rage = Battle.LeftTeam.WaterManager.Rage.Resource;
        // the roof is too far from the road
        var roof = ApplySpriteOffsetY.Get(Battle.BattleMode.Mission!.ExtraCarInfo.Position) + new Vector3(0, 60, 0);
        Tap(roof.X, roof.Y);
        Assert.Equal(rage, Battle.LeftTeam.WaterManager.Rage.Resource);
        Tap(roof.X, roof.Y);
        Assert.False(Van.IsClosed);
    }

    [Theory]
    [InlineData(true, true, true)]
    [InlineData(true, false, false)]
    [InlineData(false, true, false)]
    public void The_van_gives_its_reward_if_it_was_opened_before_a_win_and_stands_open_from_then_on(
        bool isOpenedInTime, bool isWon, bool pays)
    {
        FreshStart.LoadPlayer();
        BeginVanMission();

        var missions = MissionsStorage.Instance;
        ILoader? profileAtWin = null;
        missions.MissionWon += (_, _, _, _) => profileAtWin = FreshStart.CaptureProfile();

        int itemsBefore = ItemStorage.Instance.AvailableItemsCount;
        if (isOpenedInTime)
        {
            TapVan();
            TapVan();
        }

        Seconds(5);
        DestroyBase(isWon ? Battle.ZombieBase : Battle.HumanBase);

        // too late, unless it is open already
        TapVan();
        TapVan();
        Assert.Equal(itemsBefore, ItemStorage.Instance.AvailableItemsCount);

        if (profileAtWin != null)
            FreshStart.LoadPlayer(profileAtWin);

        Assert.Equal(pays, missions.NeedGiveExtraCarReward);
        if (!isWon)
            return;

        // reopens the player's tiles, as the map does
        TilesStorage.Instance.CellCollection.ReplayTappedTiles();
        missions.GiveAllRewardsForCompletedMission(missions.TakeMissionToReward()!);
        BeginVanMission();
        Assert.Equal(!pays, Van.IsClosed);
    }
}
