using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// The end of the campaign: when the last boss has sunk, people stand at the roadside and cheer, and the driver gets out of the bus and has
/// the last word. Then all get on.
/// </summary>
public static class FinalCutScene
{
    const float SecondsBeforeDriver = 2;

    /// <summary>The driver's walk and her five lines take half of it.</summary>
    const double LongestWords = 60;

    /// <summary>Plays the scene in fixed steps; the victory screen waits for it.</summary>
    /// <param name="getOn">brings people back to the bus, and says when all are there</param>
    public static IEnumerator<float> CoStartScene(GameController battle, Func<GameController, Action, IEnumerator<float>> getOn)
    {
        bool isDone = false, isSkipped = false;
        var driver = ((BattleBus)battle.BattleBus!).DriverMoveFromBus;
        foreach (var unit in battle.LeftTeam.TeamUnits.ToArray())
            (unit as CommonHumanBehaviour)?.MoveAwayFromBusWay();
        battle.Stripes?.Show(animate: true);
        var skip = battle.Stripes is { } stripes ? CutsceneSkipController.AddTo(stripes.Object) : null;
        skip?.SkipButtonClicked += () =>
        {
            isDone = isSkipped = true;
            driver.Fallback();
        };
        for (double start = Clock.Fixed; !isDone && Clock.Fixed < start + SecondsBeforeDriver;)
            yield return Timing.WaitForFrame;
        if (!isDone)
        {
            driver.Object.Active = true;
            driver.InitDistToMove(isSmall: false);
            driver.ChangeState(DriverMoveFromBus.DriverState.FinalCutScene);
            driver.DriverActionsCompleted += () => isDone = true;
            driver.SummonDriver();
        }
        yield return Timing.WaitFor(Patience.CoAwait("the last words", () => isDone, LongestWords));
        bool isEverybodyAboard = false;
        if (!isSkipped)
            battle.RunRoutineOnSceneObject(getOn(battle, () => isEverybodyAboard = true), Segment.FixedStep);
        yield return Timing.WaitFor(Patience.CoAwait("people", () => isSkipped || isEverybodyAboard));
        driver.Fallback();
        skip?.Object.Destroy();
        battle.Stripes?.Hide(animate: true);
    }
}
