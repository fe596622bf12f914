namespace Skelmoor.Tests;

/// <summary>A battle that somebody looks at, though there is no window.</summary>
public abstract class WatchedBattleTest : BattleTest, IDisposable
{
    protected static BattleEffects Effects => Battle.BattleEffects;

    protected WatchedBattleTest()
    {
        _ = new FontsController();
        BattleEffects.IsShown = true;
    }

    void IDisposable.Dispose()
    {
        BattleEffects.IsShown = false;
        Dispose();
    }
}
