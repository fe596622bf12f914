namespace Skelmoor.Tests;

/// <summary>Tips before a battle, hints after a defeat, and the badges for new things.</summary>
public sealed class AdviceTests : EngineTest
{
    public AdviceTests()
    {
        FreshStart.LoadContent();
        FreshStart.LoadPlayer();
    }

    static string NextHints() => string.Join(' ', Enumerable.Range(0, 3)
        .Select(_ => TipsManager.Instance.GetNextLinkHint(LinkHint.HintCategory.defeat)?.HintDataType));

    /// <summary>Returns all tips that may be shown before this mission.</summary>
    static string[] GetPossibleTips(int mission) => [.. Enumerable.Range(0, 400)
        .Select(_ => TipsManager.Instance.GetTipId("entry", MissionsStorage.Instance.GetMission(mission))!).Distinct()];

    [Fact]
    public void Only_hints_that_can_be_followed_take_turns_and_a_setting_turns_all_advice_off()
    {
        Assert.Equal("  ", NextHints());

        // enough for a level
        QuestReward.Parse("Coins 500;item_bread 3;item_brush 3;item_radio 3;item_tablets 3")
            .Give(animate: false, markAsGiven: true, DropManager.RandomSeed.Common);
        Assert.Equal("upgradeUnits upgradeUnits upgradeUnits", NextHints());

        // buffs come from time boxes, but none has one yet
        FeaturesLocker.Instance.ClaimFeature("Feature.Buffs");
        FeaturesLocker.Instance.ClaimFeature("Feature.TimeBoxes");
        Assert.Equal("upgradeUnits upgradeUnits upgradeUnits", NextHints());

        var date = ConfigAndDateLoader.BestKnownDate;
        TimeBoxes.Instance.TimeBoxesMenuShowed();
        TimeBoxes.Instance.Now = () => date.AddDays(2);

        // Neither the first time box nor the quick ones contain a buff.
        Assert.NotNull(TimeBoxes.Instance.Claim(TimeBoxes.Instance.BoxInfos[0], animate: false));
        TimeBoxes.Instance.Now = () => date.AddDays(2.5);
        Assert.Equal("upgradeUnits upgradeUnits upgradeUnits", NextHints());
        TimeBoxes.Instance.Now = () => date.AddDays(4);
        Assert.Equal("buffs upgradeUnits buffs", NextHints());
        Assert.True(LocalizationManager.Instance.Contains(TipsManager.Instance.GetTipId("entry")!));
        Assert.Null(TipsManager.Instance.GetTipId("elsewhere"));

        // Rank 2 unlocks h_cop. One person alone needs him more than anything else.
        RankStorage.Instance.AddXP(RankStorage.Instance.RequiredXP);
        Assert.Equal("recruit recruit recruit", NextHints());
        UnitsManager.Instance.SetUnitOwned(CreatureType.h_cop);
        Assert.Equal("upgradeUnits buffs upgradeUnits", NextHints());

        // rank 3 unlocks an item
        RankStorage.Instance.AddXP(RankStorage.Instance.RequiredXP);
        Assert.Equal("buffs buyItem upgradeUnits", NextHints());

        // The bus comes first once somebody has reached its level.
        UnitUpgradeManager.Instance.DebugUpgrade(CreatureType.h_naked, targetLevel: BusManager.Instance.Level, itemsBonus: 1);
        Assert.Equal("upgradeBus upgradeBus upgradeBus", NextHints());

        Settings.Instance.LocalSave.IsTipsEnabled = false;
        Assert.Equal("  ", NextHints());
        Assert.Null(TipsManager.Instance.GetTipId("entry"));
    }

    [Fact]
    public void Tips_are_only_about_enemies_that_the_player_has_met_and_the_mission_has()
    {
        const int withBulletproof = 402, withoutBulletproof = 101;
        const string aboutBulletproof = "tip.5";
        Assert.DoesNotContain(aboutBulletproof, GetPossibleTips(withBulletproof));
        MissionsStorage.Instance.AddMissionLossOrExit(withBulletproof);
        Assert.Contains(aboutBulletproof, GetPossibleTips(withBulletproof));
        Assert.DoesNotContain(aboutBulletproof, GetPossibleTips(withoutBulletproof));
    }

