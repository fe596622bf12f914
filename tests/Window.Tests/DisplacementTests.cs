namespace Skelmoor.Tests;

public sealed class DisplacementTests : WindowTest
{
    const int LensLayer = 7;

    [Fact]
    public void A_lens_moves_the_picture_at_its_edges_and_nowhere_else()
    {
        var camera = AddCamera();
        camera.Layers = 1;
        camera.Object.Add(new DisplacementShader { Layer = LensLayer });
        Show(Squares("rrrrrrgggggg", "rrrrrrgggggg", "bbbbbbwwwwww", "bbbbbbwwwwww"), 100, 100);
        Assert.Equal("f00 0f0 00f 0f0", Probe());

        // the lens begins at x = 140, where it shows the picture from 26 pixels further right
        var lens = Show(Squares(".....wwwwwww", ".....wwwwwww", ".....wwwwwww", ".....wwwwwww"), 100, 100);
        lens.Object.Layer = LensLayer;
        Assert.Equal("0f0 0f0 fff 0f0", Probe());
        Assert.Equal("f00", Hex(TakeScreenshot(), 120, 124));

        lens.Object.Destroy();
        Assert.Equal("f00 0f0 00f 0f0", Probe());
    }

    /// <summary>Returns four colours: at the lens's left edge, within the lens, at its edge in the lower row, and further right.</summary>
    static string Probe()
    {
        var picture = TakeScreenshot();
        return $"{Hex(picture, 140, 124)} {Hex(picture, 152, 124)} {Hex(picture, 140, 108)} {Hex(picture, 170, 124)}";
    }
}
