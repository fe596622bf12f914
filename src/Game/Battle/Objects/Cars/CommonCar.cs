using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// A car that takes part in a battle: it arrives, waits, drives on when the road is free, or backs out when it is beaten. Its body moves
/// relative to its wheels.
/// </summary>
public abstract class CommonCar : Component, IFixedStepHandler
{
    /// <summary>Slows is the arrival, Moving the drive down the road, and MoveBack the retreat after a defeat.</summary>
    public enum State { Moving = 1, Waiting, Slows, MoveBack }

    /// <summary>How the wheels turn. The values are the speeds of their animation.</summary>
    public enum WheelsState { RotateBackward = -1, Idle, RotateForward }

    /// <summary>
    /// How the body of the car (also "corpse" or "carcass") dips while the car brakes, in seconds from the start and in units.
    /// </summary>
    public readonly record struct CorpseOffsetOptions(
        float TimeStartSlow, float TimeEndSlow, float OffsetCarcassX, float OffsetCarcassY, float DurationCarcassUp);

    /// <summary>Added to the footprint for the area that units can't enter, because they need some room themselves.</summary>
    const float ClearanceWidth = 12, ClearanceDepth = 30;

    const float SecondsUntilGone = 5;
    const float SecondsBetweenShakes = 0.2f, ShakeDepth = 3;

    State state = State.Waiting;
    RoutineHandle? stateRoutine;
    Tween? moveTweener;
    Sequence? sequenceShakeCarcass;
    double timeShakeStart = double.MinValue;
    float carcassIdlePosY;

    /// <summary>Raised when the car has arrived and stopped.</summary>
    public event Action CarSlowsFinished = delegate { };

    /// <summary>What the car does. Set it to send the car somewhere.</summary>
    public State CarState
    {
        get => state;
        set
        {
            state = value;

            // The body may just be dipping after a hit.
            if (sequenceShakeCarcass != null)
            {
                sequenceShakeCarcass.Kill();
                CarcassLocalPositionY = 0;
            }

            UpdateWheelsAnimation();
            CarStateChanged();
        }
    }

    /// <summary>Duration of the drive out of the battle, in seconds.</summary>
    public float Speed { get; set; } = 3.6f;

    /// <summary>X at which the drive out of the battle ends.</summary>
    protected virtual float DriveEndX => 560;
    protected virtual Ease Easing => Ease.InOutCubic;

    /// <summary>The ground that the car occupies. It hits others only while the car is driving.</summary>
    public Footprint Footprint { get; private set; } = null!;

    public AudioSource CarAudioSource { get; private set; } = null!;

    /// <summary>The part of the car that contains the wheels.</summary>
    public virtual SceneObject WheelsTransform => Object;

    /// <summary>Where dust flies up, relative to <see cref="WheelsTransform"/>.</summary>
    protected virtual IReadOnlyList<Vector3> WheelsDustOffsets { get; } = [new(-145, -20, 0), new(0, -20, 0)];

    /// <summary>Mirrors the dust: -1 for a car that drives to the left.</summary>
    protected virtual int WheelsDustScaleX => 1;

    /// <summary>Moves the layers of the car's picture; null until the car is shown.</summary>
    public virtual CarLayersEffects? LayerEffects => null;

    /// <summary>The car as a base, with its health.</summary>
    public abstract CommonBaseBehaviour CarBehaviour { get; }

    /// <summary>The door; null if the picture has none that can open.</summary>
    public virtual FrameAnimation? Door => null;

    /// <summary>X at which people get off.</summary>
    public virtual float DoorX => Object.WorldPosition.X;

    /// <summary>Whether people get off the car.</summary>
    public virtual bool HasSpawner => true;

    /// <summary>How far the body is raised over its normal place on the wheels.</summary>
    protected virtual float CarcassLocalPositionY
    {
        get => LayerEffects?.GetCorpseOffset(isHorizontal: false) ?? 0;
        set => LayerEffects?.SetCorpseOffset(CarcassLocalPositionX, value);
    }

