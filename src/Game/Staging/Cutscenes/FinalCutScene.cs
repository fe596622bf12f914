using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>The end of the campaign: when the last boss has sunk, the driver gets out of the bus and has the last word.</summary>
public static class FinalCutScene
{
    const float SecondsBeforeDriver = 2;

    /// <summary>In fixed steps; the victory screen waits for it.</summary>
    public static IEnumerator<float> CoStartScene(GameController battle)
    {
        battle.Stripes?.Show(animate: true);
        yield return Timing.WaitForSeconds(SecondsBeforeDriver);
        var driver = ((BattleBus)battle.BattleBus!).DriverMoveFromBus;
        bool isDone = false;
        driver.Object.Active = true;
        driver.InitDistToMove(isSmall: false);
        driver.ChangeState(DriverMoveFromBus.DriverState.FinalCutScene);
        driver.DriverActionsCompleted += () => isDone = true;
        driver.SummonDriver();
        while (!isDone)
            yield return Timing.WaitForFrame;
        battle.Stripes?.Hide(animate: true);
    }
}
