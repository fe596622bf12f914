namespace Skelmoor;

/// <summary>
/// The layers of objects, which determine the camera that draws them. A camera with a single layer uses its number as its order.
/// </summary>
public static class SceneLayers
{
    public const int World = 0;

    /// <summary>The interface, in front of the world.</summary>
    public const int UI = 5;

    /// <summary>Objects that are only drawn into a texture.</summary>
    public const int Offscreen = 6;

    /// <summary>Invisible objects that distort the picture of a battle.</summary>
    public const int Displacement = 7;

    /// <summary>The loading screen, in front of an unfinished scene.</summary>
    public const int Loading = 19;

    /// <summary>The black screen between two scenes.</summary>
    public const int Curtain = 20;

    public const int Splash = 21;

    /// <summary>Adverts, in front of the screen that requested them.</summary>
    public const int Advert = 25;

    /// <summary>Alerts, in front of everything.</summary>
    public const int Alert = 30;
}
