namespace Skelmoor;

/// <summary>Forwards three events of an opening box to its screen. No box uses this now.</summary>
public sealed class LootPackEvents : Component
{
    /// <summary>Raised when the box starts to fade.</summary>
    public event Action FadeBegan = delegate { };

    /// <summary>Raised when the light around its contents appears.</summary>
    public event Action ItemEffectAppearance = delegate { };

    /// <summary>Raised when the contents appear.</summary>
    public event Action ItemAppearance = delegate { };

    public void OnFadeIcon() => FadeBegan();

    public void OnItemEffectAppearance() => ItemEffectAppearance();

    public void OnItemAppearance() => ItemAppearance();
}
