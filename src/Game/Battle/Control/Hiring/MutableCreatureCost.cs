namespace Skelmoor;

/// <summary>A price that may change during the battle. All holders share the object, and listeners are notified.</summary>
public sealed class MutableCreatureCost(WaterManager.Resource resource, int amount) : CreatureCost(resource, amount)
{
    /// <param name="sender">the object that changed it</param>
    public delegate void CostChanged(MutableCreatureCost cost, object? sender, int oldAmount);

    public event CostChanged Changed = delegate { };

    public void ChangeCost(int newValue, object? sender)
    {
        int oldAmount = Amount;
        switch (Resource)
        {
            case WaterManager.Resource.Water:
                Water = newValue;
                break;
            case WaterManager.Resource.Rage:
                Rage = newValue;
                break;
            default:
                throw new InvalidOperationException($"Unknown resource: {Resource}");
        }

        Changed(this, sender, oldAmount);
    }
}
