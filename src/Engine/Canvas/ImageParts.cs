namespace Skelmoor.Engine;

/// <summary>Draws the uncovered share of a picture.</summary>
static class ImageParts
{
    /// <summary>What is left of an area; a clock's hand leaves it whole.</summary>
    public static Area Cut(in Area area, ImageFill fill, float amount)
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
        SpriteBatch batch, Sprite sprite, Vector2 size, ImageFill fill, float amount, in Matrix3x2 place, uint tint, uint mix)
    {
        if (amount <= 0)
            return;
        if (fill is ImageFill.Clockwise or ImageFill.CounterClockwise)
            DrawRound(batch, sprite, size, fill, amount, place, tint, mix);
        else
            DrawStraight(batch, sprite, size, Cut(new Area(0, 0, size.X, size.Y), fill, amount), place, tint, mix);
    }

    /// <summary>Edges that keep their width do so here too, and are cut where the share ends.</summary>
    static void DrawStraight(
        SpriteBatch batch, Sprite sprite, Vector2 size, in Area shown, in Matrix3x2 place, uint tint, uint mix)
    {
        var (left, top, right, bottom) = sprite.Slice ?? default;
        float narrow = Math.Min(1, size.X / Math.Max(left + right, 1e-6f));
        float low = Math.Min(1, size.Y / Math.Max(top + bottom, 1e-6f));
        ReadOnlySpan<float> x = [0, left * narrow, size.X - right * narrow, size.X];
        ReadOnlySpan<float> y = [0, bottom * low, size.Y - top * low, size.Y];
        ReadOnlySpan<float> fromX = [0, left, sprite.Size.X - right, sprite.Size.X];
        ReadOnlySpan<float> fromY = [0, bottom, sprite.Size.Y - top, sprite.Size.Y];
        for (int i = 0; i < 9; i++)
        {
            int column = i % 3, row = i / 3;
            var cell = new Area(x[column], y[row], x[column + 1], y[row + 1]);
            var part = cell.Within(shown);
            if (part.Width <= 0 || part.Height <= 0)
                continue;
            var from = new Vector2(fromX[column], fromY[row]);
            var stretch = cell.Size / (new Vector2(fromX[column + 1], fromY[row + 1]) - from);
            var start = new Vector2(cell.Left, cell.Bottom);
            var low1 = from + (new Vector2(part.Left, part.Bottom) - start) / stretch;
            var high = from + (new Vector2(part.Right, part.Top) - start) / stretch;
            var way = Matrix3x2.CreateTranslation(-from) * Matrix3x2.CreateScale(stretch) * Matrix3x2.CreateTranslation(start) * place;
            batch.DrawPart(sprite, new Area(low1.X, low1.Y, high.X, high.Y), way, tint, mix);
        }
    }

    /// <summary>Eight triangles from the middle, each to the next corner or edge's middle; the last one is cut by the hand.</summary>
    static void DrawRound(
        SpriteBatch batch, Sprite sprite, Vector2 size, ImageFill fill, float amount, in Matrix3x2 place, uint tint, uint mix)
    {
        var way = Matrix3x2.CreateScale(size / sprite.Size) * place;
        var middle = sprite.Size / 2;
        int side = fill == ImageFill.Clockwise ? 1 : -1;
        const int parts = 8;
        float hand = Math.Min(amount, 1) * parts;
        for (int i = 0; i < hand; i++)
        {
            var from = OnRim(i, side) * middle + middle;
            var to = OnRim(Math.Min(i + 1, hand), side) * middle + middle;
            batch.DrawPart(sprite, middle, from, to, to, way, tint, mix);
        }
    }

    /// <summary>Where the hand meets the rim of a square from -1 to 1, counted in eighths of a turn from the top.</summary>
    static Vector2 OnRim(float eighths, int side)
    {
        var (sine, cosine) = MathF.SinCos(eighths * MathF.PI / 4);
        float reach = 1 / Math.Max(MathF.Abs(sine), MathF.Abs(cosine));
        return new Vector2(sine * side, cosine) * reach;
    }
}