    /// <summary>
    /// Guns hardly hurt z_bulletproof, and barrels z_monk; the first boss always damages the bus; the last two missions have no barricade.
    /// </summary>
    [Theory]
    [InlineData(402, "tip.15")]
    [InlineData(811, "tip.6")]
    [InlineData(210, "tip.2")]
    [InlineData(505, "tip.10")]
    [InlineData(808, "tip.10")]
    public void No_tip_suggests_what_is_useless_in_that_mission(int mission, string tip)
    {
        // introduces what the tips are about
        MissionsStorage.Instance.AddMissionLossOrExit(102);
        MissionsStorage.Instance.AddMissionLossOrExit(103);
        Assert.Contains(tip, GetPossibleTips(107));
        Assert.DoesNotContain(tip, GetPossibleTips(mission));
    }

    /// <summary>Two of h_judi's set keep the dead from rising.</summary>
    [Fact]
    public void The_tip_that_the_dead_rise_disappears_with_a_deck_whose_dead_stay_down()
    {
        MissionsStorage.Instance.AddMissionLossOrExit(103);
        UnitsManager.Instance.SetUnitOwned(CreatureType.h_judi);
        Assert.Contains("tip.3", GetPossibleTips(103));
        UnitsManager.Instance.SetUnitOwned(CreatureType.h_charlotte);
        Assert.DoesNotContain("tip.3", GetPossibleTips(103));
    }

    [Fact]
    public void The_tip_to_level_the_bus_only_appears_while_the_next_level_exists_and_the_rank_allows_it()
    {
        MissionsStorage.Instance.AddMissionLossOrExit(102);
        BusManager.Instance.Level = RankStorage.Instance.PlayerLevel;
        Assert.DoesNotContain("tip.7", GetPossibleTips(107));
        RankStorage.Instance.AddXP(RankStorage.Instance.MaxXP);
        Assert.Contains("tip.7", GetPossibleTips(107));
        BusManager.Instance.Level = BusManager.MaxLevel;
        Assert.DoesNotContain("tip.7", GetPossibleTips(107));
    }

    [Fact]
    public void The_tip_to_craft_items_waits_until_the_seller_is_there()
    {
        MissionsStorage.Instance.AddMissionLossOrExit(109);
        Assert.DoesNotContain("tip.8", GetPossibleTips(109));
        FeaturesLocker.Instance.ClaimFeature(SellerManager.FeatureKey);
        Assert.Contains("tip.8", GetPossibleTips(109));
    }

    [Fact]
    public void The_tip_about_a_second_farmer_needs_the_first_in_the_deck_and_enemies_that_bullets_hurt()
    {
        const int withBulletproof = 402;
        MissionsStorage.Instance.AddMissionLossOrExit(103);
        Assert.DoesNotContain("tip.14", GetPossibleTips(107));
        UnitsManager.Instance.SetUnitOwned(CreatureType.h_farmer);
        Assert.Contains("tip.14", GetPossibleTips(107));
        Assert.DoesNotContain("tip.14", GetPossibleTips(withBulletproof));
    }

    [Fact]
    public void The_tip_for_the_last_boss_asks_for_fireproof_people_until_the_player_owns_them()
    {
        var mission = MissionsStorage.Instance.Missions[808];
        Assert.Equal("tip.19", TipsManager.Instance.GetTipId(TipsManager.GetContext(mission), mission));
        UnitsManager.Instance.SetUnitOwned(CreatureType.h_firefighter);
        UnitsManager.Instance.SetUnitOwned(CreatureType.h_welder);
        Assert.Null(TipsManager.Instance.GetTipId(TipsManager.GetContext(mission), mission));
    }

    [Fact]
    public void The_tip_that_a_van_can_be_opened_shows_until_the_player_has_opened_one()
    {
        const int vanMission = 104, nextVanMission = 107;
        var mission = MissionsStorage.Instance.Missions[nextVanMission];
        Assert.Equal("tip.12", TipsManager.Instance.GetTipId(TipsManager.GetEntryContext(mission), mission));
        MissionsStorage.Instance[vanMission].SetExtraCarOpen("Van");
        Assert.Null(TipsManager.Instance.GetTipId(TipsManager.GetEntryContext(mission), mission));
    }

    [Fact]
    public void The_badge_for_something_new_survives_a_restart_and_disappears_after_one_visit()
    {
        NewIndicatorsManager.Instance.Activate(NewIndicatorsManager.KeyTickets);
        FreshStart.LoadPlayer(FreshStart.CaptureProfile());

        var section = new SceneObject("section");
        var badge = new SceneObject("badge", section);
        section.Add<NewIndicator>().Init(NewIndicator.Mode.DisplayUntilDisabled, NewIndicatorsManager.KeyTickets, badge);
        Assert.True(badge.Active);

        // the next visit
        section.Active = false;
        section.Active = true;
        Assert.False(badge.Active);
    }
}
