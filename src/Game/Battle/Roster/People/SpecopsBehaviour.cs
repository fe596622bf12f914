namespace Skelmoor;

/// <summary>Falls facing the enemy, and fires one last shot from the ground. He arrives with a <see cref="SpecOpsDrop"/>.</summary>
[BehaviourOf(CreatureType.h_specops)]
public sealed class SpecopsBehaviour : HumanRangeBehaviour
{
    const int PistolMagazineSize = 3;

    public override Vector2 GetDieAnimationScaleX() => new(MoveDirectionX, 1);

    protected override void Die()
    {
        // He draws a pistol for his last shot.
        Weapon.Type = Weapon.WeaponType.Pistol;
        Weapon.Cage.SetAmmoOnReload(PistolMagazineSize, setCurrent: true);
        base.Die();
    }

    protected override void OnDieAnimEvent() => Fire(spawnBullet: true, playSound: true);
}
