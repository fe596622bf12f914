using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// A body on the road. When its time is up it tells <see cref="CorpseManager"/>, who lets somebody get up from it or lets it fade.
/// </summary>
public sealed class FxCreatureCorpse : Component, IBounds, ISize
{
    public const float HidingLifeTime = 2;

    /// <summary>How long a body that caught fire goes on burning.</summary>
    const float BurnTime = 2;
    const float BodyDepth = 30;

    Animator animator = null!;
    FigureRenderer sprite = null!;
    Tween? tweenerHide;

    /// <summary>Raised once, unless the body is fading already.</summary>
    public event Action<FxCreatureCorpse> CorpseLifeTimeEnded = delegate { };

    /// <summary>Who gets up goes on fighting for the dead man's side.</summary>
    public bool ResurrectInSameFaction { get; private set; }

    /// <summary>Who gets up; None if nobody will.</summary>
    public CreatureType SpawnVisualType { get; private set; }

    /// <summary>What he who gets up has from the dead.</summary>
    public UnitRandomizer.Bonus RisenBonus { get; set; }

    /// <summary>Of the dead.</summary>
    public Spawner.SpawnInfo SpawnInfo { get; private set; } = null!;

    /// <summary>From where he stood to the middle of his body.</summary>
    public float VisualOffset { get; private set; }
    public float Width { get; private set; }
    public float Depth => BodyDepth;
    public float Left => Object.WorldPosition.X - Width * 0.5f + VisualOffset;
    public float Right => Object.WorldPosition.X + Width * 0.5f + VisualOffset;
    public float Front => Object.WorldPosition.Z - Depth * 0.5f;
    public float Back => Object.WorldPosition.Z + Depth * 0.5f;

    public UnitTeam OldTeam => SpawnInfo.Spawner!.Team;
    public CreatureType VisualType => SpawnInfo.Options.VisualType;
    public bool IsHiding => tweenerHide != null;
    public int DirectionX => Scale.X > 0 ? 1 : -1;

    public Vector2 Scale
    {
        get => sprite.Object.Scale;
        set => sprite.Object.Scale = value;
    }

    /// <summary>Burnt skin stays burnt.</summary>
    public Color SpriteBlendColor
    {
        get => sprite.Mix;
        set => sprite.Mix = value;
    }

    protected override void OnCreate()
    {
        var container = new SceneObject("sprites", Object);
        container.Add<ApplySpriteOffsetY>();
        var figure = new SceneObject("figure", container);
        animator = figure.Add(new Animator { Updating = Updating.ByHand });
        sprite = figure.Add<FigureRenderer>();
    }

    public void Init(Spawner.SpawnInfo spawnInfo, float corpseLifeTime, bool resurrectInSameFaction, CreatureType spawnVisualType)
    {
        SpawnInfo = spawnInfo;
        ResurrectInSameFaction = resurrectInSameFaction;
        SpawnVisualType = spawnVisualType;
        Width = CreaturesOffsets.GetSpawnBarOffset(VisualType);
        VisualOffset = CreaturesOffsets.GetCorpseOffsetInFrame(VisualType) * Scale.X;
        animator.Figure = spawnInfo.Spawner?.LoadUnitDataItem(VisualType, spawnInfo.Options.Skin);
        animator.Play(ClipData.HashDeath, 1);
        this.RunRoutineOnSceneObject(CoLie(corpseLifeTime), Segment.FixedStep);
    }

    IEnumerator<float> CoLie(float seconds)
    {
        double end = Clock.Fixed + seconds - Clock.Rounding;
        while (Clock.Fixed < end)
            yield return Timing.WaitForFrame;
        if (!IsHiding)
            CorpseLifeTimeEnded(this);
    }

    /// <summary>Nobody will get up from it any more.</summary>
    public void PreventSpawning() => SpawnVisualType = CreatureType.None;

    public void Hide(bool fade)
    {
        if (!fade)
            Object.Destroy();
        else if (!IsHiding && this.Exists())
            tweenerHide = FadeOut();
    }

    Tween FadeOut()
    {
        sprite.Freeze();
        return sprite.TweenAlpha(0, HidingLifeTime).OnComplete(Object.Destroy);
    }

    /// <summary>It chars and is gone. The manager has forgotten it already.</summary>
    public void BurnAway()
    {
        GameController.Instance.FireManager.ShowFlamesOnBody(Object.WorldPosition + new Vector3(VisualOffset, 0, 0));
        tweenerHide = sprite.TweenMix(BattleUnitColorController.BurntColor, BurnTime).OnComplete(() => tweenerHide = FadeOut());
    }
}