    /// <summary>How far the body is moved along the road, relative to its normal place on the wheels.</summary>
    protected virtual float CarcassLocalPositionX
    {
        get => LayerEffects?.GetCorpseOffset(isHorizontal: true) ?? 0;
        set => LayerEffects?.SetCorpseOffset(value, CarcassLocalPositionY);
    }

    /// <param name="size">along the road and across it</param>
    protected void InitBody(Vector2 size, Vector2 center)
    {
        Footprint = Object.Add(new Footprint { Size = size, Center = center, Enabled = false });
        CarAudioSource = Object.Add(new AudioSource { Group = SoundManager.BattleSoundGroup });
        carcassIdlePosY = CarcassLocalPositionY;
    }

    public void OnFixedStep()
    {
        // Not in OnStart, which may run between two steps: the frame rate would decide when the door opens.
        StartStates();
    }

    /// <summary>Stops the car where it is, in any state, so that it can be moved again.</summary>
    public virtual void ResetState()
    {
        Timing.KillAndNull(ref stateRoutine);
        StopMoving();
        CarState = State.Waiting;
        StartStates();
    }

    void StartStates() => stateRoutine ??= this.RunRoutineOnSceneObject(CoStates(), Segment.FixedStep);

    protected override void OnDestroy()
    {
        sequenceShakeCarcass?.Kill();
        Timing.KillAndNull(ref stateRoutine);
        StopMoving();
    }

    IEnumerator<float> CoStates()
    {
        while (true)
        {
            switch (state)
            {
                case State.Moving:
                    yield return Timing.WaitFor(CoMove());
                    break;
                case State.Slows:
                    yield return Timing.WaitFor(CoSlow());
                    break;
                case State.MoveBack:
                    MoveBack();
                    yield break;
                default:
                    yield return Timing.WaitForFrame;
                    break;
            }
        }
    }

    /// <summary>Drives the car out of the battle, in a cloud of dust.</summary>
    protected virtual IEnumerator<float> CoMove()
    {
        const float dustDelay = 0.3f, moreDustDelay = 0.6f;
        SoundManager.TryPlayOn<SoundsBattle>(it => it.PlayBusSound(CarAudioSource, state));
        UpdateCarcass();

        // The body dips as the car starts, and rises when it is fast.
        CarcassLocalPositionY = -1;
        StopMoving();
        moveTweener = Object.TweenWorldX(DriveEndX, Speed).WithEase(Easing).On(TweenClock.Fixed).OnKill(() => moveTweener = null);
        TweenCarcass(isX: false, carcassIdlePosY + 2, seconds: 1).WithDelay(1.5f).LinkedTo(Object);

        yield return Timing.WaitForSeconds(dustDelay);
        SpawnDust(small: false);
        yield return Timing.WaitForSeconds(moreDustDelay);

        for (int i = 0; i < 2; i++)
        {
            yield return Timing.WaitForSeconds(dustDelay);
            SpawnDust(small: true);
        }

        yield return Timing.WaitForSeconds(Speed);
        CarState = State.Waiting;
    }

    protected void SpawnDust(bool small)
    {
        string effectName = small ? "fxSmallDust" : "fxDustExplosion";
        foreach (var offset in WheelsDustOffsets)
        {
            // The height of the wheels already includes their depth.
            var position = WheelsTransform.WorldPosition + offset;
            position.Y -= ApplySpriteOffsetY.Get(position.Z);
            GameController.Instance.BattleEffects.Show(effectName, position, 0, 0, directionX: WheelsDustScaleX);
        }
    }

    /// <summary>Plays the car's arrival.</summary>
    protected abstract IEnumerator<float> CoSlow();

    /// <summary>Called when the car is beaten. Updates only its body; an override also makes the car leave.</summary>
    protected virtual void MoveBack() => UpdateCarcass();

