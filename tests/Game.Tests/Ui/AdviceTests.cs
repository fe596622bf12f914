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
    public void Hints_take_turns_among_what_is_open_and_the_setting_silences_all_advice()
    {
        Assert.Equal("upgradeUnits upgradeUnits upgradeUnits", NextHints());
        FeaturesLocker.Instance.ClaimFeature("Feature.Buffs");
        FeaturesLocker.Instance.ClaimFeature("Feature.TimeBoxes");
        Assert.Equal("buffs upgradeUnits buffs", NextHints());
        Assert.True(LocalizationManager.Instance.Contains(TipsManager.Instance.GetTipId("entry")!));
        Assert.Null(TipsManager.Instance.GetTipId("elsewhere"));

        Settings.Instance.LocalSave.IsTipsEnabled = false;
        Assert.Equal(("  ", null), (NextHints(), TipsManager.Instance.GetTipId("entry")));
    }

    [Fact]
    public void News_outlives_a_restart_and_is_used_up_by_one_visit()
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
