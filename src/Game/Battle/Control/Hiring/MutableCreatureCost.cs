namespace Skelmoor;

/// <summary>A price that may change while the battle runs. All who hold it see the change, and listeners are told.</summary>
public sealed class MutableCreatureCost(WaterManager.Resource resource, int amount) : CreatureCost(resource, amount)
{
    /// <param name="sender">the object that changed it</param>
    public delegate void CostChanged(MutableCreatureCost cost, object? sender, int oldAmount);

    public event CostChanged Changed = delegate { };

    /// <summary>Changes the amount. It is still paid in the same resource.</summary>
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
