namespace Skelmoor;

/// <summary>The signs and effects on a unit. They are created only if the battle is drawn.</summary>
public sealed partial class BattleUnit
{
    public enum GlowType { Red, Blue }

    /// <summary>Strength of an enraged unit's glow. It lasts, so it mustn't dazzle.</summary>
    const float RageGlowStrength = 0.47f;

    static readonly Color redGlow = Color.FromHex("ff4a30"), blueGlow = Color.FromHex("4aa8ff");

    readonly Dictionary<BodyEffect.Kind, BodyEffect> bodyEffects = [];
    FxBlackSmoke? blackSmoke;
    FxBuff? rageEffect;
    FearAndRageAnimation? fearAndRageAnimation;
    BattleUnitButton? battleUnitButtonInstance;
    SpriteRenderer? glow;
    bool isCowering;

    /// <summary>The container of the unit's morale signs; null until one has been shown.</summary>
    public SceneObject? FearAnimationPlace => fearAndRageAnimation?.Object;

    /// <summary>The signs of the unit's morale; null until one has been shown.</summary>
    public FearAndRageAnimation? Morale => fearAndRageAnimation;

    /// <summary>
    /// Whether the unit is in a doorway. Its morale signs are hidden there, because they would seem to hang on the wall.
    /// </summary>
    public bool IsInDoorway
    {
        get;
        set
        {
            field = value;
            fearAndRageAnimation?.IsHidden = value;
        }
    }

    /// <summary>The picture of the unit's shield; null without a shield, or if the battle isn't drawn.</summary>
    public BodyEffect? Shield => bodyEffects.GetValueOrDefault(BodyEffect.Kind.Shield);

    /// <summary>The picture of the unit's fury; null if it isn't enraged, or the battle isn't drawn.</summary>
    public BodyEffect? FuryEffect => bodyEffects.GetValueOrDefault(BodyEffect.Kind.Fury);

    void SetBodyEffect(BodyEffect.Kind kind, bool isActive)
    {
        if (!isActive && bodyEffects.Remove(kind, out var effect))
            effect.FadeOut();
        else if (isActive && BattleEffects.IsShown && !bodyEffects.ContainsKey(kind))
            bodyEffects[kind] = BodyEffect.Create(animator, kind);
    }

    /// <summary>Shows or hides a zombie's shield, or the poison effect on people.</summary>
    public void SetShieldEffects(bool isActive)
    {
        bool isPerson = Object.Get<CommonHumanBehaviour>() != null;
        SetBodyEffect(isPerson ? BodyEffect.Kind.Poison : BodyEffect.Kind.Shield, isActive);
    }

    /// <summary>Shows whether frost slows or stuns the unit.</summary>
    public void SetFreezeEffect(FreezeInfo.State state)
    {
        ColorController.SetFreezeEffect(state);
        SetBodyEffect(BodyEffect.Kind.Stun, state.IsNonPushStun);
        SetBodyEffect(BodyEffect.Kind.Slow, state.IsNonPushSlow);
    }

    /// <summary>Shows or hides the effects on an enraged unit, whose death gives the player more rage.</summary>
    public void SetBonusRageEffects(bool isActive)
    {
        SetBodyEffect(BodyEffect.Kind.Fury, isActive);

        if (!isActive)
            rageEffect?.Object.Destroy();
        // Looks like the buff for the whole team, but weaker.
        else if (!rageEffect.IsValid())
            rageEffect = GameController.Instance.BattleEffects.ShowBuff(
                this, BuffManager.Type.EnhancedTeam, autoDestroy: false, RageGlowStrength);
    }

    /// <summary>Shows or hides a glow on the road under the unit.</summary>
    public void SetGlowEffect(bool isActive, GlowType glowType)
    {
        if (isActive && BattleEffects.IsShown)
        {
            // Slightly behind the figure, and as flat as a light on the road.
            glow ??= new SceneObject("glow", SpriteContainer) { Position = new Vector3(0, 0, 0.02f), Scale = new Vector2(1.1f, 0.4f) }
                .Add(new SpriteRenderer { Sprite = Assets.GetSprite("ui/glow"), IsAdditive = true });
            glow.Tint = glowType == GlowType.Red ? redGlow : blueGlow;
        }

        glow?.Visible = isActive;
    }

    /// <summary>Shows a sign over the unit's head. Fear also makes it cower.</summary>
    public void StartMoraleIndication(FearAndRageAnimation.AnimationType type)
    {
        if (!BattleEffects.IsShown)
            return;

        fearAndRageAnimation ??= new SceneObject("indication", SpriteContainer)
            .Add(new FearAndRageAnimation { Height = animator.Figure.BarHeight, IsHidden = IsInDoorway });
        fearAndRageAnimation.StartIndication(type);
        UpdateCowering();
    }

    /// <summary>Hides a sign over the unit, such as that of fear or rage.</summary>
    public void StopMoraleIndication(FearAndRageAnimation.AnimationType type)
    {
        fearAndRageAnimation?.StopIndication(type);
        UpdateCowering();
    }

    public void StopAllMoraleIndications()
    {
        fearAndRageAnimation?.StopAllIndications();
        UpdateCowering();
    }

    void UpdateCowering()
    {
        bool isAfraid = fearAndRageAnimation?.CurrentFearOrRageAnim == FearAndRageAnimation.AnimationType.Fear;
        // Called at every morale update, most of which change nothing.
        if (isAfraid == isCowering)
            return;

        isCowering = isAfraid;
        animator.Object.GetOrAdd<BodySway>().IsCowering = isAfraid;
    }

    /// <summary>Returns the unit's button, which is created on the first call.</summary>
    /// <param name="offsetY">height above the unit's feet</param>
    public BattleUnitButton GetBattleUnitButtonInstance(float offsetY)
    {
        if (battleUnitButtonInstance != null)
            return battleUnitButtonInstance;

        battleUnitButtonInstance = new SceneObject("button", SpriteContainer).Add<BattleUnitButton>();
        // At the front edge of the road, so that no other unit covers the button.
        battleUnitButtonInstance.Object.Position = new Vector3(0, offsetY, -Object.WorldDepth);
        return battleUnitButtonInstance;
    }

    void OnWasAttacked(ICommonBehaviour? dealer, ICommonBehaviour attacked,
        int damage, DamageType dmgType, int dmgDirX, AttackOptions options)
    {
        if (dmgType != DamageType.Fire || !GameController.Instance.FireManager.IsTargetBurning(attacked))
            return;

        ColorController.UpdateFireColor(instant: false);
        SetBodyEffect(BodyEffect.Kind.Blaze, isActive: true);

        if (!blackSmoke.IsValid())
            blackSmoke = GameController.Instance.BattleEffects.CreateBlackSmoke(SpriteContainer);
    }

    void OnFreezeEffectChanged(ICommonBehaviour behaviour)
    {
        // A push also sets IsFrozen, though the unit keeps burning. So this ends only the smoke, not the flames.
        if (behaviour.IsFrozen)
            EndSmokeOnly();
    }

    /// <summary>Removes flames and smoke from a unit that has stopped burning.</summary>
    public void KillSmoke()
    {
        SetBodyEffect(BodyEffect.Kind.Blaze, isActive: false);
        EndSmokeOnly();
    }

    void EndSmokeOnly()
    {
        blackSmoke?.Kill();
        blackSmoke = null;
    }
}
