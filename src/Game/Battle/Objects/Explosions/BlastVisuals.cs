namespace Skelmoor;

/// <summary>Shows a <see cref="DamageExplosion"/>. A ring spreads over the road as far as the explosion does damage.</summary>
static class BlastVisuals
{
    const float RingSeconds = 0.35f, RingStartScale = 0.25f;

    /// <summary>
    /// A ring's height divided by its width. It is flatter than the road's perspective, or the widest would reach into the sky.
    /// </summary>
    const float RingFlatness = 0.22f;

    const float ShakeSeconds = 0.2f, ShakePerStrength = 0.25f;

    static readonly Color gasColor = Color.FromHex("d6d38a"), poisonColor = Color.FromHex("62e0c8"), sparkColor = Color.FromHex("eefaff");

    static BattleEffects Effects => GameController.Instance.BattleEffects;

    /// <summary>Shows the gas of a bursting zombie, and shakes the camera.</summary>
    public static void ShowBurst(Vector3 position, int strength, float radius, bool isPoison)
    {
        if (!BattleEffects.IsShown)
            return;

        int clip = ClipData.Hash(ClipData.StringFx + strength);
        Play(isPoison ? "fxPoisonBlast" : "fxGasBlast", clip, position);
        ShowRing(position, radius, isPoison ? poisonColor : gasColor);
        Effects.Shaker?.ShakeOnGroundHit(ShakeSeconds, ShakePerStrength * strength);
    }

    public static void ShowLightning(Vector3 position, float radius)
    {
        if (!BattleEffects.IsShown)
            return;

        Play("fxLightningBlast", ClipData.HashFx, position);
        ShowRing(position, radius, sparkColor);
        AoeVisuals.ShowCrack(position, new Vector2(radius / 2, radius / 3));
    }

    /// <summary>Plays the clip once, just in front of the units at that place, and scares off birds.</summary>
    public static void Play(string figure, int state, Vector3 position)
    {
        Effects.ScareBirds(position);

        var container = new SceneObject(figure, Effects.EffectsParent)
        {
            Position = ApplySpriteOffsetY.Get(position) with { Z = position.Z - 1 },
        };
        var animator = container.Add(new Animator { Figure = Figures.Get(figure), UpdateMode = UpdateMode.FixedStep });
        container.Add<FigureRenderer>();
        animator.Event += container.Destroy;
        animator.Play(state, ClipData.StartTime);
    }

    static void ShowRing(Vector3 position, float radius, Color color)
    {
        var ring = AoeVisuals.AddDecal("stage/shock-ring", position, 2 * radius * new Vector2(1, RingFlatness));
        ring.Tint = color;
        ring.Object.Scale = new Vector2(RingStartScale);

        new Sequence()
            .Append(ring.Object.TweenScale(1, RingSeconds).WithEase(Ease.OutQuart))
            .Join(ring.TweenAlpha(0, RingSeconds).WithEase(Ease.InQuad))
            .LinkedTo(ring.Object).OnComplete(ring.Object.Destroy);
    }
}
