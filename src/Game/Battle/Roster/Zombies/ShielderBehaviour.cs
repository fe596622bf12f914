namespace Skelmoor;

/// <summary>Gives every zombie around him a shield that absorbs one hit, but not himself.</summary>
[BehaviourOf(CreatureType.z_shielder)]
public sealed class ShielderBehaviour : ZombieBehaviour
{
    /// <summary>Makes him shimmer like those to whom he gives a shield.</summary>
    protected override void CustomZombieInit() => BattleUnit.SetShieldEffects(true);

    protected override IEnumerator<float> CoRest() => RollSpecial() ? CoSpecial() : base.CoRest();

    IEnumerator<float> CoSpecial()
    {
        SoundManager.TryPlayOn<SoundsBattle>(it => it.PlayShielderSneeze(BattleUnit.AudioSource));
        return CoPlayClipOnce(ClipSpecial, GiveShields);
    }

    void GiveShields()
    {
        var battle = GameController.Instance;
        int radius = BattleParams.Instance.ShieldRadius;
        battle.BattleEffects.ShowShielderSmoke(XYZ, radius);

        foreach (var unit in battle.UnitRegister.GetUnits(Team))
        {
            if (unit != this && unit is ZombieBehaviour && (int)Vector2.Distance(unit.XZ, XZ) <= radius)
                unit.Creature!.HealthPoints.RestoreFullShield();
        }
    }
}
