using Skelmoor.Skedra;

namespace Skelmoor.Debugging;

/// <summary>A box that is opened by taps.</summary>
sealed class BoxPage(Shop.Box box, int taps) : MapPage
{
    const float TapIntervalSeconds = 1.2f;

    public static new IEnumerable<NamedPage> Pages =>
    [
        new("box:shut", () => new BoxPage(Shop.Box.Shop_Box1, taps: 0)),
        new("box:strong", () => new BoxPage(Shop.Box.LegBox, taps: 0)),
        new("box:chests", () => new BoxPage(Shop.Box.HWBox, taps: 2)),
        new("box:open", () => new BoxPage(Shop.Box.LegBox, taps: 5)),
    ];

    public override double ScreenshotDelaySeconds => 2 + TapIntervalSeconds * taps;

    protected override void Open()
    {
        Shop.Instance.AddUnopenedPack(box, 1);
        // null if another screen is open
        if (Menus.Present<AssistantPackOpenMenu>(menu => menu.Init(box)) is { } menu)
            menu.RunRoutineOnSceneObject(CoTap(menu.Object.GetInChildren<Button>()[0]));
    }

    IEnumerator<float> CoTap(Button anywhere)
    {
        for (int i = 0; i < taps; i++)
        {
            yield return Timing.WaitForSeconds(TapIntervalSeconds);
            anywhere.Clicked?.Invoke();
        }
    }
}
