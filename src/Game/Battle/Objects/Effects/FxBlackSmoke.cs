namespace Skelmoor;

/// <summary>Smoke over what burns.</summary>
public sealed class FxBlackSmoke : Component
{
    /// <summary>No new smoke; what there is drifts away.</summary>
    public void Finish() => Object.Destroy();
}
