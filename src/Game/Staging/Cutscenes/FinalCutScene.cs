using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// The end of the campaign: the last boss sinks with his island, and people run back to the dry road and cheer. The driver gets out of the
/// bus and speaks. Then everyone gets on.
/// </summary>
public static class FinalCutScene
{
    const float DriverDelaySeconds = 2;

    /// <summary>The maximum time for the driver's walk and her five lines, which normally take half of it.</summary>
    const double MaxSpeechSeconds = 60;

    /// <summary>There is no water to the left of this. People gather there in loose lines.</summary>
    const float WaterStartX = 70;

    /// <summary>The distance in a line, with room to jump. Each line fills the gaps of the previous one.</summary>
    const float Spacing = 32;
    const int PeoplePerLine = 7;

    /// <summary>The alternating depths of neighbours.</summary>
    static readonly float[] depths = [16, 56, 36];

    const float RunSpeed = 190;

    /// <summary>The scene ends after this many seconds, even if people are still on the road.</summary>
    const float MaxBoardingSeconds = 12;

    /// <summary>Plays the scene in fixed steps, before the victory screen.</summary>
    /// <param name="board">returns people to the bus, with a callback when all have arrived</param>
    public static IEnumerator<float> CoStartScene(GameController battle, Func<GameController, Action, IEnumerator<float>> board)
    {
        bool isSpeechOver = false, isSkipped = false;
        var driver = ((BattleBus)battle.BattleBus).DriverMoveFromBus;
        Gather(battle.LeftTeam.TeamUnits.OfType<CommonHumanBehaviour>().Where(it => it is { IsDead: false, IsDeployed: true }));
        battle.Stripes?.Show(animate: true);

        var skipController = battle.Stripes is { } stripes ? CutsceneSkipController.AddTo(stripes.Object) : null;
        // Players may still be clicking, as in the fight or to make the boss sink faster.
        skipController?.IgnoreEarlyClicks();
        skipController?.SkipButtonClicked += () =>
        {
            isSpeechOver = true;
            isSkipped = true;
            driver.Fallback();
        };

        double driverStartTime = Clock.Fixed + DriverDelaySeconds;
        while (!isSpeechOver && !Clock.HasReached(driverStartTime))
            yield return Timing.WaitForFrame;

        if (!isSpeechOver)
            StartDriverSpeech(battle, driver, () => isSpeechOver = true);

        yield return Timing.WaitFor(TimedWait.CoAwait("the driver's speech", () => isSpeechOver, MaxSpeechSeconds));
        driver.Fallback();

        // Without a skip, the water has already returned during the driver's speech.
        if (isSkipped)
            battle.BattleEffects.RaiseCampaignEnded();

        bool isEverybodyAboard = false;
        if (!isSkipped)
            battle.RunRoutineOnSceneObject(board(battle, () => isEverybodyAboard = true), Segment.FixedStep);

        yield return Timing.WaitFor(TimedWait.CoAwait("people", () => isSkipped || IsRoadEmpty(), MaxBoardingSeconds));
        skipController?.Object.Destroy();
        battle.Stripes?.Hide(animate: true);

        bool IsRoadEmpty() => isEverybodyAboard && !driver.Object.Active;
    }

    static void StartDriverSpeech(GameController battle, DriverMoveFromBus driver, Action onDone)
    {
        driver.Object.Active = true;
        driver.InitDistToMove(isSmall: false);
        driver.ChangeState(DriverMoveFromBus.DriverState.FinalCutScene);
        driver.DriverActionsCompleted += onDone;

        driver.LineStarted += line =>
        {
            if (line == "balloon.cutScene_finalWater")
                battle.BattleEffects.RaiseCampaignEnded();
        };

        driver.SummonDriver();
    }

    static void Gather(IEnumerable<CommonHumanBehaviour> people)
    {
        foreach (var (index, person) in people.OrderByDescending(it => it.XZ.X).Index())
        {
            int line = index / PeoplePerLine;
            float placeInLine = index % PeoplePerLine + line * 0.5f;
            var position = new Vector2(WaterStartX - placeInLine * Spacing, depths[index % depths.Length]);
            person.HighPriorityCustomMainLoopAction = CoCheerAt(person, position);
        }
    }

    static IEnumerator<float> CoCheerAt(CommonHumanBehaviour person, Vector2 position)
    {
        person.ClearTarget();

        while (person.XZ != position)
        {
            person.RunTowards(position, RunSpeed);
            yield return Timing.WaitForFrame;
        }

        while (true)
        {
            person.UpdateCheering();
            yield return Timing.WaitForFrame;
        }
    }
}
