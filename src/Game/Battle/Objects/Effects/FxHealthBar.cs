namespace Skelmoor;

/// <summary>The small bar over somebody: health, and the shield before it.</summary>
public sealed class FxHealthBar : Component
{
    /// <summary>He is still getting up.</summary>
    public bool HiddenByPreparing { get; set; }
}
