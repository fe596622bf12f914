namespace Skelmoor.Tests;

/// <summary>A battle that makes all its visible effects, though there is no window.</summary>
public abstract class WatchedBattleTest : BattleTest
{
    protected static BattleEffects Effects => Battle.BattleEffects;

    protected WatchedBattleTest()
    {
        _ = new FontsController();
        BattleEffects.IsShown = true;
    }

    public override void Dispose()
    {
        BattleEffects.IsShown = false;
        base.Dispose();
        GC.SuppressFinalize(this);
    }
}
