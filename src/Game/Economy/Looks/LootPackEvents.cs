namespace Skelmoor;

/// <summary>Passes three moments of an opening box on to the screen that shows it.</summary>
public sealed class LootPackEvents : Component
{
    /// <summary>Raised when the box begins to fade.</summary>
    public event Action FadeBegan = delegate { };

    /// <summary>Raised when the light around its contents comes into view.</summary>
    public event Action ItemEffectAppearance = delegate { };

    /// <summary>Raised when the contents themselves come into view.</summary>
    public event Action ItemAppearance = delegate { };

    public void OnFadeIcon() => FadeBegan();

    public void OnItemEffectAppearance() => ItemEffectAppearance();

    public void OnItemAppearance() => ItemAppearance();
}
