namespace Skelmoor;

// The rest of this class is in the Battle folder.
public sealed partial class WaterManager
{
    /// <summary>What units and items are paid with in battle.</summary>
    public enum Resource { Water, Rage }
}

/// <summary>A price in battle: water or rage, never both.</summary>
public class CreatureCost
{
    public int Water { get; protected set; }
    public int Rage { get; protected set; }
    public WaterManager.Resource Resource { get; }

    public int Amount => Water != 0 ? Water : Rage;

    public CreatureCost(int waterCost, int rageCost)
    {
        bool hasOneResource = (waterCost != 0) != (rageCost != 0);
        if (!hasOneResource)
            throw new InvalidOperationException($"the price is water or rage, not {waterCost} and {rageCost}");

        Water = waterCost;
        Rage = rageCost;
        Resource = waterCost != 0 ? WaterManager.Resource.Water : WaterManager.Resource.Rage;
    }

    /// <summary>A price in this resource, which may be 0.</summary>
    public CreatureCost(WaterManager.Resource resource, int amount)
    {
        Resource = resource;
        Water = resource == WaterManager.Resource.Water ? amount : 0;
        Rage = resource == WaterManager.Resource.Rage ? amount : 0;
    }
}
