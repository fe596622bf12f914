using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// The driver on the road: she gets out of the bus, spits out a plum stone, may say a line, and walks back on request or when the
/// barricade falls. Her object is inactive while she is on board.
/// </summary>
public sealed class DriverMoveFromBus : Component
{
    /// <summary>Determines what the driver says when she gets off.</summary>
    public enum DriverState : byte { Tutorial1, Tutorial2, Tutorial3, Tutorial4, FinalCutScene }

    const float IdleTime = 0.4f, AfterSpitTime = 0.2f, SpeechTime = 2.4f;
    const float SmallMoveDist = 37, NormalMoveDist = 75;
    const float DoorZ = 50, BalloonY = 60;

    /// <summary>Speeds of the walk from the bus and back to it, in units per second.</summary>
    const float DriverSpeed = 30, DriverFallbackSpeed = 55;

    /// <summary>Minimum seconds for each of the driver's last lines, which are longer than the others.</summary>
    const float MinFinalSpeechTime = 4.5f;

    static readonly int hashSpit = ClipData.Hash("h_busdriver_spit");

    static readonly Dictionary<DriverState, string[]> lines = new()
    {
        [DriverState.Tutorial1] = ["balloon.tutorial_1.1", "balloon.tutorial_1.3"],
        [DriverState.Tutorial2] = ["balloon.tutorial_2.1", "balloon.tutorial_2.2"],
        [DriverState.Tutorial3] = ["balloon.tutorial_3.1"],
        [DriverState.Tutorial4] = [],
        [DriverState.FinalCutScene] =
        [
            "balloon.cutScene_final", "balloon.cutScene_finalWater", "balloon.cutScene_finalRoad", "balloon.cutScene_finalPeople",
            "balloon.cutScene_final2",
        ],
    };

    /// <summary>The driver's lines at the start of missions.</summary>
    public static IEnumerable<TimedText> TimedTexts => MissionsStorage.Instance.Missions.Values
        .Select(mission => mission.Driver).OfType<DriverState>().SelectMany(state => lines[state])
        .Select(line => new TimedText(line, SpeechTime - TLBalloon.FadeTimeSec));

    SceneObject sprites = null!;
    Animator animator = null!;
    FigureRenderer picture = null!;
    CommonBaseBehaviour? enemyBase;
    TLBalloon? balloon;
    float distToMove = NormalMoveDist;
    DriverState state;

    /// <summary>Whether the driver has been sent back, which interrupts whatever she is doing.</summary>
    bool needReturnToBus;

    bool isSpitStarted;
    bool hasDoorOpened;

    /// <summary>Raised when the driver is outside and has said all her lines.</summary>
    public event Action DriverActionsCompleted = delegate { };

    /// <summary>Raised when the driver starts a line, with the key of its text.</summary>
    public event Action<string> LineStarted = delegate { };

    public required BattleBus Bus { get; init; }

    protected override void OnCreate()
    {
        // While the driver is on the road, this keeps the roof hatch shut: she is also the gunner there, Bus.Bill.
        Object.Add<BillReference>();
        sprites = new SceneObject("sprites", Object, active: false);
        sprites.Add<ApplySpriteOffsetY>();

        var figure = new SceneObject("figure", sprites);
        animator = figure.Add(new Animator { Figure = Figures.Get("driver"), UpdateMode = UpdateMode.FixedStep });
        picture = figure.Add<FigureRenderer>();

        enemyBase = GameController.Instance.RightTeam.Base;
        enemyBase?.BaseDestroyed += Fallback;
        Bus.CarSlowsFinished += SummonDriver;
        Bus.Door.Event += () => hasDoorOpened = true;
    }

    /// <summary>Sets how far the driver walks from the door before she stops.</summary>
    public void InitDistToMove(bool isSmall) => distToMove = isSmall ? SmallMoveDist : NormalMoveDist;

    /// <summary>Sets what the driver will say when she next gets off.</summary>
    public void ChangeState(DriverState newState) => state = newState;

    /// <summary>Sends the driver back to the bus.</summary>
    public void Fallback() => needReturnToBus = true;

    /// <summary>
    /// Makes the driver get out of the bus, which has just stopped. Does nothing if her object is inactive: only some missions activate it.
    /// </summary>
    public void SummonDriver()
    {
        if (!IsActiveInScene)
            return;

        needReturnToBus = false;
        isSpitStarted = false;
        Object.WorldPosition = new Vector3(Bus.DoorX, 0, DoorZ);
        Run(CoActions());
    }

    /// <summary>Moves the driver to this position and makes her walk back to the bus.</summary>
    public void ImmediateFallback(Vector3 startPosition)
    {
        Object.Active = true;
        needReturnToBus = true;
        sprites.Active = true;
        Object.WorldPosition = startPosition with { Y = 0 };
        Run(CoReturn());
    }

    /// <summary>Makes the driver spit now and then while she waits.</summary>
    public void DoSpit()
    {
        if (isSpitStarted)
            return;

        isSpitStarted = true;
        Run(CoKeepSpitting());
    }

