namespace Skelmoor.Tests;

/// <summary>How cameras draw pictures on the screen.</summary>
public sealed class PictureTests : WindowTest
{
    [Fact]
    public void Order_then_depth_then_age_decides_which_picture_is_on_top()
    {
        AddCamera();

        var red = Squares("r");
        var green = Squares("g");

        // red is a little nearer
        Show(red, 0, 0, depth: 33.325f);
        Show(green, 0, 0, depth: 33.335f);

        // green is newer
        Show(red, 20, 0);
        Show(green, 20, 0);

        // an order counts more than any depth
        Show(red, 40, 0, depth: 50).Order = 1;
        Show(green, 40, 0, depth: -50);

        Show(red, 60, 0, depth: 50).Order = -105;
        Show(green, 60, 0, depth: 5000).Order = -104;

        var picture = TakeScreenshot();
        Assert.Equal("f00", Hex(picture, 4, 4));
        Assert.Equal("0f0", Hex(picture, 24, 4));
        Assert.Equal("f00", Hex(picture, 44, 4));
        Assert.Equal("0f0", Hex(picture, 64, 4));
    }

    [Fact]
    public void A_camera_shows_its_layers_from_its_place_at_its_zoom()
    {
        var back = AddCamera();
        back.Layers = 1 << 0;

        var front = AddCamera();
        front.Layers = 1 << 5;
        front.Background = null;
        front.Zoom = 2;
        front.Offset = new(10, 0);
        front.Order = -1;
        Show(Squares("r"), 600, 300);
        Show(Squares("g"), 600, 300).Object.Layer = 5;

        // 60 units left of the view's middle and 60 below it, at two pixels per unit
        Assert.Equal(new(640 - 2 * 60, 360 - 2 * 60), front.ToScreen(new(590, 300)));
        Assert.Equal(new(590, 300), front.ToWorld(new(520, 240)));

        var screenPosition = front.ToScreen(new(604, 304));
        // the older camera has a higher order, so it draws last and covers the other's picture
        Assert.Equal("000", Hex(TakeScreenshot(), (int)screenPosition.X, (int)screenPosition.Y));

        front.Order = 1;
        var picture = TakeScreenshot();
        Assert.Equal("0f0", Hex(picture, (int)screenPosition.X, (int)screenPosition.Y));
        Assert.Equal("f00", Hex(picture, 604, 304));
    }

    [Fact]
    public void A_render_target_holds_an_upright_picture()
    {
        var camera = AddCamera();
        camera.Enabled = false;
        camera.Background = null;
        Show(Squares("rg", "bw"), 640, 360);

        var target = new RenderTarget("target", 64, 32);
        InWindow(() => camera.Render(target));
        Frame.Reset();

        AddCamera().Background = new Color(0.2f, 0.2f, 0.2f);
        Show(target.Sprite, 100, 100);

        var picture = TakeScreenshot();
        Assert.Equal("f00", Hex(picture, 104, 112));
        Assert.Equal("0f0", Hex(picture, 112, 112));
        Assert.Equal("00f", Hex(picture, 104, 104));
        Assert.Equal("333", Hex(picture, 90, 104));
    }

    [Fact]
    public void An_overlay_colours_dark_parts_and_leaves_white()
    {
        var camera = AddCamera();
        camera.Background = new Color(0.4f, 0.4f, 0.4f);
        camera.OverlayColor = new Color(1, 0.5f, 0);
        Show(Squares("w"), 0, 0);
        Assert.Equal("666", Hex(TakeScreenshot(), 50, 50));

        camera.OverlayIntensity = 1;
        var picture = TakeScreenshot();
        Assert.Equal("c60", Hex(picture, 50, 50));
        Assert.Equal("fff", Hex(picture, 4, 4));

        camera.OverlayIntensity = 0.5f;
        Assert.Equal("963", Hex(TakeScreenshot(), 50, 50));
    }

    /// <summary>Two overlapping parts, like those of a figure, cut off at the ground, with a shadow.</summary>
    sealed class Doll(Sprite part) : Renderer
    {
        protected internal override bool HasShadow => true;

        protected internal override void Draw(SpriteBatch batch)
        {
            // The road hides what is below it.
            batch.ClipBelow(Object.WorldPosition.Y);
            batch.Draw(part, Matrix3x2.CreateTranslation(0, -4) * Object.World);
            batch.Draw(part, Matrix3x2.CreateTranslation(4, -4) * Object.World);
            batch.EndClipBelow();
        }

