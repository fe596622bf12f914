namespace Skelmoor;

/// <summary>Bursts when he dies, and leaves no corpse that could rise.</summary>
[BehaviourOf(CreatureType.z_preAlien)]
public class PreAlienBehaviour : ZombieBehaviour
{
    protected override void Die()
    {
        MarkDisintegrated();
        BattleUnit.ColorController.InstantHide();
        GameController.Instance.BattleEffects.SpawnAlienDeathExplosion(XYZ);
        base.Die();
    }
}
