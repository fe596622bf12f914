using Skelmoor.Skedra;

namespace Skelmoor.Debugging;

/// <summary>A box that is opened by taps.</summary>
sealed class BoxPage(Shop.Box box, int tapCount) : MapPage
{
    const float TapIntervalSeconds = 1.2f;

    public static new IEnumerable<NamedPage> Pages =>
    [
        new("box:shut", () => new BoxPage(Shop.Box.Shop_Box1, tapCount: 0)),
        new("box:strong", () => new BoxPage(Shop.Box.LegBox, tapCount: 0)),
        new("box:chests", () => new BoxPage(Shop.Box.HWBox, tapCount: 1)),
        new("box:open", () => new BoxPage(Shop.Box.LegBox, tapCount: 4)),
    ];

    public override double ScreenshotDelaySeconds => 2 + TapIntervalSeconds * tapCount;

    protected override void Open()
    {
        Shop.Instance.AddUnopenedPack(box, 1);
        // null if another screen is open
        if (Menus.Present<AssistantPackOpenMenu>(menu => menu.Init(box)) is { } menu)
            menu.RunRoutineOnSceneObject(CoTap(menu.Object.GetInChildren<Button>()[0]));
    }

    IEnumerator<float> CoTap(Button button)
    {
        for (int i = 0; i < tapCount; i++)
        {
            yield return Timing.WaitForSeconds(TapIntervalSeconds);
            button.Clicked?.Invoke();
        }
    }
}
