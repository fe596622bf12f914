namespace Skelmoor.Debugging;

/// <summary>Two buttons on the map: one gives the next rank, the other lowers the frame rate.</summary>
sealed class CanvasDebug : Component
{
    const int LowFps = 20;

    static CanvasDebug? instance;

    // static, because the low rate is mostly tried out in battles, where this object doesn't exist
    static int highFpsToRestore;
    static bool isFpsLow;

    public static bool IsShown => instance.Exists();

    static string FpsCaption => isFpsLow ? "Low fps: ON" : "Low fps";

    public static void Show(bool isShown)
    {
        if (!isShown)
            instance?.Object.Destroy();
        else if (!IsShown)
            instance = MapController.Instance.CanvasHUD.AddStretched("developer").Object.Add<CanvasDebug>();
    }

    protected override void OnCreate()
    {
        var rank = RankStorage.Instance;
        var rankButton = Object.AddBlueButton("Test", TextAnchor.MiddleRight, -4, 18, 60, 30, size: 10);
        rankButton.Clicked = () => rank.AddXP(rank.RequiredXP - rank.XP);

        var fpsButton = Object.AddBlueButton(FpsCaption, TextAnchor.MiddleRight, -4, -18, 60, 30, size: 10);
        fpsButton.Clicked = () =>
        {
            ToggleLowFps();
            fpsButton.Text.Text = FpsCaption;
        };
    }

    static void ToggleLowFps()
    {
        isFpsLow = !isFpsLow;
        if (isFpsLow)
            highFpsToRestore = FpsManager.Instance.HighFPS;

        FpsManager.Instance.DebugOverrideHighFPS(isFpsLow ? LowFps : highFpsToRestore);
    }
}
