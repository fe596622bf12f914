/*
 * Checks how a rectangle's edges follow from its anchors, pivot, position and size, and how a root
 * canvas takes its size from the screen. ToWorld turns shares of a rectangle into world positions,
 * which are compared with expected corners. The canvas test goes one step further, through the
 * camera to pixels.
 */
namespace Skelmoor.Tests;

public sealed class RectTests : EngineTest
{
    static SceneObject Add(SceneObject? parent, Vector2 position, Vector2 size)
    {
        var it = new SceneObject("rect", parent);
        var rect = it.Add<Rect>();
        rect.AnchoredPosition = position;
        rect.SizeDelta = size;
        return it;
    }

    /// <summary>
    /// Corners are the lower left and the upper right one. The parent reaches from 0,0 to 200,100, and anchors are shares of it.
    /// </summary>
    [Theory]
    [InlineData(0.5f, 0.5f, 0.5f, 0.5f, 0.5f, 0, 0, 20, 10, "90,45 110,55")]
    [InlineData(0, 0, 0, 0, 0, 5, 6, 20, 10, "5,6 25,16")]
    [InlineData(1, 1, 1, 1, 1, -5, -6, 20, 10, "175,84 195,94")]
    [InlineData(0, 0, 1, 1, 0.5f, 0, 0, 0, 0, "0,0 200,100")]
    [InlineData(0, 0, 1, 1, 0, 5, 5, -20, -10, "5,5 185,95")]
    [InlineData(0.25f, 1, 0.75f, 1, 0.5f, 0, -10, 0, 20, "50,80 150,100")]
    public void Edges_follow_the_anchors(
        float minX, float minY, float maxX, float maxY, float pivot, float x, float y, float width, float height, string corners)
    {
        // Without a parent, the position is that of the pivot, here the middle, so the rectangle
        // starts at 0,0.
        var parent = Add(null, new(100, 50), new(200, 100));
        var rect = Add(parent, new(x, y), new(width, height)).Rect;
        // Changing anchors and pivot keeps the position and size given before and moves the edges
        // instead. With anchors from 0.25 to 0.75 at the top, the width is 100 + 0 and the middle
        // lies 10 below the top, which gives 50,80 to 150,100.
        rect.AnchorMin = new(minX, minY);
        rect.AnchorMax = new(maxX, maxY);
        rect.Pivot = new(pivot);

        var lowerLeft = rect.ToWorld(Vector2.Zero);
        var upperRight = rect.ToWorld(Vector2.One);
        Assert.Equal(corners, $"{lowerLeft.X},{lowerLeft.Y} {upperRight.X},{upperRight.Y}");

        // setting the edges restores position and size
        var offsetMin = rect.OffsetMin;
        // Both offsets must be read before the reset, because they depend on the position and
        // size.
        var offsetMax = rect.OffsetMax;
        rect.AnchoredPosition = default;
        rect.SizeDelta = default;
        rect.OffsetMin = offsetMin;
        // Setting the upper right edges has to leave the lower left ones in place, or the size
        // would come out wrong.
        rect.OffsetMax = offsetMax;
        Assert.Equal((new Vector2(x, y), new Vector2(width, height)), (rect.AnchoredPosition, rect.SizeDelta));
    }

    [Fact]
    public void A_root_canvas_fills_the_picture_of_its_camera()
    {
        var camera = new SceneObject("camera") { Position = new(1000, 0, 0) }.Add(new Camera { Zoom = 4 });
        var canvas = new SceneObject("canvas").Add(new Canvas { Camera = camera, ScaleFactor = 2 });

        // 1280 x 720 pixels at two pixels per unit, whatever the camera's zoom
        Assert.Equal(new(640, 360), canvas.Object.Rect.Size);

        // Anchors and pivot at the upper right tie this rectangle to that corner of the canvas, so
        // it also shows whether the canvas lies in front of the camera, 1000 units from the
        // origin.
        var corner = Add(canvas.Object, default, new(10, 10)).Rect;
        corner.AnchorMin = Vector2.One;
        corner.AnchorMax = Vector2.One;
        corner.Pivot = Vector2.One;
        Assert.Equal(new(1280, 720), camera.ToScreen(corner.ToWorld(Vector2.One)));

        Screen.Fit(1600, 900);
        // The canvas takes on the new screen size in this frame: 1600 x 900 pixels at two per unit
        // are 800 x 450 units.
        Frames(1);
        Assert.Equal(new(800, 450), canvas.Object.Rect.Size);
        // 10 units, which are 20 pixels, from the upper right corner
        Assert.Equal(new(1600 - 20, 900 - 20), camera.ToScreen(corner.ToWorld(Vector2.Zero)));
    }
}
