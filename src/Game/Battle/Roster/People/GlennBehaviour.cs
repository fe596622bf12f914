namespace Skelmoor;

/// <summary>Gets up on his own side, in another coat each time and with a tenth less health.</summary>
[BehaviourOf(CreatureType.h_glenn)]
public sealed class GlennBehaviour : HumanBehaviour
{
    protected override void ResurrectActions()
    {
        base.ResurrectActions();
        if (VisualType != CreatureType)
            Creature!.HealthPoints.Subtract(Creature.HealthPoints.Max / 10);
    }
}
