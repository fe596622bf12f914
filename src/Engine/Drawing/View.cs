namespace Skelmoor.Engine;

/// <summary>The part of the window or of a target that is drawn to, in pixels, and the transformation to it.</summary>
/// <param name="ToClip">transforms units to clip space, from -1 to 1</param>
/// <param name="X">from the left; Y is measured up from the lower edge of the window, but down from the upper edge of a target</param>
/// <param name="Overlay">how much medium tones of red, green and blue are brightened, or darkened if negative; usually from -1 to 1</param>
readonly record struct View(Matrix3x2 ToClip, int X, int Y, int Width, int Height, Vector3 Overlay)
{
    /// <summary>Maps an area of the world to part of the window.</summary>
    public static View ForWindow(Bounds worldArea, int x, int y, int width, int height, Vector3 overlay = default) =>
        new(CreateToClip(worldArea, up: 1), x, y, width, height, overlay);

    /// <summary>Maps an area of the world to part of a target. Its rows run down, so the picture is drawn upside down.</summary>
    public static View ForTarget(Bounds worldArea, int x, int y, int width, int height, Vector3 overlay = default) =>
        new(CreateToClip(worldArea, up: -1), x, y, width, height, overlay);

    static Matrix3x2 CreateToClip(Bounds worldArea, int up)
    {
        var scale = new Vector2(2 / worldArea.Width, up * 2 / worldArea.Height);
        return new Matrix3x2(scale.X, 0, 0, scale.Y, -worldArea.Center.X * scale.X, -worldArea.Center.Y * scale.Y);
    }

    /// <summary>Returns the pixels of this view that an area of the world covers.</summary>
    public (int X, int Y, int Width, int Height) GetPixels(Bounds area)
    {
        var one = Vector2.Transform(new Vector2(Limit(area.Left), Limit(area.Bottom)), ToClip);
        var other = Vector2.Transform(new Vector2(Limit(area.Right), Limit(area.Top)), ToClip);
        // A target is upside down, so either corner may be the lower one.
        var low = Vector2.Clamp(Vector2.Min(one, other), -Vector2.One, Vector2.One);
        var high = Vector2.Clamp(Vector2.Max(one, other), -Vector2.One, Vector2.One);

        int left = (int)MathF.Round((low.X + 1) / 2 * Width);
        int bottom = (int)MathF.Round((low.Y + 1) / 2 * Height);
        int right = (int)MathF.Round((high.X + 1) / 2 * Width);
        int top = (int)MathF.Round((high.Y + 1) / 2 * Height);
        return (X + left, Y + bottom, right - left, top - bottom);
    }

    /// <summary>Replaces an infinite side with a finite number that can be multiplied.</summary>
    static float Limit(float side) => Math.Clamp(side, -1e9f, 1e9f);
}
