namespace Skelmoor;

/// <summary>The cells on which the player places his defence for the arena.</summary>
public sealed class DefenceGrid : PlacementGrid
{
    /// <summary>
    /// Warns that a unit which only attacks barricades won't attack here. It may still be worth its price, because enemies chase it.
    /// </summary>
    protected override void OnPlaced(CreatureType unit)
    {
        if (UnitsManager.GetTemplate(unit).Targeting.IsEnemyBaseAttacker)
            Notify(Texts.Get("placing.decoy"));
    }
}
