namespace Skelmoor;

/// <summary>The cells on which the player seats his defence for the arena.</summary>
public sealed class DefenceGrid : PlacementGrid
{
    /// <summary>
    /// Tells the player that a unit which only attacks barricades will strike nobody here. It is worth its price all the same, because the
    /// others chase it.
    /// </summary>
    protected override void OnPlaced(CreatureType unit)
    {
        if (UnitsManager.TemplateOf(unit).Targeting.IsEnemyBaseAttacker)
            Tell(Texts.Get("placing.decoy"));
    }
}
