/*
 * Draws small sprites made of coloured squares and compares single pixels of a screenshot with the
 * expected colours. Each test adds a camera first, which makes one unit one pixel with the origin
 * at the lower left, so that positions in the scene are also pixel positions. Sprites and
 * materials must be set up completely before TakeScreenshot, which renders on the window's thread.
 * Colours are compared as one hexadecimal digit per channel.
 */
namespace Skelmoor.Tests;

/// <summary>One picture at a time: place, colours, size.</summary>
public sealed class SpriteTests : WindowTest
{
    [Fact]
    public void A_sprite_is_drawn_upright_at_its_position_or_mirrored_there()
    {
        AddCamera();

        // Two by two squares of 8 units cover 100 to 116 across and 50 to 66 up, so the samples at
        // 104, 112, 54 and 62 hit the squares' centres.
        var sprite = Squares("rg", "bw");
        Show(sprite, 100, 50);
        Show(sprite, 200, 50).FlipX = true;
        Show(sprite, 300, 50).Object.Scale = new(-1, 1);

        var picture = TakeScreenshot();
        Assert.Equal(["f00 0f0", "00f fff"], Rows(picture, 104, 62, 112, 54));
        // Mirroring turns the sprite around its pivot, the lower left corner, so it now covers 184
        // to 200, left of its position.
        Assert.Equal(["0f0 f00", "fff 00f"], Rows(picture, 188, 62, 196, 54));
        Assert.Equal(["0f0 f00", "fff 00f"], Rows(picture, 288, 62, 296, 54));
        // These four points lie just outside the first sprite's corners.
        Assert.Equal(["000 000", "000 000"], Rows(picture, 98, 67, 118, 48));
    }

    /// <summary>
    /// Heights count from the bottom, so top is the larger number; the upper row comes first, as in
    /// Squares.
    /// </summary>
    static string[] Rows(Pixels picture, int left, int top, int right, int bottom) =>
    [
        $"{Hex(picture, left, top)} {Hex(picture, right, top)}",
        $"{Hex(picture, left, bottom)} {Hex(picture, right, bottom)}",
    ];

    /// <summary>Draws a white square on blue. The last two digits of tint and mix are opacities.</summary>
    [Theory]
    [InlineData("ffffffff", "00000000", false, "fff")]
    [InlineData("ff0000ff", "00000000", false, "f00")]
    [InlineData("ffffff99", "00000000", false, "99f")]
    [InlineData("ffffffff", "ff0000ff", false, "f00")]
    [InlineData("ffffffff", "00000099", false, "666")]
    [InlineData("ff0000ff", "00000000", true, "f0f")]
    [InlineData("ff000099", "00000000", true, "90f")]
    public void A_tint_multiplies_a_mix_blends_and_light_adds(string tint, string mix, bool isAdditive, string expectedColor)
    {
        // 99 is an opacity of 0.6: white over this blue gives 0.6, 0.6, 1, or "99f", and a black
        // mix leaves 0.4 of the white, or "666". Additive red keeps the blue below it: "90f" at
        // 0.6.
        AddCamera().Background = new Color(0, 0, 1);
        var renderer = Show(Squares("w"), 0, 0);
        renderer.Tint = Color.FromHex(tint);
        renderer.Mix = Color.FromHex(mix);
        renderer.IsAdditive = isAdditive;
        Assert.Equal(expectedColor, Hex(TakeScreenshot(), 4, 4));
    }

    [Fact]
    public void A_stretched_picture_keeps_its_edges_and_a_tiled_one_repeats()
    {
        AddCamera();

        var sprite = Squares("rgb", "www", "bgr");
        var slicedSprite = new Sprite
        {
            Name = "framed",
            Texture = sprite.Texture,
            TextureArea = sprite.TextureArea,
            Size = sprite.Size,
            Pivot = new(12, 12),
            Slice = (8, 8, 8, 8),
        };
        // The pivot is the centre, so the picture covers 50 to 150 across and 70 to 130 up. The
        // corners stay 8 units wide, and only the green between 58 and 142 stretches.
        Show(slicedSprite, 100, 100).Size = new(100, 60);

        var tiledRenderer = Show(sprite, 300, 100);
        tiledRenderer.Size = new(60, 20);
        tiledRenderer.Tiled = true;

        var picture = TakeScreenshot();
        Assert.Equal("f00 0f0 0f0 00f", Row(picture, 126, 54, 64, 130, 146));
        Assert.Equal("fff", Hex(picture, 100, 100));
        // The pattern repeats every 24 units, so 304, 328 and 352 all hit the blue square of its
        // lowest row. The third copy is cut off at 360, the top at 120.
        Assert.Equal("00f 0f0 f00 00f 00f", Row(picture, 102, 304, 312, 320, 328, 352));
        Assert.Equal("000", Hex(picture, 362, 102));
        Assert.Equal("000", Hex(picture, 304, 122));
    }

    /// <summary>Returns the colours of the pixels at this height and these horizontal positions.</summary>
    static string Row(Pixels picture, int y, params int[] positions) => string.Join(' ', positions.Select(x => Hex(picture, x, y)));

    [Fact]
    public void A_grey_material_takes_the_colour_out()
    {
        AddCamera();
        Show(Squares("g"), 0, 0).Material = Material.CreateGrey();
        Show(Squares("g"), 20, 0).Material = Material.CreateGrey(shade: new Color(1, 0, 0));
        Show(Squares("g"), 40, 0).Material = Material.CreateGrey(amount: 0);
        Show(Squares("g"), 60, 0);
        // Pure green becomes a grey of about 0.6, digit 9. The red shade leaves only its red
        // channel, and an amount of 0 leaves the green as it was.
        Assert.Equal("999 900 0f0 0f0", Row(TakeScreenshot(), 4, 4, 24, 44, 64));
    }

    [Fact]
    public void Values_of_a_materials_own_shader_start_at_zero()
    {
        AddCamera();
        const string code = "uniform vec4 _Sum; vec4 paint() { return vec4(plain().rgb + _Sum.rgb, 1); }";
        var blueMaterial = new Material(code);
        blueMaterial.Set("_Sum", new Color(0, 0, 1));
        Show(Squares("g"), 0, 0).Material = blueMaterial;
        // Same code, but _Sum is never set here: the plain green shows both the zero and that the
        // other material's blue doesn't carry over.
        Show(Squares("g"), 20, 0).Material = new Material(code);
        Assert.Equal("0ff 0f0", Row(TakeScreenshot(), 4, 4, 24));
    }
}
