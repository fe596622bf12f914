namespace Skelmoor;

/// <summary>
/// All that a battle shows besides its fighters: blood, sparks, numbers, bars. The fight tells it what happened and goes on; without a
/// window nothing comes of it. So nothing here may decide anything, nor draw from the battle's dice.
/// </summary>
public sealed class BattleEffects
{
    /// <summary>Somewhere around a place on the road, drawn as high as its depth asks.</summary>
    /// <param name="figure">such as "fxBigSpark"</param>
    /// <param name="z">how much nearer than the place; negative is nearer</param>
    /// <param name="directionX">mirrors the picture if it is negative</param>
    public void Show(string figure, Vector3 at, Spread x, Spread y, float z = 0, int directionX = 1) { }

    /// <summary>The number that flies up from a hit.</summary>
    public void ShowDamage(Vector3 at, int damage, Spread x, Spread y, bool isPoison = false, float scale = 1) { }

    public void ShowHeal(Vector3 at, int healed, Spread x, Spread y) { }

    /// <summary>What somebody's death gave to the player.</summary>
    public void ShowEarnedRage(Vector3 at, int rage) { }

    public void ShowCriticalWord(CommonUnitBehaviour unit) { }

    public FxHealthBar? MakeHealthBar(CommonUnitBehaviour unit) => null;

    public Particles? MakeHealParticles(SceneObject parent, Vector3 place) => null;

    public FxBlackSmoke? MakeBlackSmoke(SceneObject parent) => null;

    public void SetShield(BattleUnit unit, bool isActive) { }

    public void SetRage(BattleUnit unit, bool isActive) { }

    public void SetGlow(BattleUnit unit, bool isActive, BattleUnit.GlowType glowType) { }

    public void StartIndication(BattleUnit unit, FearAndRageAnimation.AnimationType type) { }

    public void StopIndication(BattleUnit unit, FearAndRageAnimation.AnimationType type) { }

    public void StopIndications(BattleUnit unit) { }
}