    public void StopMoving() => moveTweener?.Kill();

    /// <summary>Deactivates the car a few seconds after it has left.</summary>
    protected void MoveBackCompleted() => Timing.CallDelayed(SecondsUntilGone, () => Object.Active = false, Object);

    protected virtual WheelsState GetWheelsAnimationState() => state switch
    {
        State.Moving => WheelsState.RotateForward,
        State.Waiting or State.Slows => WheelsState.Idle,
        State.MoveBack => WheelsState.RotateBackward,
        _ => throw new InvalidOperationException("Unexpected state for car wheels: " + state),
    };

    protected virtual void UpdateWheelsAnimation() { }

    /// <summary>Called when the car starts or stops. An override makes the body shake while the car drives.</summary>
    protected virtual void UpdateCarcass() { }

    protected virtual void CarStateChanged() { }

    /// <summary>Makes the body dip after a hit.</summary>
    public virtual void ShakeCarcassOnHit()
    {
        if (Clock.Scaled - timeShakeStart < SecondsBetweenShakes)
            return;

        sequenceShakeCarcass?.Kill();
        timeShakeStart = Clock.Scaled;

        sequenceShakeCarcass = new Sequence()
            .Append(TweenCarcass(isX: false, carcassIdlePosY - ShakeDepth, 0.1f).WithEase(Ease.Linear))
            .Append(TweenCarcass(isX: false, carcassIdlePosY, 0.3f).WithEase(Ease.Linear))
            .OnKill(() => sequenceShakeCarcass = null);
    }

    /// <summary>Makes the stationary car shake and smoke for a moment, if its picture can.</summary>
    public virtual void StartSmokeRolling() { }

    public virtual void Jump() { }

    /// <summary>Puts the car in place without playing its arrival, if it has one. Call it before the car arrives.</summary>
    public virtual void SkipSlowingAnimation() { }

    /// <summary>Makes the body lean forward while the car brakes, and then settle.</summary>
    protected void InsertCorpseOffsetToSequence(Sequence sequence, CorpseOffsetOptions dip)
    {
        float x = CarcassLocalPositionX, y = CarcassLocalPositionY;
        float dipSeconds = dip.TimeEndSlow - dip.TimeStartSlow;
        sequence.Insert(dip.TimeStartSlow, TweenCarcass(isX: false, y + dip.OffsetCarcassY, dipSeconds).WithEase(Ease.Linear));
        sequence.Insert(dip.TimeEndSlow, TweenCarcass(isX: false, y, dip.DurationCarcassUp).WithEase(Ease.InQuad));
        sequence.Insert(dip.TimeStartSlow, TweenCarcass(isX: true, x + dip.OffsetCarcassX, dipSeconds).WithEase(Ease.Linear));
        sequence.Insert(dip.TimeEndSlow, TweenCarcass(isX: true, x, dip.DurationCarcassUp).WithEase(Ease.InQuad));
    }

    Tweener TweenCarcass(bool isX, float target, float seconds) => isX
        ? Tweener.To(() => CarcassLocalPositionX, value => CarcassLocalPositionX = value, target, seconds)
        : Tweener.To(() => CarcassLocalPositionY, value => CarcassLocalPositionY = value, target, seconds);

    public void RaiseCarSlowsFinished() => CarSlowsFinished();

    /// <summary>Whether a unit at this position would be partly inside the car.</summary>
    public bool IsInsideBus(float x, float z)
    {
        var position = Object.WorldPosition;
        float distanceX = MathF.Abs(x - position.X - Footprint.Center.X);
        float distanceZ = MathF.Abs(z - position.Z - Footprint.Center.Y);
        return distanceX < (Footprint.Size.X + ClearanceWidth) / 2 && distanceZ < (Footprint.Size.Y + ClearanceDepth) / 2;
    }
}
