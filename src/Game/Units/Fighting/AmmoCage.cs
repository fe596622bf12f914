namespace Skelmoor;

/// <summary>A magazine.</summary>
public sealed class AmmoCage(int ammoOnReload)
{
    /// <summary>What a special power makes of the magazine.</summary>
    int? customAmmoOnReload;

    public int Current { get; private set; } = ammoOnReload;
    public int ConfigAmmoOnReload { get; } = ammoOnReload;
    public int AmmoOnReload => customAmmoOnReload ?? ConfigAmmoOnReload;

    public bool IsReloaded() => Current == AmmoOnReload;

    public bool CanSpendAmmo(int count) => Current >= count;

    public void SpendAmmo(int count)
    {
        if (CanSpendAmmo(count))
            Current -= count;
    }

    public void Reload(int count) => Current = count;

    /// <param name="count">none for the configured number</param>
    /// <param name="setCurrent">fills it up, too</param>
    public void SetAmmoOnReload(int? count, bool setCurrent)
    {
        customAmmoOnReload = count;
        Current = Math.Clamp(setCurrent ? count ?? Current : Current, 0, AmmoOnReload);
    }

    /// <summary>A full one of the same size.</summary>
    public AmmoCage Clone() => new(AmmoOnReload);
}
