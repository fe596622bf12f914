namespace Skelmoor.Tests;

/// <summary>What a canvas shows, and what a pointer hits there.</summary>
public sealed class CanvasTests : WindowTest
{
    /// <summary>Adds a canvas with two pixels per unit.</summary>
    static Canvas AddCanvas()
    {
        var camera = AddCamera();
        camera.Zoom = 2;

        var canvas = new SceneObject("canvas").Add<Canvas>();
        canvas.Camera = camera;
        canvas.ScaleFactor = 2;
        return canvas;
    }

    static Image AddImage(SceneObject parent, float x, float y, float width, float height, Sprite? sprite = null)
    {
        var image = new SceneObject("image", parent);
        var rect = image.Add<Rect>();
        rect.AnchorMin = Vector2.Zero;
        rect.AnchorMax = Vector2.Zero;
        rect.Pivot = Vector2.Zero;
        rect.AnchoredPosition = new(x, y);
        rect.SizeDelta = new(width, height);

        return image.Add(new Image { Sprite = sprite });
    }

    [Fact]
    public void A_sliced_picture_is_drawn_and_hit_only_inside_its_clip_rect()
    {
        var canvas = AddCanvas();
        var clipArea = AddImage(canvas.Object, 100, 100, 50, 40);
        clipArea.Color = new Color(0, 0, 1);
        clipArea.Object.Add<ClipRect>();

        var squares = Squares("rgb", "www", "bgr");
        var slicedSprite = new Sprite
        {
            Name = "sliced",
            Texture = squares.Texture,
            TextureArea = squares.TextureArea,
            Size = squares.Size,
            Pivot = squares.Pivot,
            Slice = (8, 8, 8, 8),
        };
        var panel = AddImage(clipArea.Object, 10, 10, 100, 20, slicedSprite);
        panel.Object.Add(new CanvasGroup { Opacity = 0.6f });

        var picture = TakeScreenshot();
        // the panel's lower edge is blue, green and red from left to right, on the blue clip area, which ends at pixel 300
        Assert.Equal("00f 00f 096 096 000", string.Join(' ', new[] { 216, 224, 250, 298, 302 }.Select(x => Hex(picture, x, 224))));
        // its middle is white
        Assert.Equal("99f", Hex(picture, 250, 240));

        Assert.Same(panel, CanvasWalk.Raycast(new(298, 240)));
        Assert.Null(CanvasWalk.Raycast(new(302, 240)));
        Assert.Same(clipArea, CanvasWalk.Raycast(new(210, 210)));

        panel.Object.Require<CanvasGroup>().BlocksRaycasts = false;
        Assert.Same(clipArea, CanvasWalk.Raycast(new(298, 240)));
    }

    [Fact]
    public void The_topmost_graphic_is_seen_and_touched()
    {
        var back = AddCanvas();
        var below = AddImage(back.Object, 0, 0, 40, 40);
        var above = AddImage(back.Object, 20, 0, 40, 40);
        below.Color = new(1, 0, 0);
        above.Color = new(0, 0, 1);

        // a sprite among graphics is drawn in hierarchy order, ignoring its own order
        var thing = new SceneObject("thing", below.Object) { Position = new(8, 8, 0) }.Add<SpriteRenderer>();
        thing.Sprite = Squares("ww");
        thing.Order = 100;

        var front = new SceneObject("front").Add(new Canvas { Camera = back.Camera, ScaleFactor = 2, Order = 1 });
        var part = new SceneObject("part", front.Object).Add<Canvas>();
        part.Object.Rect.Stretch();

        var cover = AddImage(part.Object, 50, 0, 40, 40);
        cover.Color = new(0, 1, 0);

        // a pixel each of the lower image, the sprite, the upper image and the cover
        string ReadPixels(Pixels picture) => string.Join(' ', new[] { 4, 36, 44, 104 }.Select(x => Hex(picture, x, 20)));

        Assert.Equal("f00 fff 00f 0f0", ReadPixels(TakeScreenshot()));
        Assert.Same(cover, CanvasWalk.Raycast(new(104, 20)));

        part.Enabled = false;
        Assert.Equal("f00 fff 00f 00f", ReadPixels(TakeScreenshot()));
        Assert.Same(above, CanvasWalk.Raycast(new(104, 20)));
        Assert.True(cover.IsActiveInScene);
    }
}
