namespace Skelmoor.Engine;

/// <summary>
/// Finds a picture or a plain colour that covers everything behind it, such as the blurred background of an open screen. Without a graphics
/// card, drawing the hidden scene would cost more than the screen itself.
/// </summary>
public sealed partial class SpriteBatch
{
    /// <summary>Whether something in this batch covers everything drawn before it.</summary>
    internal bool Covers(in View view) => FindCover(view) != null;

    /// <summary>Returns the index of the last opaque quad that fills the view, or null.</summary>
    int? FindCover(in View view)
    {
        int end = quadCount;
        for (int i = runs.Count - 1; i >= 0; i--)
        {
            var run = runs[i];
            bool canCover = run.Material == Material.Plain && run.Clip == Bounds.Infinite;
            if (canCover)
            {
                for (int quad = end - 1; quad >= run.First; quad--)
                {
                    var corners = vertices.AsSpan(quad * 4, 4);
                    bool isOpaque = corners[0].U == NoTexel || run.Texture is { IsOpaque: true };
                    if (isOpaque && Fills(corners, view))
                        return quad;
                }
            }

            end = run.First;
        }

        return null;
    }

    /// <summary>Whether a quad's tint is opaque and the quad covers all four corners of the view.</summary>
    static bool Fills(ReadOnlySpan<Vertex> corners, in View view)
    {
        // A pixel is drawn if its centre is covered, so a corner may be off by a fraction of a pixel.
        var edge = Vector2.One - new Vector2(0.5f / view.Width, 0.5f / view.Height);
        // One bit for each corner of the view.
        int coveredCorners = 0;
        foreach (ref readonly var corner in corners)
        {
            var position = Vector2.Transform(new Vector2(corner.X, corner.Y), view.ToClip);
            bool isOpaque = corner.Tint >> 24 == 255;
            bool isInside = MathF.Abs(position.X) < edge.X || MathF.Abs(position.Y) < edge.Y;
            if (!isOpaque || isInside)
                return false;

            int viewCorner = position.X > 0 ? 1 : 0;
            if (position.Y > 0)
                viewCorner += 2;

            coveredCorners |= 1 << viewCorner;
        }

        return coveredCorners == 0b1111;
    }
}
