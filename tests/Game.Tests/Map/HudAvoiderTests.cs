namespace Skelmoor.Tests;

public sealed class HudAvoiderTests : OnMapTest
{
    [Fact]
    public void A_price_under_a_button_moves_aside_and_can_be_clicked_there()
    {
        var map = MapController.Instance;
        Seconds(3);

        var screen = new Bounds(0, 0, Screen.Width, Screen.Height);
        var sign = map.Object.GetInChildren<HudAvoider>().First(it => screen.Contains(GetScreenPosition(it)));
        const float size = 40;
        var position = GetScreenPosition(sign) / ScreenUtils.GetZoomForHUD() - new Vector2(size / 2);
        // covers the price
        map.Hud.AddBlueButton("", TextAnchor.LowerLeft, position.X, position.Y, size, size);
        Seconds(2);

        int fuel = StaminaManager.Instance.Stamina;
        Hand.Tap(GetScreenPosition(sign).X, GetScreenPosition(sign).Y);
        Assert.Equal(fuel - WebConfigParams.Instance.StaminaSpendTile, StaminaManager.Instance.Stamina);

        Vector2 GetScreenPosition(Component it) => map.MainCamera.ToScreen(it.Object.WorldPosition.AsVector2());
    }

    [Fact]
    public void The_map_scrolls_the_next_tile_out_from_under_the_HUD_even_if_the_player_clicks_meanwhile()
    {
        var map = MapController.Instance;
        var next = TileUtils.GetCenter(TilesStorage.Instance.CellCollection.FindNextTile()!.Coord);
        var offset = new Vector2(-600, 0);
        map.MapScroller.ReplaceCameraToWorldPosition(next + offset);
        map.MapViewer.ShowNextTile();
        Frames(3);
        Hand.Tap(Screen.Width / 2, Screen.Height / 2);
        Seconds(3);

        // the area of the marker at the next tile
        var sign = HudAreas.ToScreen(Bounds.FromCenter(next + new Vector2(0, 15), new Vector2(60)), map.MainCamera);
        Assert.Equal(sign, sign.Intersect(new Bounds(0, 0, Screen.Width, Screen.Height)));
        Assert.False(map.HudAreas.Overlaps(sign));
    }
}
