namespace Skelmoor;

/// <summary>Rises again and again, weaker each time.</summary>
[BehaviourOf(CreatureType.z_undead)]
public class UndeadBehaviour : ZombieBehaviour
{
    /// <summary>The smallest share of its full health with which the zombie rises, from 0 to 1.</summary>
    const float HpPercentMin = 0.01f;

    /// <summary>The share of the zombie's health that is lost each time it rises.</summary>
    protected virtual float DeathDebuff => 0.2f;

    protected override void ResurrectActions()
    {
        var health = Creature.HealthPoints;
        float share = Math.Max(HpPercentMin, 1 - DeathDebuff * SpawnInfo.Options.ResurrectCounter);
        int remainingHealth = Math.Max(1, (int)MathF.Round(share * health.Max, MidpointRounding.ToEven));
        // The zombie rises with less health, so the bar doesn't show this as a hit.
        HealthBar?.NoAnimationFlags.Add(FxHealthBar.NoAnimationReasons.Undead);
        health.Subtract(Math.Max(0, health.Current - remainingHealth));
        HealthBar?.NoAnimationFlags.Remove(FxHealthBar.NoAnimationReasons.Undead);
    }
}
