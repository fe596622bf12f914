namespace Skelmoor.Tests;

/// <summary>Tips, the hints after a battle, and the badges for news.</summary>
public sealed class AdviceTests : EngineTest
{
    public AdviceTests()
    {
        FreshStart.LoadContent();
        FreshStart.LoadPlayer();
    }

    static string NextHints() => string.Join(' ', Enumerable.Range(0, 3)
        .Select(static _ => TipsManager.Instance.GetNextLinkHint(LinkHint.HintCategory.defeat)?.HintDataType));

    [Fact]
    public void Only_hints_that_can_be_followed_take_turns_and_a_setting_turns_all_advice_off()
    {
        Assert.Equal("  ", NextHints());
        QuestReward.Parse("Coins 500;item_bread 3;item_brush 3;item_radio 3;item_tablets 3")
            .Give(animate: false, markAsGiven: true, DropManager.RandomSeed.Common);
        Assert.Equal("upgradeUnits upgradeUnits upgradeUnits", NextHints());
        FeaturesLocker.Instance.ClaimFeature("Feature.Buffs");
        FeaturesLocker.Instance.ClaimFeature("Feature.TimeBoxes");
        Assert.Equal("upgradeUnits upgradeUnits upgradeUnits", NextHints());
        var date = ConfigAndDateLoader.TrustedDate;
        TimeBoxes.Instance.TimeBoxesMenuShowed();
        TimeBoxes.Instance.Now = () => date.AddDays(2);
        // no flask lies in the first box, nor in the quick ones
        Assert.NotNull(TimeBoxes.Instance.Claim(TimeBoxes.Instance.BoxInfos[0], animate: false));
        TimeBoxes.Instance.Now = () => date.AddDays(2.5);
        Assert.Equal("upgradeUnits upgradeUnits upgradeUnits", NextHints());
        TimeBoxes.Instance.Now = () => date.AddDays(4);
        Assert.Equal("buffs upgradeUnits buffs", NextHints());
        Assert.True(LocalizationManager.Instance.Contains(TipsManager.Instance.GetTipId("entry")!));
        Assert.Null(TipsManager.Instance.GetTipId("elsewhere"));

        // nobody rises above the bus
        RankStorage.Instance.AddXP(RankStorage.Instance.RequiredXP);
        Assert.Equal("upgradeBus upgradeBus upgradeBus", NextHints());

        Settings.Instance.LocalSave.IsTipsEnabled = false;
        Assert.Equal(("  ", null), (NextHints(), TipsManager.Instance.GetTipId("entry")));
    }

    [Fact]
    public void Tips_are_only_about_enemies_that_the_player_has_met_and_the_mission_has()
    {
        const int brassDivers = 402, nobodyInBrass = 101;
        static string[] Draw(int road) => [.. Enumerable.Range(0, 400)
            .Select(_ => TipsManager.Instance.GetTipId("entry", MissionsStorage.Instance.GetMission(road))!).Distinct()];
        Assert.DoesNotContain("tip.5", Draw(brassDivers));
        MissionsStorage.Instance.AddMissionLossOrExit(brassDivers);
        Assert.Contains("tip.5", Draw(brassDivers));
        Assert.DoesNotContain("tip.5", Draw(nobodyInBrass));
    }

    /// <summary>
    /// Guns for Brass Divers, a barrel for Hermits, a whole bus where the Millwright stamps, and a broken barricade where there is none.
    /// </summary>
    [Theory]
    [InlineData(402, "tip.15")]
    [InlineData(811, "tip.6")]
    [InlineData(210, "tip.2")]
    [InlineData(505, "tip.10")]
    [InlineData(808, "tip.10")]
    public void No_tip_suggests_what_is_useless_in_that_mission(int road, string tip)
    {
        MissionsStorage.Instance.AddMissionLossOrExit(102);
        string[] DrawAt(int id) => [.. Enumerable.Range(0, 400)
            .Select(_ => TipsManager.Instance.GetTipId("entry", MissionsStorage.Instance.GetMission(id))!).Distinct()];
        Assert.Contains(tip, DrawAt(107));
        Assert.DoesNotContain(tip, DrawAt(road));
    }

    [Fact]
    public void The_tip_for_the_last_boss_asks_for_fireproof_people_until_the_player_owns_them()
    {
        var road = MissionsStorage.Instance.Missions[808];
        Assert.Equal("tip.19", TipsManager.Instance.GetTipId(TipsManager.ContextOf(road), road));
        UnitsManager.Instance.SetUnitOwned(CreatureType.h_firefighter);
        UnitsManager.Instance.SetUnitOwned(CreatureType.h_welder);
        Assert.Null(TipsManager.Instance.GetTipId(TipsManager.ContextOf(road), road));
    }

    [Fact]
    public void The_tip_that_a_van_can_be_opened_shows_until_the_player_has_opened_one()
    {
        const int van = 104, nextVan = 107;
        var road = MissionsStorage.Instance.Missions[nextVan];
        Assert.Equal("tip.12", TipsManager.Instance.GetTipId(TipsManager.EntryContextOf(road), road));
        MissionsStorage.Instance[van].SetOpenedCar("Van");
        Assert.Null(TipsManager.Instance.GetTipId(TipsManager.EntryContextOf(road), road));
    }

    [Fact]
    public void The_badge_for_something_new_survives_a_restart_and_disappears_after_one_visit()
    {
        NewIndicatorsManager.Instance.Activate(NewIndicatorsManager.KeyTickets);
        FreshStart.LoadPlayer(FreshStart.SavePlayer());
        var section = new SceneObject("section");
        var badge = new SceneObject("badge", section);
        section.Add<NewIndicator>().Init(NewIndicator.Mode.ResetOnEnableAndDisplayUntilDisabled, NewIndicatorsManager.KeyTickets, badge);
        Assert.True(badge.Active);
        section.Active = false;
        section.Active = true;
        Assert.False(badge.Active);
    }
}
