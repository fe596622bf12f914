using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>A zombie that eventually settles down and becomes an egg.</summary>
[BehaviourOf(CreatureType.z_preEgg)]
public sealed class PreEggBehaviour : ZombieBehaviour
{
    /// <summary>How much farther back than the zombie's feet the egg is.</summary>
    const float EggOffsetZ = 8;

    /// <summary>It does no damage, so it would strike a barrel on the road forever, and never become an egg.</summary>
    public override bool CanStrike(ICommonBehaviour target) => base.CanStrike(target) && target.Type != UnitType.Support;

    /// <summary>Inside or behind the barricade, nobody could reach the egg.</summary>
    protected override IEnumerator<float> CoRest() => !IsInsideOwnBase && RollSpecial() ? CoTurnIntoEgg() : base.CoRest();

    IEnumerator<float> CoTurnIntoEgg()
    {
        yield return Timing.WaitFor(CoPlayClipOnce(ClipSpecial));
        if (IsDead)
            yield break;

        GameController.Instance.BattleEffects.SpawnDust(XYZ, small: true);
        ConvertTo(CreatureType.z_egg, EggOffsetZ);
    }
}
