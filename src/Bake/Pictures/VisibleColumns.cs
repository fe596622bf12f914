using System.Runtime.InteropServices;

namespace Skelmoor.Bake;

/// <summary>Divides a picture into columns, which leave out most of what is fully transparent.</summary>
static class VisibleColumns
{
    /// <summary>The width of the narrowest column, in texels.</summary>
    const int MinWidth = 32;

    /// <summary>How many transparent texels another column has to save. It costs about as much as drawing them.</summary>
    const int MinSaving = 1500;

    /// <summary>The width of the transparent border that is kept, because a reduced picture blends neighbouring texels.</summary>
    const int Border = 8;

    /// <summary>Returns the columns from left to right; a single one that covers the whole picture if others would save little.</summary>
    public static BakedColumn[] Find(Picture picture)
    {
        var columns = new List<BakedColumn>();
        for (int left = 0; left < picture.Width; left += MinWidth)
        {
            if (FindColumn(picture, left, Math.Min(left + MinWidth, picture.Width)) is not { } column)
                continue;

            if (columns.Count > 0 && GetArea(Join(columns[^1], column)) - GetArea(columns[^1]) - GetArea(column) < MinSaving)
                columns[^1] = Join(columns[^1], column);
            else
                columns.Add(column);
        }

        bool savesEnough = columns.Sum(GetArea) + MinSaving * columns.Count < picture.Width * picture.Height;
        return savesEnough ? [.. columns] : [new BakedColumn(0, 0, picture.Width, picture.Height)];
    }

    /// <summary>Returns the part of a column that isn't fully transparent, with a border; null if there is none.</summary>
    static BakedColumn? FindColumn(Picture picture, int left, int right)
    {
        int firstTexel = Math.Max(left - Border, 0);
        int lastTexel = Math.Min(right + Border, picture.Width);
        var texels = MemoryMarshal.Cast<byte, uint>(picture.Texels);
        int? top = null;
        int bottom = 0;
        for (int y = 0; y < picture.Height; y++)
        {
            var row = texels[(y * picture.Width + firstTexel)..(y * picture.Width + lastTexel)];
            if (!row.ContainsAnyExcept(0u))
                continue;

            top ??= y;
            bottom = y + 1;
        }

        if (top == null)
            return null;

        return new BakedColumn(left, Math.Max(top.Value - Border, 0), right, Math.Min(bottom + Border, picture.Height));
    }

    static BakedColumn Join(BakedColumn left, BakedColumn right) =>
        new(left.Left, Math.Min(left.Top, right.Top), right.Right, Math.Max(left.Bottom, right.Bottom));

    static int GetArea(BakedColumn column) => (column.Right - column.Left) * (column.Bottom - column.Top);
}
