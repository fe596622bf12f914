namespace Skelmoor.Tests;

public sealed class LookTests : EngineTest
{
    sealed class WorldText : Graphic
    {
        public override bool IsText => true;

        protected internal override void Draw(SpriteBatch batch) { }
    }

    [Fact]
    public void Greyed_widgets_get_their_own_materials_back()
    {
        var own = new Material(Shaders.UINoTexture);
        var button = new SceneObject("button");
        var plate = button.Add<Image>();
        var icon = new SceneObject("icon", button, active: false).Add(new Image { Material = own });
        var label = new SceneObject("label", button).Add<WorldText>();

        Material?[] GetMaterials() => [plate.Material, icon.Material, label.Material];

        Disabler.SetUIElementGrayscale(button, false);
        Assert.Null(button.Get<MaterialGroupReplacer>());
        Disabler.SetUIElementGrayscale(button, true, Materials.UILocked);
        Assert.Equal([Materials.UILocked, Materials.UILocked, Materials.UITextV2GrayscaleGreenish], GetMaterials());

        // A widget that is grey already keeps its shade until it is changed explicitly.
        Disabler.SetUIElementGrayscale(button, true, Materials.UIGrayscaleGreenish);
        Assert.Same(Materials.UILocked, plate.Material);
        button.Require<MaterialGroupReplacer>().Material = Materials.UIGrayscaleGreenish;
        Assert.Same(Materials.UIGrayscaleGreenish, icon.Material);

        Disabler.SetUIElementGrayscale(button, false);
        Assert.Equal([null, own, null], GetMaterials());
    }

    [Theory]
    [InlineData("ff8000", "ff8000ff")]
    [InlineData("#ff800080", "ff800080")]
    [InlineData("0 255  0 128", "00ff0080")]
    [InlineData("green", null)]
    [InlineData("1 2 3", null)]
    [InlineData("1 2 3 256", null)]
    public void Colours_are_read_from_digits_or_numbers(string text, string? hex)
    {
        if (hex == null)
            Assert.Throws<FormatException>(() => Colors.Parse(text));
        else
            Assert.Equal(Color.FromHex(hex), Colors.Parse(text));
    }

    /// <summary>Grey stays grey at any angle, and pure red becomes pure green after a third of a turn.</summary>
    /// <param name="rows">how much red, green and blue each new colour takes from the old ones, rounded</param>
    [Theory]
    [InlineData(0, "100 010 001")]
    [InlineData(120, "001 100 010")]
    [InlineData(240, "010 001 100")]
    public void The_hue_shader_turns_colours_round_the_colour_wheel(float degrees, string rows)
    {
        var (red, green, blue) = HueShader.GetMatrixRows(degrees);

        string Digits(Vector3 row) => $"{MathF.Round(MathF.Abs(row.X))}{MathF.Round(MathF.Abs(row.Y))}{MathF.Round(MathF.Abs(row.Z))}";

        Assert.Equal(rows, $"{Digits(red)} {Digits(green)} {Digits(blue)}");
        Assert.Equal(1, Vector3.Dot(red, Vector3.One), 0.002f);
        Assert.Equal(1, Vector3.Dot(blue, Vector3.One), 0.002f);
    }

    [Fact]
    public void A_flash_can_be_restarted_and_leaves_the_picture_unchanged()
    {
        var image = new SceneObject("image").Add<Image>();
        var blinker = image.Object.Add<Blinker>();
        blinker.Blink();
        Frames(12);
        Assert.InRange(image.Mix.A, 0.01f, 0.5f);
        blinker.Blink();
        Assert.Equal(1, image.Mix.A);
        Frames(12);
        Assert.True(image.Mix.A > 0);
        Frames(10);
        Assert.Equal(0, image.Mix.A);
    }
}
