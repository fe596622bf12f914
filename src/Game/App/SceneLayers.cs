namespace Skelmoor;

/// <summary>The layers of objects, which decide which camera shows them. A camera for a single layer has its number as its order.</summary>
public static class SceneLayers
{
    public const int World = 0;

    /// <summary>The interface, over the world.</summary>
    public const int Interface = 5;

    /// <summary>Objects that are only made to be drawn into a picture.</summary>
    public const int Studio = 6;

    /// <summary>Objects that aren't seen themselves, but distort the picture of a battle.</summary>
    public const int Displacement = 7;

    /// <summary>The loading screen, over a scene that isn't ready yet.</summary>
    public const int Loading = 19;

    /// <summary>The black between two scenes.</summary>
    public const int Curtain = 20;

    /// <summary>The picture with which the program begins.</summary>
    public const int Splash = 21;

    /// <summary>Adverts, over the screen that asked for one.</summary>
    public const int Advert = 25;

    /// <summary>Alerts, over everything.</summary>
    public const int Alert = 30;
}
