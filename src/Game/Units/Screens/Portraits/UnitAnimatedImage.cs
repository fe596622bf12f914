using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// A unit's animated figure in the interface, or two for a pair. It idles, or demonstrates its actions in battle. The origin is at its
/// feet.
/// </summary>
public sealed class UnitAnimatedImage : Component
{
    /// <summary>The positions of a pair. The partner faces the other way.</summary>
    static readonly Vector2 firstPosition = new(10, 2), partnerPosition = new(-10, -2);

    readonly List<(CreatureType Type, Animator Animator)> animators = [];
    readonly List<LerpImageColor> lerpList = [];
    readonly List<RoutineHandle> coAnimations = [];
    SkinnedCreature unit;

    /// <summary>Whether the unit's actions are heard.</summary>
    public bool NeedSounds { get; set; } = true;

    /// <summary>The tint of each figure.</summary>
    public IReadOnlyList<LerpImageColor> LerpList => lerpList;

    public static UnitAnimatedImage Add(SceneObject parent, TextAnchor anchor, float x, float feetY, float scale)
    {
        var root = parent.AddRect("unit", anchor, x, feetY, 0, 0).Object;
        root.Scale = new Vector2(scale);
        return root.Add<UnitAnimatedImage>();
    }

    public void SetUnit(SkinnedCreature skinnedCreature)
    {
        if (unit == skinnedCreature)
            return;

        unit = skinnedCreature;
        ReturnToIdle();
        Object.DestroyChildren();
        animators.Clear();
        lerpList.Clear();

        var other = UnitsManager.GetPartner(unit.CreatureType);
        bool isPair = other != CreatureType.None;
        AddFigure(unit, isPair ? firstPosition : default, facing: 1);

        if (isPair)
            AddFigure(new SkinnedCreature(other, Skin: 0), partnerPosition, facing: -1);
    }

    void AddFigure(SkinnedCreature unit, Vector2 position, int facing)
    {
        var body = new SceneObject(unit.ToString(), Object) { Position = new Vector3(position, 0), Scale = new Vector2(facing, 1) };
        var animator = body.Add(new Animator { Figure = Portrait.GetFigure(unit) });
        body.Add<FigureRenderer>();
        lerpList.Add(body.Add<LerpImageColor>());
        animator.Event += () => OnAnimationEvent(unit, animator);
        animators.Add((unit.CreatureType, animator));
        PlayIdle(animator);
    }

    /// <param name="onGreetingFinished">called once, when the first figure is done</param>
    public void PlayGreeting(Action<UnitAnimatedImage>? onGreetingFinished = null) =>
        Play(UnitPresentations.GetGreeting, onGreetingFinished);

    public void PlayMainAction() => Play(UnitPresentations.GetMainAction, null);

    /// <summary>Pauses the figures in their first idle pose, or resumes them.</summary>
    public void SetAnimatorsPause(bool isPaused)
    {
        if (isPaused)
            ReturnToIdle();

        foreach (var (_, animator) in animators)
            animator.Speed = isPaused ? 0 : 1;
    }

    protected override void OnDisable() => ReturnToIdle();

    void Play(Func<CreatureType, IEnumerable<CreatureCard.Step>> steps, Action<UnitAnimatedImage>? onFinished)
    {
        ReturnToIdle();
        SetAnimatorsPause(false);

        // Only the first figure reports the end, so that a pair doesn't report it twice.
        foreach (var (i, (type, animator)) in animators.Index())
            coAnimations.Add(this.RunRoutineOnSceneObject(CoPlay(animator, steps(type), i == 0 ? onFinished : null)));
    }

    IEnumerator<float> CoPlay(Animator animator, IEnumerable<CreatureCard.Step> steps, Action<UnitAnimatedImage>? onFinished)
    {
        foreach (var step in steps.Where(it => animator.HasState(Animator.Hash(it.Clip))))
        {
            UnitPresentations.ShowEffect(step.Effect, this);
            animator.Play(Animator.Hash(step.Clip));
            yield return Timing.WaitForSeconds(step.Seconds ?? animator.Figure.GetSeconds(animator.State));
        }

        PlayIdle(animator);
        onFinished?.Invoke(this);
    }

    void ReturnToIdle()
    {
        foreach (var routine in coAnimations)
            Timing.KillRoutines(routine);

        coAnimations.Clear();
        foreach (var (_, animator) in animators)
            PlayIdle(animator);
    }

    /// <summary>Plays the idle clip. Items without one use their first clip.</summary>
    static void PlayIdle(Animator animator)
    {
        var clips = animator.Figure.StateNames;
        animator.Play(Animator.Hash(clips.Contains("Idle") ? "Idle" : clips.First()));
    }

    void OnAnimationEvent(SkinnedCreature unit, Animator animator)
    {
        if (!NeedSounds)
            return;

        var source = Object.Get<AudioSource>() ?? Object.Add(new AudioSource { Group = SoundManager.MasterSoundGroup });
        UnitPresentations.PlayEventSound(unit, animator.State, source);
    }
}