        protected internal override void DrawShadow(SpriteBatch batch) =>
            batch.Fill(new Bounds(-20, -2, 20, 2), Object.World, new Color(0, 0, 1).Premultiplied);
    }

    [Fact]
    public void A_frozen_figure_fades_as_one_picture()
    {
        AddCamera();

        var dolls = Enumerable.Range(0, 3).Select(i =>
            new SceneObject("doll") { Position = new(100 + i * 100, 100, 0) }.Add(new Doll(Squares("w")))).ToArray();
        dolls[1].Freeze();
        dolls[2].Freeze();
        dolls[0].Tint = Color.White.WithAlpha(0.6f);
        dolls[1].Tint = Color.White.WithAlpha(0.6f);
        dolls[2].Mix = new Color(1, 0, 0);

        var picture = TakeScreenshot();
        // where two parts overlap, a figure that isn't frozen is brighter
        Assert.Equal("999 ddd 999", $"{Hex(picture, 102, 103)} {Hex(picture, 106, 103)} {Hex(picture, 110, 103)}");
        Assert.Equal("999 999 999", $"{Hex(picture, 202, 103)} {Hex(picture, 206, 103)} {Hex(picture, 210, 103)}");
        Assert.Equal("f00", Hex(picture, 306, 103));
        Assert.Equal("009 009", $"{Hex(picture, 90, 100)} {Hex(picture, 190, 100)}");
        Assert.Equal("009", Hex(picture, 206, 98));

        dolls[1].Object.Position = new(200, 200, 0);
        Assert.Equal("999", Hex(TakeScreenshot(), 206, 203));
        dolls[1].Unfreeze();
        Assert.Equal("ddd", Hex(TakeScreenshot(), 206, 203));
    }

    [Fact]
    public void Shadows_are_drawn_behind_everything_on_the_road()
    {
        AddCamera();
        new SceneObject("near") { Position = new(100, 100, 0) }.Add(new Doll(Squares("w")));
        Show(Squares("r"), 84, 96, depth: 90);
        Show(Squares("g"), 112, 96, depth: 205);

        var picture = TakeScreenshot();
        Assert.Equal("f00", Hex(picture, 86, 100));
        Assert.Equal("00f", Hex(picture, 116, 100));
    }

    [Fact]
    public void A_blurred_picture_is_soft_and_in_place()
    {
        var camera = AddCamera();

        // the lower half is white, the upper one black
        Show(Squares("w"), 0, 0).Size = new(Screen.Width, 360);

        var blurredPicture = InWindow(() =>
        {
            var blur = new Blur(camera);
            foreach (var radius in new Vector2[] { new(1, 0), new(0, 1), new(2, 0), new(0, 2) })
                blur.ApplyPass(radius);

            return blur;
        });

        Frame.Reset();

        AddCamera();
        Show(blurredPicture.Sprite, 640, 360);

        var picture = TakeScreenshot();
        Assert.Equal("fff", Hex(picture, 640, 320));
        Assert.Equal("000", Hex(picture, 640, 400));
        Assert.InRange(picture[640, 360].R, 0.3f, 0.7f);
        Assert.InRange(picture[640, 350].R, 0.6f, 0.95f);
        InWindow(blurredPicture.Release);
    }

    [Fact]
    public void The_scene_is_drawn_again_as_soon_as_a_blurred_picture_no_longer_covers_all_of_it()
    {
        var scene = AddCamera();
        scene.Layers = 1 << 0;

        // the scene is still black, so this picture stays black
        var blurredPicture = InWindow(() => new Blur(scene));
        Show(Squares("g"), 0, 0).Size = new(Screen.Width, Screen.Height);

        var front = AddCamera();
        front.Layers = 1 << 5;
        front.Background = null;
        front.Order = 1;
        Show(Squares("r"), 100, 100, depth: -1).Object.Layer = 5;

        var cover = Show(blurredPicture.Sprite, 640, 360);
        cover.Object.Layer = 5;
        Assert.Equal("000 f00", Corner());

        cover.Tint = Color.White.WithAlpha(0.6f);
        Assert.Equal("060 f00", Corner());

        cover.Tint = Color.White;
        cover.Object.Position = new(648, 360, 0);
        Assert.Equal("0f0 f00", Corner());

        cover.Object.Position = new(640, 360, 0);
        cover.Object.Angle = 45;
        Assert.Equal("0f0 f00", Corner());
        InWindow(blurredPicture.Release);

        // the scene in the corner, and the red square in front
        static string Corner()
        {
            var picture = TakeScreenshot();
            return $"{Hex(picture, 4, 4)} {Hex(picture, 104, 104)}";
        }
    }
}
