namespace Skelmoor;

/// <summary>Which camera shows an object. Cameras that see one layer alone have its number as their order.</summary>
public static class SceneLayers
{
    public const int World = 0;

    /// <summary>The interface, over the world.</summary>
    public const int Interface = 5;

    /// <summary>What is only put together to be photographed.</summary>
    public const int Studio = 6;

    /// <summary>Not seen itself: it bends the picture of a battle.</summary>
    public const int Displacement = 7;

    /// <summary>Covers the scene that isn't ready yet.</summary>
    public const int Loading = 19;

    /// <summary>Black, while one scene follows another.</summary>
    public const int Curtain = 20;

    /// <summary>The picture with which the program begins stays until there is another one.</summary>
    public const int Splash = 21;

    /// <summary>A word from a sponsor, over whichever screen asked for it.</summary>
    public const int Advert = 25;

    /// <summary>What must be said whatever happens, over everything.</summary>
    public const int Alert = 30;
}
