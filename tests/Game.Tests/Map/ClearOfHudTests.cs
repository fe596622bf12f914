namespace Skelmoor.Tests;

public sealed class ClearOfHudTests : OnMapTest
{
    [Fact]
    public void A_price_under_a_button_moves_aside_and_is_clicked_there()
    {
        var map = MapController.Instance;
        Seconds(3);
        var sign = map.Object.GetInChildren<ClearOfHud>().First(it => new Area(0, 0, Screen.Width, Screen.Height).Contains(Seen(it)));
        const float size = 40;
        var place = Seen(sign) / ScreenUtils.GetZoomForHUD() - new Vector2(size / 2);
        map.Hud.AddBlueButton("", TextAnchor.LowerLeft, place.X, place.Y, size, size);
        Seconds(2);

        int fuel = StaminaManager.Instance.Stamina;
        Hand.Tap(Seen(sign).X, Seen(sign).Y);
        Assert.Equal(fuel - WebConfigParams.Instance.StaminaSpendTile, StaminaManager.Instance.Stamina);

        Vector2 Seen(Component it) => map.MainCamera.ToScreen(it.Object.WorldPosition.AsVector2());
    }
}
