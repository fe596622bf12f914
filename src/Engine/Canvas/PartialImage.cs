namespace Skelmoor.Engine;

/// <summary>Draws a partly filled picture; see <see cref="ImageFill"/>.</summary>
static class PartialImage
{
    /// <summary>Returns the visible part of an area, which is all of it for the clock fills.</summary>
    public static Bounds GetFilledArea(in Bounds area, ImageFill fill, float amount)
    {
        amount = Math.Clamp(amount, 0, 1);
        return fill switch
        {
            ImageFill.FromLeft => area with { Right = area.Left + area.Width * amount },
            ImageFill.FromRight => area with { Left = area.Right - area.Width * amount },
            ImageFill.FromBottom => area with { Top = area.Bottom + area.Height * amount },
            ImageFill.FromTop => area with { Bottom = area.Top - area.Height * amount },
            _ => area,
        };
    }

    public static void Draw(
        SpriteBatch batch, Sprite sprite, Vector2 size, ImageFill fill, float amount, in Matrix3x2 transform, uint tint, uint mix)
    {
        if (amount <= 0)
            return;

        if (fill is ImageFill.Clockwise or ImageFill.CounterClockwise)
        {
            DrawRadial(batch, sprite, size, fill, amount, transform, tint, mix);
            return;
        }

        var filledArea = GetFilledArea(new Bounds(0, 0, size.X, size.Y), fill, amount);
        DrawLinear(batch, sprite, size, filledArea, transform, tint, mix);
    }

    /// <summary>Draws the part of a picture inside an area. Edges that keep their width divide it into nine cells.</summary>
    static void DrawLinear(
        SpriteBatch batch, Sprite sprite, Vector2 size, in Bounds filledArea, in Matrix3x2 transform, uint tint, uint mix)
    {
        var (left, top, right, bottom) = sprite.Slice ?? default;
        // In an area that is too small for both edges, they shrink to fit. The tiny number avoids a division by zero.
        float squeezeX = Math.Min(1, size.X / Math.Max(left + right, 1e-6f));
        float squeezeY = Math.Min(1, size.Y / Math.Max(top + bottom, 1e-6f));

        // The edges between the cells, in the stretched picture and in the original.
        ReadOnlySpan<float> x = [0, left * squeezeX, size.X - right * squeezeX, size.X];
        ReadOnlySpan<float> y = [0, bottom * squeezeY, size.Y - top * squeezeY, size.Y];
        ReadOnlySpan<float> spriteX = [0, left, sprite.Size.X - right, sprite.Size.X];
        ReadOnlySpan<float> spriteY = [0, bottom, sprite.Size.Y - top, sprite.Size.Y];

        for (int i = 0; i < 9; i++)
        {
            int column = i % 3;
            int row = i / 3;
            var cell = new Bounds(x[column], y[row], x[column + 1], y[row + 1]);
            var part = cell.Intersect(filledArea);
            if (part.Width <= 0 || part.Height <= 0)
                continue;

            // The part is cut out of the original sprite, so its corners are converted back. The matrix then stretches it into the cell.
            var cellStart = new Vector2(cell.Left, cell.Bottom);
            var spriteStart = new Vector2(spriteX[column], spriteY[row]);
            var stretch = cell.Size / (new Vector2(spriteX[column + 1], spriteY[row + 1]) - spriteStart);
            var partStart = spriteStart + (new Vector2(part.Left, part.Bottom) - cellStart) / stretch;
            var partEnd = spriteStart + (new Vector2(part.Right, part.Top) - cellStart) / stretch;

            var spriteToCell =
                Matrix3x2.CreateTranslation(-spriteStart) * Matrix3x2.CreateScale(stretch) * Matrix3x2.CreateTranslation(cellStart);
            batch.DrawPart(sprite, new Bounds(partStart.X, partStart.Y, partEnd.X, partEnd.Y), spriteToCell * transform, tint, mix);
        }
    }

    /// <summary>Draws the sector that the clock hand has passed, as triangles from the middle to the edge.</summary>
    static void DrawRadial(
        SpriteBatch batch, Sprite sprite, Vector2 size, ImageFill fill, float amount, in Matrix3x2 transform, uint tint, uint mix)
    {
        var spriteToWorld = Matrix3x2.CreateScale(size / sprite.Size) * transform;
        var center = sprite.Size / 2;
        int direction = fill == ImageFill.Clockwise ? 1 : -1;

        // Each triangle spans 45 degrees, from a corner to the middle of an edge or the reverse.
        const int triangles = 8;
        float filledEighths = Math.Min(amount, 1) * triangles;
        for (int i = 0; i < filledEighths; i++)
        {
            var from = GetRimPoint(i, direction) * center + center;
            var to = GetRimPoint(Math.Min(i + 1, filledEighths), direction) * center + center;
            // A quad with two equal corners is a triangle.
            batch.DrawPart(sprite, center, from, to, to, spriteToWorld, tint, mix);
        }
    }

    /// <summary>Returns where the hand meets the edge of a square from -1 to 1, after this many eighths of a turn from the top.</summary>
    static Vector2 GetRimPoint(float eighths, int direction)
    {
        var (sine, cosine) = MathF.SinCos(eighths * MathF.PI / 4);
        float reach = 1 / Math.Max(MathF.Abs(sine), MathF.Abs(cosine));
        return new Vector2(sine * direction, cosine) * reach;
    }
}