    /// <summary>Shows a line of the driver. The balloon stays until her next line, or until she has finished.</summary>
    public void SpawnBalloon(string balloonTextId)
    {
        if (!BattleEffects.IsShown)
            return;

        // People stop talking when the driver speaks, and let her finish.
        var effects = GameController.Instance.BattleEffects;
        effects.Balloons.HideAll();
        effects.LastBalloonSpawnTime = Clock.Fixed;

        balloon ??= TLBalloon.AddTo(sprites, new Vector2(0, BalloonY));
        balloon.Show(instantly: false);
        balloon.SetText(balloonTextId);
    }

    void Run(IEnumerator<float> routine) => this.RunRoutineOnSceneObject(routine, Segment.FixedStep);

    IEnumerator<float> CoActions()
    {
        // The driver may still be in the roof hatch.
        while (Bus.Bill is { IsInside: false })
            yield return Timing.WaitForFrame;

        yield return Timing.WaitFor(CoOpenDoor());
        sprites.Active = true;
        yield return Timing.WaitFor(CoIdle(IdleTime));
        Walk(DriverSpeed, direction: 1);

        for (float distance = 0; distance < distToMove && !needReturnToBus; distance += DriverSpeed * Clock.Step)
        {
            Object.Position += new Vector3(DriverSpeed * Clock.Step, 0, 0);
            yield return Timing.WaitForFrame;
        }

        yield return Timing.WaitFor(CoSpit());
        yield return Timing.WaitFor(CoIdle(AfterSpitTime));
        yield return Timing.WaitFor(CoSpeak());
        DriverActionsCompleted();

        while (!needReturnToBus)
            yield return Timing.WaitForFrame;

        yield return Timing.WaitFor(CoReturn());
    }

    IEnumerator<float> CoSpeak()
    {
        foreach (string line in lines[state])
        {
            if (needReturnToBus)
                break;

            SpawnBalloon(line);
            LineStarted(line);
            yield return Timing.WaitFor(CoIdle(GetSpeechSeconds(line)));
        }

        balloon?.Hide(instantly: false);
    }

    /// <summary>Returns how long a line takes. During a fight, that must be the same in every language.</summary>
    float GetSpeechSeconds(string line) => state == DriverState.FinalCutScene
        ? Math.Max(MinFinalSpeechTime, TLBalloon.FadeTimeSec + ReadingTime.GetSeconds(Texts.Get(line)))
        : SpeechTime;

    IEnumerator<float> CoKeepSpitting()
    {
        while (!needReturnToBus)
        {
            // How often she spits doesn't affect the fight, so this doesn't use its dice.
            yield return Timing.WaitFor(CoIdle(GameRandom.Shared.Next(4, 9)));
            yield return Timing.WaitFor(CoSpit());
            yield return Timing.WaitFor(CoIdle(3));
        }
    }

    IEnumerator<float> CoIdle(float seconds)
    {
        if (!needReturnToBus)
            animator.Play(ClipData.HashIdle);

        double end = Clock.Fixed + seconds;
        while (!Clock.HasReached(end) && !needReturnToBus)
            yield return Timing.WaitForFrame;
    }

    IEnumerator<float> CoSpit()
    {
        if (!needReturnToBus)
            animator.Play(hashSpit);

        while (!needReturnToBus && animator.NormalizedTime < 1)
            yield return Timing.WaitForFrame;
    }

    void Walk(float speed, int direction)
    {
        animator.Object.Scale = new Vector2(direction, 1);
        animator.SetFloat(ClipData.HashMovePPS, speed);
        animator.Play(ClipData.HashMove);
    }

    IEnumerator<float> CoReturn()
    {
        const float step = DriverFallbackSpeed * Clock.Step;
        Walk(DriverFallbackSpeed, direction: -1);

        while (Object.WorldDepth > DoorZ || Object.WorldPosition.X > Bus.DoorX)
        {
            // first across the road to the door's depth, then along it
            bool isTooFarBack = Object.WorldDepth > DoorZ;
            Object.Position -= isTooFarBack ? new Vector3(0, 0, step) : new Vector3(step, 0, 0);
            yield return Timing.WaitForFrame;
        }

        animator.Play(ClipData.HashIdle);
        yield return Timing.WaitFor(CoOpenDoor());
        yield return Timing.WaitFor(Doorway.CoStepIn(Object, picture, Bus.DoorX));

        // Undoes the clipping at the doorway by CoStepIn, for the next time she gets off.
        picture.Opening = Bounds.Infinite;
        Object.Active = false;
        sprites.Active = false;
    }

    /// <summary>Opens the door and waits until it is open. If it is already moving for others, waits for that first.</summary>
    IEnumerator<float> CoOpenDoor()
    {
        if (Bus.Spawner.IsDoorHeldOpen)
            yield break;

        // Set by the door's event.
        hasDoorOpened = false;
        while (!hasDoorOpened)
        {
            if (!Bus.Door.Playing || Bus.Door.Ended)
                Bus.Spawner.OpenDoorForDriver();

            yield return Timing.WaitForFrame;
        }
    }
}
