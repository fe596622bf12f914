namespace Skelmoor.Tests;

public sealed class SpriteTests : WindowTest
{
    [Fact]
    public void A_sprite_stands_upright_at_its_place()
    {
        AddCamera();
        Show(Squares("rg", "bw"), 100, 50);
        var picture = Picture();
        Assert.Equal("00f", Hex(picture, 101, 51));
        Assert.Equal("fff", Hex(picture, 114, 51));
        Assert.Equal("f00", Hex(picture, 101, 64));
        Assert.Equal("0f0", Hex(picture, 114, 64));
        Assert.Equal("000", Hex(picture, 99, 51));
        Assert.Equal("000", Hex(picture, 101, 67));
    }
}
