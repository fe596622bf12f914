namespace Skelmoor;

/// <summary>
/// Calculates the zoom of the interface and cameras from the window size, and converts touches to positions on the road.
/// </summary>
public static class ScreenUtils
{
    public const int MinHUDHeight = 320;

    /// <summary>Depth of the road in units. It is seen at an angle: two units of depth are one unit of height on the screen.</summary>
    const float RoadDepth = 92;

    /// <summary>
    /// The maximum size of the visible road in units, because no more is painted, and the minimum size that fits bus and barricade.
    /// </summary>
    const int MaxRoadWidth = 780, MaxRoadHeight = 410, MinRoadWidth = 640, MinRoadHeight = 330;

    /// <summary>Height of a unit's chest, where the gunner aims.</summary>
    const float AimHeight = 30;

    /// <summary>Pixels that a finger covers on a screen of <see cref="DpiManager.BaseDPI"/>.</summary>
    const float FingerPixels = 80;

    /// <summary>Returns the smallest whole zoom at which no more than this many units are visible.</summary>
    /// <param name="minWidth">width of the painted scenery, in units</param>
    /// <param name="minHeight">height of the painted scenery, in units</param>
    public static int GetMinZoomForCamera(int minWidth, int minHeight) =>
        Math.Max(DivideRoundingUp(Screen.Width, minWidth), DivideRoundingUp(Screen.Height, minHeight));

    static int DivideRoundingUp(int pixels, int units) => (pixels - 1) / units + 1;

    /// <summary>Returns the zoom for backdrops, which are painted for 766 x 410 units.</summary>
    public static int GetZoomForBattleCamera() => GetMinZoomForCamera(766, 410);

    /// <summary>
    /// Returns the zoom for a road: a whole number, unless that would show too little of it. Very wide windows show more than the painted
    /// scenery, which repeats at the sides.
    /// </summary>
    public static float GetZoomForRoad()
    {
        int wholeZoom = GetMinZoomForCamera(MaxRoadWidth, MaxRoadHeight);
        float maxZoom = Math.Min(Screen.Width / (float)MinRoadWidth, Screen.Height / (float)MinRoadHeight);
        return Math.Min(wholeZoom, maxZoom);
    }

    public static float GetCameraOrthographicSize(float zoom) => Screen.Height / (2 * zoom);

    /// <summary>
    /// Returns the largest whole zoom that leaves the interface 320 units of height, or 288 if the window is 576 to 639 pixels high. From
    /// zoom 4 on, it also leaves 480 units of width.
    /// </summary>
    public static int GetZoomForHUD()
    {
        int baseHeight = Screen.Height is >= 576 and < 640 ? 288 : MinHUDHeight;
        int zoom = Math.Max(1, Screen.Height / baseHeight);
        if (zoom < 4)
            return zoom;

        while (zoom > 1 && Screen.Width / zoom < 480)
            zoom--;

        return zoom;
    }

    /// <summary>Returns the window's height in units of the interface.</summary>
    public static int GetHUDHeight() => Screen.Height / GetZoomForHUD();

    /// <summary>Returns the window's width in units of the interface.</summary>
    public static int GetHUDWidth() => Screen.Width / GetZoomForHUD();

    /// <summary>Returns how many units above the finger an item is held, so that the finger doesn't cover it.</summary>
    public static float GetFingerDistance() => DpiManager.DPI / DpiManager.BaseDPI * FingerPixels / GetZoomForBattleCamera();

    /// <summary>Converts a touch to a position on the road, and also to one clamped to the road and an item's range.</summary>
    public static void TouchPointToBattlePoint(
        Camera camera, Vector2 touchPoint, bool correctForFinger, out Vector3 clampedBattlePoint, out Vector3 nonclampedBattlePoint,
        float itemMinDistX, float itemMaxDistX, float battleY)
    {
        var world = camera.ToWorld(touchPoint);
        if (correctForFinger)
            world.Y += GetFingerDistance();

        nonclampedBattlePoint = new Vector3(world.X, battleY, 2 * (world.Y - battleY));
        clampedBattlePoint = new Vector3(
            Math.Clamp(world.X, itemMinDistX, itemMaxDistX), battleY, Math.Clamp(nonclampedBattlePoint.Z, 0, RoadDepth));
    }

    /// <summary>Converts a touch on a unit's chest to the unit's position on the road.</summary>
    public static void ScreenToBattlePointForBillManualShoot(Camera camera, Vector2 touchPoint, out Vector3 battlePoint)
    {
        var world = camera.ToWorld(touchPoint);
        battlePoint = new Vector3(world.X, 0, Math.Clamp((world.Y - AimHeight) * 2, 0, RoadDepth));
    }
}
