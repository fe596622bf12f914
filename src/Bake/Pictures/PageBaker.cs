using System.Security.Cryptography;
using System.Text;

namespace Skelmoor.Bake;

/// <summary>Packs the pictures of many drawings into as few pages as possible.</summary>
sealed class PageBaker(BakedFolder target, BakeCache cache, PictureCache pictureCache)
{
    sealed record NamedPicture(string Name, Dictionary<string, float[]>? Metadata, Picture Picture);

    /// <summary>Returns a texture's pages. They are drawn only if something has changed.</summary>
    /// <param name="gap">
    /// texels between two pictures. Half of them repeat the picture's edge, so that no seam shows between pictures placed side by side.
    /// </param>
    public BakedPictures Bake(string group, IReadOnlyList<Drawing> drawings, int gap)
    {
        byte[] key = GetKey(drawings, gap);
        if (cache.Find(group, key) is { } known)
        {
            var cachedPictures = BakedFiles.ReadPictures(known);
            if (target.TryKeep([.. cachedPictures.Pages.Select(GetFile)]))
            {
                foreach (var drawing in drawings)
                    pictureCache.Keep(drawing);

                return cachedPictures;
            }
        }

        var namedPictures = Draw(drawings);
        // not cached, so that the next bake reports the same faults
        if (namedPictures.Length == 0 || namedPictures.Length < drawings.Sum(drawing => drawing.Pieces.Count))
            return new BakedPictures([], []);

        var bakedPictures = Pack(group, namedPictures, gap);
        target.RunAfterWrite(() => cache.Store(group, key, BakedFiles.Write(bakedPictures)));
        return bakedPictures;
    }

    /// <summary>Draws all pieces. Identical drawings are drawn once.</summary>
    NamedPicture[] Draw(IReadOnlyList<Drawing> drawings)
    {
        var drawnPictures = drawings.DistinctBy(drawing => drawing.Key).AsParallel()
            .Select(drawing => (drawing.Key, Pictures: pictureCache.Get(drawing).ToDictionary(picture => picture.Name)))
            .ToDictionary(it => it.Key, it => it.Pictures);

        var namedPictures = new List<NamedPicture>();
        foreach (var drawing in drawings)
        {
            foreach (var piece in drawing.Pieces)
            {
                if (drawnPictures[drawing.Key].TryGetValue(piece.Name, out var picture))
                    namedPictures.Add(new NamedPicture(drawing.Prefix + piece.Name, piece.Metadata, picture));
            }
        }

        return [.. namedPictures];
    }

    static byte[] GetKey(IReadOnlyList<Drawing> drawings, int gap)
    {
        var all = new StringBuilder().Append(gap);
        foreach (var drawing in drawings)
        {
            all.Append(drawing.Prefix).Append(drawing.Key);
            foreach (var (name, numbers) in drawing.Pieces.SelectMany(piece => piece.Metadata ?? []))
                all.Append(name).AppendJoin(' ', numbers);
        }

        return SHA256.HashData(Encoding.UTF8.GetBytes(all.ToString()));
    }

    static string GetFile(BakedPage page) => page.Name + ".page";

    BakedPictures Pack(string group, NamedPicture[] pictures, int gap)
    {
        // identical pictures are stored once, because many figures share parts
        var identicalPictures = pictures.GroupBy(it => GetContentKey(it.Picture)).ToArray();
        Picture[] uniquePictures = [.. identicalPictures.Select(identical => identical.First().Picture)];
        var (positions, sizes) = ShelfPacker.Pack([.. uniquePictures.Select(picture => (picture.Width, picture.Height))], gap);

        var pages = new BakedPage[sizes.Length];
        Parallel.For(0, pages.Length, i =>
        {
            string name = pages.Length == 1 ? group : $"{group}-{i + 1}";
            pages[i] = new BakedPage(name, sizes[i].Width, sizes[i].Height);
            var pagePictures = uniquePictures.Zip(positions).Where(it => it.Second.Page == i);
            target.WriteCompressed(GetFile(pages[i]), Paint(pages[i], pagePictures, gap / 2));
        });

        var baked = new List<BakedPicture>();
        foreach (var (identical, position) in identicalPictures.Zip(positions))
        {
            var columns = VisibleColumns.Find(identical.First().Picture);
            foreach (var (name, metadata, picture) in identical)
            {
                baked.Add(new BakedPicture(name, position.Page, position.X, position.Y,
                    picture.Width, picture.Height, picture.PivotX, picture.PivotY, metadata, columns));
            }
        }

        return new BakedPictures(pages, [.. baked.OrderBy(picture => picture.Name, StringComparer.Ordinal)]);
    }

    // with the width, because two plain pictures of different shape may have the same texels
    static string GetContentKey(Picture picture) => picture.Width + Convert.ToHexString(SHA256.HashData(picture.Texels));

    /// <param name="edge">width of the repeated edge around each picture, in texels</param>
    static byte[] Paint(BakedPage page, IEnumerable<(Picture Picture, ShelfPacker.Position Position)> pictures, int edge)
    {
        var texels = new byte[page.Width * page.Height * 4];
        foreach (var (picture, position) in pictures)
        {
            for (int y = -edge; y < picture.Height + edge; y++)
            {
                // above and below the picture, its first and last row are repeated
                int nearestRow = Math.Clamp(y, 0, picture.Height - 1);
                var row = picture.Texels.AsSpan(nearestRow * picture.Width * 4, picture.Width * 4);
                int lineStart = (position.Y + y) * page.Width + position.X - edge;
                var line = texels.AsSpan(lineStart * 4, (picture.Width + 2 * edge) * 4);
                row.CopyTo(line[(edge * 4)..]);

                // to the left and right, the first and last texel of the row
                for (int x = 0; x < edge; x++)
                {
                    row[..4].CopyTo(line[(x * 4)..]);
                    row[^4..].CopyTo(line[^((x + 1) * 4)..]);
                }
            }
        }

        return texels;
    }
}
