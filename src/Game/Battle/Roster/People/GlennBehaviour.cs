namespace Skelmoor;

/// <summary>Rises again on his own side, in another skin each time and with a tenth less health.</summary>
[BehaviourOf(CreatureType.h_glenn)]
public sealed class GlennBehaviour : HumanBehaviour
{
    protected override void ResurrectActions()
    {
        base.ResurrectActions();
        if (VisualType != CreatureType)
            Creature.HealthPoints.Subtract(Creature.HealthPoints.Max / 10);
    }
}
