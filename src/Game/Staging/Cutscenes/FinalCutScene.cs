using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// The end of the campaign: the last boss sinks with his island, and people run back to dry road and cheer. The driver gets out of the bus
/// and has the last word. Then all get on.
/// </summary>
public static class FinalCutScene
{
    const float SecondsBeforeDriver = 2;

    /// <summary>The most seconds for the driver's walk and her five lines, which take half of it.</summary>
    const double LongestWords = 60;

    /// <summary>Left of this there is no water. People gather there in loose lines.</summary>
    const float DryUntilX = 70;

    /// <summary>Room to jump. Each line stands in the gaps of the one before.</summary>
    const float Apart = 32;
    const int InLine = 7;

    /// <summary>Depths of the road that neighbours take in turn.</summary>
    static readonly float[] depths = [16, 56, 36];

    const float RunSpeed = 190;

    /// <summary>Seconds after which the scene ends, even if people are still on the road.</summary>
    const float LongestBoarding = 12;

    /// <summary>Plays the scene in fixed steps; the victory screen waits for it.</summary>
    /// <param name="getOn">brings people back to the bus, and says when all are there</param>
    public static IEnumerator<float> CoStartScene(GameController battle, Func<GameController, Action, IEnumerator<float>> getOn)
    {
        bool isDone = false, isSkipped = false;
        var driver = ((BattleBus)battle.BattleBus).DriverMoveFromBus;
        Gather(battle.LeftTeam.TeamUnits.OfType<CommonHumanBehaviour>().Where(static it => it is { IsDead: false, IsHired: true }));
        battle.Stripes?.Show(animate: true);
        var skip = battle.Stripes is { } stripes ? CutsceneSkipController.AddTo(stripes.Object) : null;
        skip?.SkipButtonClicked += () =>
        {
            isDone = true;
            isSkipped = true;
            driver.Fallback();
        };
        for (double start = Clock.Fixed; !isDone && Clock.Fixed < start + SecondsBeforeDriver;)
            yield return Timing.WaitForFrame;
        if (!isDone)
            LetDriverSpeak(battle, driver, () => isDone = true);
        yield return Timing.WaitFor(Patience.CoAwait("the last words", () => isDone, LongestWords));
        driver.Fallback();
        if (isSkipped)
            battle.BattleEffects.RaiseWaterReturned();
        bool isEverybodyAboard = false;
        if (!isSkipped)
            battle.RunRoutineOnSceneObject(getOn(battle, () => isEverybodyAboard = true), Segment.FixedStep);
        yield return Timing.WaitFor(
            Patience.CoAwait("people", () => isSkipped || isEverybodyAboard && !driver.Object.Active, LongestBoarding));
        skip?.Object.Destroy();
        battle.Stripes?.Hide(animate: true);
    }

    static void LetDriverSpeak(GameController battle, DriverMoveFromBus driver, Action onDone)
    {
        driver.Object.Active = true;
        driver.InitDistToMove(isSmall: false);
        driver.ChangeState(DriverMoveFromBus.DriverState.FinalCutScene);
        driver.DriverActionsCompleted += onDone;
        driver.Spoke += line =>
        {
            if (line == "balloon.cutScene_finalWater")
                battle.BattleEffects.RaiseWaterReturned();
        };
        driver.SummonDriver();
    }

    static void Gather(IEnumerable<CommonHumanBehaviour> people)
    {
        foreach (var (index, person) in people.OrderByDescending(static it => it.XZ.X).Index())
        {
            var place = new Vector2(DryUntilX - (index % InLine + index / InLine * 0.5f) * Apart, depths[index % depths.Length]);
            person.HighPriorityCustomMainLoopAction = CoCheerAt(person, place);
        }
    }

    static IEnumerator<float> CoCheerAt(CommonHumanBehaviour person, Vector2 place)
    {
        person.ClearTarget();
        while (person.XZ != place)
        {
            person.RunTowards(place, RunSpeed);
            yield return Timing.WaitForFrame;
        }
        while (true)
        {
            person.CheerOn();
            yield return Timing.WaitForFrame;
        }
    }
}
