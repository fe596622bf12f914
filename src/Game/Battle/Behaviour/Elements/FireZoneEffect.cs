using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// Shows burning oil on the road, covered with small fires, until the last smoke is gone. It also runs without a window, because its clip
/// decides when a thrown bottle bursts, and the area deals no damage before that.
/// </summary>
public sealed class FireZoneEffect : Component
{
    public enum FireType { None, Barrel, Bottle }

    /// <summary>Half the size of the area that the oil is drawn for.</summary>
    static readonly Vector2 oilHalfSize = new(28, 18);

    /// <summary>Offset that centres the fires in the area.</summary>
    static readonly Vector2 centerOffset = new(-8.85f, 5.4f);
    static readonly int hashSpill = ClipData.Hash("Spill");

    const float OilFadeSeconds = 1;

    /// <summary>Behind the shadows, but over the stains.</summary>
    const float OilDepth = 199.5f;

    readonly List<Vector2> positionsForIdleFire =
    [
        new(-32, -16), new(-30, -8), new(4, -3), new(4, -24), new(4, 9), new(4, -12), new(28, 9), new(28, -4), new(28, -13), new(40, -9),
        new(35, 0), new(40, 9), new(18, 9), new(18, 2), new(18, -12), new(18, -20), new(-12, -20), new(-12, -12), new(-12, 1), new(-12, 6),
    ];

    readonly List<FxIdleFire> idleFires = [];
    AoeObject area = null!;
    Animator animator = null!;
    FigureRenderer sprite = null!;
    int triggerCount;
    double startTime;
    float burningTime;

    public required FireType Type { get; init; }

    /// <summary>Number of flames: at most 20, because each has a predefined position.</summary>
    public required int FiresCount { get; init; }

    /// <summary>Puts the oil on the area and ignites it: a barrel's at once, a bottle's when it bursts.</summary>
    public void AoeSubscribe(AoeObject aoe)
    {
        if (Type is not (FireType.Barrel or FireType.Bottle))
            throw new InvalidOperationException("FireZone invalid type: " + Type);

        area = aoe;
        burningTime = aoe.LifeTime;
        Object.SetParent(GameController.Instance.BattleEffects.EffectsParent);
        Object.WorldPosition = aoe.XYZ;

        int direction = aoe.SpawnInfo.Options.SpawnLookDirectionX;
        if (direction != 0)
            Object.Scale = new Vector2(direction, 1);

        CreateAnimator();

        if (Type == FireType.Bottle)
        {
            // The area hurts nobody until the bottle bursts.
            aoe.TargetsUpdaterStartDelayed = true;
            animator.Event += OnTriggered;
            animator.Play(ClipData.HashSpawn);
            return;
        }

        startTime = Clock.Fixed;
        // The area of a barrel or another explosion is smaller than the drawing. That of a bottle has about the same size.
        animator.Object.Scale = aoe.Template.HalfSize / oilHalfSize;
        animator.Play(hashSpill);
        DrawBeneathUnits();
        SpawnIdleFire();
    }

    void CreateAnimator()
    {
        var picture = new SceneObject("oil", Object) { Position = new Vector3(0, ApplySpriteOffsetY.Get(Object.WorldDepth), 0) };
        animator = picture.Add(new Animator { Figure = Figures.Get("fxFireZone"), UpdateMode = UpdateMode.FixedStep });
        sprite = picture.Add<FigureRenderer>();
    }

    /// <summary>
    /// Called three times by the clip: when the bottle bursts, when the oil catches fire, and when all splashes have landed.
    /// </summary>
    void OnTriggered()
    {
        switch (triggerCount++)
        {
            case 0:
                startTime = Clock.Fixed;
                area.TargetsUpdaterStartDelayed = false;

                var source = Object.Add(new AudioSource { Group = SoundManager.BattleSoundGroup });
                SoundManager.TryPlayOn<SoundsBattle>(it => it.PlayMolotov(source));
                break;
            case 1:
                SpawnIdleFire();
                break;
            case 2:
                DrawBeneathUnits();
                break;
        }
    }

    void DrawBeneathUnits() => animator.Object.WorldPosition = animator.Object.WorldPosition with { Z = OilDepth };

    /// <summary>Lights the small fires, and lets everything burn out.</summary>
    void SpawnIdleFire()
    {
        for (int i = 0; i < FiresCount && BattleEffects.IsShown; i++)
        {
            int index = GameRandom.Shared.Next(positionsForIdleFire.Count);
            var offset = positionsForIdleFire[index] + centerOffset;
            positionsForIdleFire.RemoveAt(index);

            var fire = new SceneObject("fire", Object) { WorldPosition = Object.WorldPosition + new Vector3(offset.X, 0, offset.Y) };
            // Up to a second shorter or longer than the zone burns.
            float lifeTime = burningTime - 1 + 2 * GameRandom.Shared.NextSingle();
            idleFires.Add(fire.Add(new FxIdleFire { LifeTime = lifeTime }));
        }

        this.RunRoutineOnSceneObject(CoBurnOut(), Segment.FixedStep);
    }

    IEnumerator<float> CoBurnOut()
    {
        Tween? oilFade = null;
        while (!IsBurntOut())
        {
            if (!animator.Loops && animator.NormalizedTime >= 1)
                animator.Play(ClipData.HashIdle);

            // The oil glows only while it deals damage.
            if (!area.Exists())
                oilFade ??= sprite.TweenAlpha(0, OilFadeSeconds).On(TweenClock.Fixed);

            foreach (var fire in idleFires)
            {
                if (Clock.HasReached(startTime + fire.LifeTime))
                    fire.Hide();
            }

            yield return Timing.WaitForFrame;
        }

        Object.Destroy();

        bool IsBurntOut() => oilFade != null && sprite.Tint.A <= 0 && idleFires.TrueForAll(it => it.IsHided);
    }
}

/// <summary>Gives an area its <see cref="FireZoneEffect"/>, even in a battle without a window.</summary>
public sealed class AoeEffect_fireZone(FireZoneEffect.FireType type, int firesCount) : AoeEffectEvents
{
    public override void OnInit(AoeObject aoe) =>
        new SceneObject("fire zone").Add(new FireZoneEffect { Type = type, FiresCount = firesCount }).AoeSubscribe(aoe);
}
