namespace Skelmoor;

/// <summary>Rises again on his own side, in another skin each time and with nine tenths of his health.</summary>
[BehaviourOf(CreatureType.h_glenn)]
public sealed class GlennBehaviour : HumanBehaviour
{
    protected override void ResurrectActions()
    {
        base.ResurrectActions();
        // He may also climb out of the ground in his first life, and then has the look of his own type.
        if (VisualType != CreatureType)
            Creature.HealthPoints.Subtract(Creature.HealthPoints.Max / 10);
    }
}
