namespace Skelmoor;

/// <summary>Passes three moments of an opening box on to the screen that shows it.</summary>
public sealed class LootPackEvents : Component
{
    /// <summary>The box begins to fade.</summary>
    public event Action FadeBegan = delegate { };

    /// <summary>The light around what was in it comes into view.</summary>
    public event Action ItemEffectAppearance = delegate { };

    /// <summary>The thing itself comes into view.</summary>
    public event Action ItemAppearance = delegate { };

    public void OnFadeIcon() => FadeBegan();

    public void OnItemEffectAppearance() => ItemEffectAppearance();

    public void OnItemAppearance() => ItemAppearance();
}
