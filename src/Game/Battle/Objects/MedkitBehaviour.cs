namespace Skelmoor;

/// <summary>A Tea Urn on the road.</summary>
public sealed class MedkitBehaviour : Component;
