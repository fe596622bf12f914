namespace Skelmoor;

/// <summary>Which camera shows an object.</summary>
public static class SceneLayers
{
    public const int World = 0;

    /// <summary>The interface, over everything.</summary>
    public const int Interface = 5;
}
