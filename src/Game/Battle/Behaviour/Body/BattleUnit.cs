namespace Skelmoor;

/// <summary>
/// The body of a unit on the road: its figure, footprint and voice. It plays clips for the unit's behaviour and calls back at their
/// events.
/// </summary>
public sealed partial class BattleUnit : Component
{
    readonly Dictionary<int, Action> eventDelegates = [];
    Animator animator = null!;

    /// <summary>Null until the first clip is played.</summary>
    int? lastPlayClip;

    /// <summary>Decides what the unit does; null until it is attached.</summary>
    public CommonBehaviour? Behaviour { get; private set; }

    /// <summary>Contains all pictures of the unit, raised according to its depth on the road.</summary>
    public SceneObject SpriteContainer { get; private set; } = null!;
    public Animator Animator => animator;
    public FigureRenderer AnimatorSprite { get; private set; } = null!;

    /// <summary>The ground that the unit occupies; null once it is dead.</summary>
    public Footprint? Footprint { get; private set; }
    public AudioSource AudioSource { get; private set; } = null!;
    public BattleUnitColorController ColorController { get; private set; } = null!;

    /// <summary>The speed that the clips follow; null before the unit's behaviour is ready, and once it burns to ashes.</summary>
    public CreatureSpeed? TrackingCreatureSpeed { get; private set; }

    /// <summary>Scale of the figure; a negative x makes it look left.</summary>
    public Vector2 SpriteScale
    {
        get => animator.Object.Scale;
        set => animator.Object.Scale = value;
    }

    /// <summary>Offset at which the unit is drawn, along the road and across it. See <see cref="CrowdSpacing"/>.</summary>
    public Vector2 VisualOffset
    {
        get => new(SpriteContainer.Position.X, SpriteContainer.Position.Z);
        set => SpriteContainer.Position = new Vector3(value.X, ApplySpriteOffsetY.Get(Object.WorldDepth + value.Y), value.Y);
    }

    /// <summary>Whether the clip has reached its end at least once, even if it loops.</summary>
    public bool IsClipEnded => animator.NormalizedTime >= 1;

    protected override void OnCreate()
    {
        SpriteContainer = new SceneObject("sprites", Object);
        SpriteContainer.Add<ApplySpriteOffsetY>();

        var figure = new SceneObject("figure", SpriteContainer);
        animator = figure.Add(new Animator { UpdateMode = UpdateMode.FixedStep });
        animator.Event += OnAnimationEvent;
        AnimatorSprite = figure.Add<FigureRenderer>();
        AudioSource = Object.Add(new AudioSource { Group = SoundManager.BattleSoundGroup });
        ColorController = Object.Add<BattleUnitColorController>();
        ColorController.Init(this);
    }

    /// <returns>false if there is no picture of this unit</returns>
    public bool Init(Spawner.Options options, Spawner spawner)
    {
        if (spawner.LoadFigure(options) is not { } figure)
        {
            Log.Warning("Animator controller not found: " + options.VisualType);
            return false;
        }

        animator.Figure = figure;
        Footprint = Object.Add(new Footprint { Radius = figure.Radius });
        ColorController.SetInitialMainColor(options.OverrideColor);

        if (UnitsManager.GetTraits(options.VisualType).LooksShielded)
            SetShieldEffects(true);

        BattleDebugEffects.ShowForUnitCollider(options.VisualType, this);
        return true;
    }

    /// <summary>Called when the unit's behaviour is attached and initialised.</summary>
    public void BehaviourAdded()
    {
        Behaviour = Object.Require<CommonBehaviour>();
        Behaviour.WasAttacked += OnWasAttacked;
        Behaviour.Died += OnDied;
        Behaviour.FreezeEffectChanged += OnFreezeEffectChanged;
        // The first clip was chosen before the behaviour was attached.
        if (lastPlayClip is { } clip)
            Behaviour.ClipChangingCallback(clip);
    }

    /// <summary>Plays all clips at the unit's speed, and follows its changes.</summary>
    public void TrackSpeed(CreatureSpeed speed)
    {
        StopTrackingSpeed();
        TrackingCreatureSpeed = speed;
        speed.ValueChanged += ApplySpeed;
        ApplySpeed();
    }

    void StopTrackingSpeed()
    {
        if (TrackingCreatureSpeed != null)
            TrackingCreatureSpeed.ValueChanged -= ApplySpeed;

        TrackingCreatureSpeed = null;
    }

    void ApplySpeed()
    {
        animator.SetFloat(ClipData.HashMovePPS, TrackingCreatureSpeed!.StepSpeed);
        animator.Speed = TrackingCreatureSpeed.AnimatorSpeed;
    }

    /// <summary>Returns the state if the figure has it, else 0.</summary>
    public int GetClip(int stateHash) => animator.HasState(stateHash) ? stateHash : 0;

    public bool IsPlayingClip(int clip) => animator.State == clip;

    /// <param name="eventDelegate">called at the clip's events, until <see cref="ClearEventDelegate"/></param>
    public void PlayClip(int clip, Action? eventDelegate = null)
    {
        if (eventDelegate != null)
            eventDelegates[clip] = eventDelegate;
        if (!animator.HasState(clip))
            CrashHandler.DevCrash($"ClipHash {clip} not found for {Behaviour?.CreatureType}", Environment.StackTrace);

        animator.Play(clip, ClipData.StartTime);
        lastPlayClip = clip;

        if (Behaviour.Exists())
            Behaviour.ClipChangingCallback(clip);
    }

    public void PlayClipIfNotPlaying(int clip)
    {
        if (!IsPlayingClip(clip))
            PlayClip(clip);
    }

    /// <summary>Removes the handler that <see cref="PlayClip"/> has set for this clip's events.</summary>
    public void ClearEventDelegate(int clip)
    {
        if (!eventDelegates.Remove(clip))
            Log.Warning("BattleUnit.ClearEventDelegate, event delegate not found for unit " + Object);
    }

    void OnAnimationEvent()
    {
        if (eventDelegates.TryGetValue(animator.State, out var handler))
            handler();
    }

    protected override void OnDestroy()
    {
        StopTrackingSpeed();
        if (Behaviour == null)
            return;

        Behaviour.WasAttacked -= OnWasAttacked;
        Behaviour.FreezeEffectChanged -= OnFreezeEffectChanged;
    }
}
