using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// A corpse on the road. At the end of its lifetime <see cref="CorpseManager"/> makes a unit rise from it, or fades it out.
/// </summary>
public sealed class FxCreatureCorpse : Component, IBounds, ISize
{
    /// <summary>Seconds in which a corpse fades if nothing rises from it.</summary>
    public const float HidingLifeTime = 2;

    /// <summary>How long a corpse twitches and regains its colour before it rises, to warn the player.</summary>
    const float TwitchSeconds = 2.4f;
    const int TwitchCount = 3, TwitchDegrees = 7;

    /// <summary>Seconds in which the corpse turns into the risen unit, which lies still a little longer.</summary>
    const float CrossFadeSeconds = 0.3f;
    const float BodyDepth = 30;

    /// <summary>Contains the picture of the body, raised according to its depth on the road.</summary>
    SceneObject spriteContainer = null!;
    Animator animator = null!;
    FigureRenderer sprite = null!;
    Tween? tweenerHide;
    bool isTwitching;

    /// <summary>Raised when the corpse's lifetime ends, unless it is already fading.</summary>
    public event Action<FxCreatureCorpse> CorpseLifeTimeEnded = delegate { };

    /// <summary>Whether the risen unit fights for the same side as the dead one.</summary>
    public bool ResurrectInSameFaction { get; private set; }

    /// <summary>The kind that will rise; None if none will.</summary>
    public CreatureType SpawnVisualType { get; private set; }

    /// <summary>The bonus that the risen unit inherits from the dead one.</summary>
    public UnitRandomizer.Bonus RisenBonus { get; set; }

    /// <summary>How the dead unit was spawned.</summary>
    public Spawner.SpawnInfo SpawnInfo { get; private set; } = null!;

    /// <summary>Offset along the road from the unit's position to the middle of its body; negative to the left.</summary>
    public float VisualOffset { get; private set; }
    public Vector3 Middle => Object.WorldPosition + new Vector3(VisualOffset, 0, 0);
    public float Width { get; private set; }
    public float Depth => BodyDepth;
    public float Left => Object.WorldPosition.X - Width * 0.5f + VisualOffset;
    public float Right => Object.WorldPosition.X + Width * 0.5f + VisualOffset;
    public float Front => Object.WorldPosition.Z - Depth * 0.5f;
    public float Back => Object.WorldPosition.Z + Depth * 0.5f;

    /// <summary>The side on which the dead unit fought.</summary>
    public UnitTeam OldTeam => SpawnInfo.Spawner.Team;
    public CreatureType VisualType => SpawnInfo.Options.VisualType;
    public bool IsHiding => tweenerHide != null;
    public int DirectionX => Scale.X > 0 ? 1 : -1;

    /// <summary>The direction from the feet to the head. Most units fall backwards, a few on their face.</summary>
    public int HeadDirectionX => VisualOffset == 0 ? -DirectionX : MathF.Sign(VisualOffset);

    public Vector2 Scale
    {
        get => sprite.Object.Scale;
        set => sprite.Object.Scale = value;
    }

    /// <summary>The tint of the dead unit, which the risen one keeps: burnt skin stays burnt.</summary>
    public Color SpriteBlendColor
    {
        get => sprite.Mix;
        set => sprite.Mix = value;
    }

    protected override void OnCreate()
    {
        spriteContainer = new SceneObject("sprites", Object);
        spriteContainer.Add<ApplySpriteOffsetY>();

        var figure = new SceneObject("figure", spriteContainer);
        animator = figure.Add(new Animator { UpdateMode = UpdateMode.Manual });
        sprite = figure.Add<FigureRenderer>();
    }

    public void Init(Spawner.SpawnInfo spawnInfo, float corpseLifeTime, bool resurrectInSameFaction, CreatureType spawnVisualType)
    {
        SpawnInfo = spawnInfo;
        ResurrectInSameFaction = resurrectInSameFaction;
        SpawnVisualType = spawnVisualType;

        // The body is as long as the unit was tall.
        Width = CreaturesOffsets.GetSpawnBarOffset(VisualType);
        VisualOffset = CreaturesOffsets.GetCorpseOffsetInFrame(VisualType) * Scale.X;
        animator.Figure = spawnInfo.Spawner.LoadFigure(spawnInfo.Options);
        animator.Play(ClipData.HashDeath, normalizedTime: 1);

        if (BattleEffects.IsShown)
            CorpseVisuals.Apply(sprite);

        this.RunRoutineOnSceneObject(CoLifeTime(corpseLifeTime), Segment.FixedStep);
    }

    IEnumerator<float> CoLifeTime(float seconds)
    {
        double end = Clock.Fixed + seconds;
        while (!Clock.HasReached(end))
        {
            if (end - Clock.Fixed < TwitchSeconds && SpawnVisualType != CreatureType.None && !IsHiding)
                Twitch((float)(end - Clock.Fixed));

            yield return Timing.WaitForFrame;
        }

        if (!IsHiding)
            CorpseLifeTimeEnded(this);
    }

    /// <summary>Tilts the body about its feet: it twitches three times, and lies flat in between and at the end.</summary>
    void Twitch(float secondsLeft)
    {
        if (!isTwitching && BattleEffects.IsShown)
            CorpseVisuals.RestoreColors(sprite);

        isTwitching = true;
        float twitchesLeft = secondsLeft / TwitchSeconds * TwitchCount;
        float jerk = MathF.Max(0, -MathF.Sin(twitchesLeft * MathF.Tau));
        sprite.Object.Angle = HeadDirectionX * TwitchDegrees * jerk * jerk;
    }

    /// <summary>Makes sure that nothing rises from this corpse.</summary>
    public void PreventSpawning() => SpawnVisualType = CreatureType.None;

    public void Hide(bool fade)
    {
        if (!fade)
            DestroyNow();
        else if (!IsHiding && this.Exists())
            tweenerHide = FadeOut(HidingLifeTime, Object);
    }

    public void DestroyNow() => Object.Destroy();

    Tween FadeOut(float seconds, SceneObject objectToDestroy)
    {
        // Fades as a single picture, so that the parts of the figure don't show through each other.
        sprite.Freeze();
        return sprite.TweenAlpha(0, seconds).WithEase(Ease.Linear).OnComplete(objectToDestroy.Destroy);
    }

    /// <summary>Cross-fades the corpse's picture into the risen unit. The picture outlives the corpse for a moment.</summary>
    public void CrossFadeTo(BattleUnit? risenUnit)
    {
        var ghost = new SceneObject("turning", Object.Parent) { Position = Object.Position - new Vector3(0, 0, 0.005f) };
        MoveFigureTo(ghost);
        FadeOut(CrossFadeSeconds, ghost);

        if (!risenUnit.Exists())
            return;

        risenUnit.AnimatorSprite.Tint = Colors.TransparentWhite;
        risenUnit.AnimatorSprite.TweenAlpha(1, CrossFadeSeconds / 2);
    }

    /// <summary>Moves the picture to another object, which should be at the corpse's position.</summary>
    public FigureRenderer MoveFigureTo(SceneObject newParent)
    {
        sprite.Object.Angle = 0;
        spriteContainer.SetParent(newParent, keepWorld: false);
        return sprite;
    }
}
