namespace Skelmoor;

/// <summary>A gun's magazine.</summary>
public sealed class AmmoCage(int ammoOnReload)
{
    /// <summary>The size set by a special power; null without one.</summary>
    int? customAmmoOnReload;

    /// <summary>The bullets left.</summary>
    public int Current { get; private set; } = ammoOnReload;

    /// <summary>The configured size of the magazine, before special powers.</summary>
    public int ConfigAmmoOnReload { get; } = ammoOnReload;

    /// <summary>The size of the magazine.</summary>
    public int AmmoOnReload => customAmmoOnReload ?? ConfigAmmoOnReload;

    /// <summary>Whether the magazine is full.</summary>
    public bool IsReloaded() => Current == AmmoOnReload;

    public bool CanSpendAmmo(int count) => Current >= count;

    public void SpendAmmo(int count)
    {
        if (CanSpendAmmo(count))
            Current -= count;
    }

    public void Reload(int count) => Current = count;

    /// <param name="count">null for the configured size</param>
    /// <param name="setCurrent">whether a new size also fills the magazine</param>
    public void SetAmmoOnReload(int? count, bool setCurrent)
    {
        customAmmoOnReload = count;
        int newAmmo = setCurrent && count != null ? count.Value : Current;
        Current = Math.Clamp(newAmmo, 0, AmmoOnReload);
    }

    /// <summary>Returns a full magazine of the same size.</summary>
    public AmmoCage Clone() => new(AmmoOnReload);
}
