using static Skelmoor.InitConditionsManager.Condition;

namespace Skelmoor.Tests;

public sealed class InitConditionsManagerTests : EngineTest
{
    [Fact]
    public void An_action_runs_once_when_all_its_conditions_are_fulfilled()
    {
        var done = new List<string>();
        var manager = new InitConditionsManager();
        manager.RegisterCallback(() => done.Add("both"), ConfigLoaded, PrivacyAccepted);

        manager.RegisterCallback(() =>
        {
            done.Add("config");
            manager.RegisterCallback(() => done.Add("late"), ConfigLoaded);
        }, ConfigLoaded);

        Assert.Empty(done);

        manager.SetConditionFulfilled(ConfigLoaded);
        manager.SetConditionFulfilled(ConfigLoaded);
        Assert.Equal(["config", "late"], done);
        manager.SetConditionFulfilled(PrivacyAccepted);
        Assert.Equal(["config", "late", "both"], done);
    }
}
