namespace Skelmoor.Tests;

/// <summary>A battle that creates all visible effects, although there is no window.</summary>
public abstract class WatchedBattleTest : BattleTest
{
    protected static BattleEffects Effects => Battle.BattleEffects;

    protected WatchedBattleTest()
    {
        FontsController.Create();
        BattleEffects.IsShown = true;
    }
}
