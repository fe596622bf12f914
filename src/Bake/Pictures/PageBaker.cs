using System.Security.Cryptography;
using System.Text;

namespace Skelmoor.Bake;

/// <summary>Joins the pictures of many drawings into one texture, or into as few as they need.</summary>
sealed class PageBaker(BakedFolder target, BakeCache cache, PictureStore store)
{
    sealed record Named(string Name, Dictionary<string, float[]>? Notes, Picture Picture);

    /// <param name="gap">
    /// texels between two pictures. Half of them repeat each picture's own edge, so that pictures that are laid side by side
    /// don't show a seam.
    /// </param>
    public BakedPictures Bake(string group, IReadOnlyList<Drawing> drawings, int gap)
    {
        byte[] key = Key(drawings, gap);
        if (cache.Find(group, key) is { } known)
        {
            var kept = BakedFiles.ReadPictures(known);
            if (target.Keeps([.. kept.Pages.Select(FileOf)]))
            {
                foreach (var drawing in drawings)
                    store.Keep(drawing);
                return kept;
            }
        }
        // skins and stand-ins share drawings
        var pictures = drawings.DistinctBy(drawing => drawing.Key).AsParallel().Select(drawing => (drawing.Key, Pictures: store.Get(drawing)))
            .ToDictionary(it => it.Key, it => it.Pictures.ToDictionary(picture => picture.Name));
        var named = drawings.SelectMany(drawing => drawing.Pieces.Where(piece => pictures[drawing.Key].ContainsKey(piece.Name))
            .Select(piece => new Named(drawing.Prefix + piece.Name, piece.Notes, pictures[drawing.Key][piece.Name]))).ToArray();
        if (named.Length == 0)
            return new BakedPictures([], []);
        var baked = Join(group, named, gap);
        cache.Store(group, key, BakedFiles.Write(baked));
        return baked;
    }

    static byte[] Key(IReadOnlyList<Drawing> drawings, int gap)
    {
        var all = new StringBuilder().Append(gap);
        foreach (var drawing in drawings)
        {
            all.Append(drawing.Prefix).Append(drawing.Key);
            foreach (var (name, numbers) in drawing.Pieces.SelectMany(piece => piece.Notes ?? []))
                all.Append(name).AppendJoin(' ', numbers);
        }
        return SHA256.HashData(Encoding.UTF8.GetBytes(all.ToString()));
    }

    static string FileOf(BakedPage page) => page.Name + ".page";

    BakedPictures Join(string group, Named[] pictures, int gap)
    {
        // equal pictures lie on the page once: many figures share parts
        var different = pictures.GroupBy(it => it.Picture.Width + Convert.ToHexString(SHA256.HashData(it.Picture.Texels))).Select(same => same.ToArray()).ToArray();
        var (places, sizes) = Shelves.Fill([.. different.Select(same => (same[0].Picture.Width, same[0].Picture.Height))], gap);
        var pages = sizes.Select((size, i) => new BakedPage(sizes.Length == 1 ? group : $"{group}-{i + 1}", size.Width, size.Height)).ToArray();
        Parallel.For(0, pages.Length, i =>
            target.Deflate(FileOf(pages[i]), Paint(pages[i], different.Zip(places).Where(it => it.Second.Page == i).Select(it => (it.First[0].Picture, it.Second)), gap / 2)));
        var baked = different.Zip(places).SelectMany(it => it.First.Select(same => new BakedPicture(same.Name, it.Second.Page,
            it.Second.X, it.Second.Y, same.Picture.Width, same.Picture.Height, same.Picture.PivotX, same.Picture.PivotY, same.Notes)));
        return new BakedPictures(pages, [.. baked.OrderBy(picture => picture.Name, StringComparer.Ordinal)]);
    }

    /// <param name="edge">so many texels round each picture repeat its edge</param>
    static byte[] Paint(BakedPage page, IEnumerable<(Picture Picture, Shelves.Place Place)> pictures, int edge)
    {
        var texels = new byte[page.Width * page.Height * 4];
        foreach (var (picture, place) in pictures)
            for (int y = -edge; y < picture.Height + edge; y++)
            {
                var row = picture.Texels.AsSpan(Math.Clamp(y, 0, picture.Height - 1) * picture.Width * 4, picture.Width * 4);
                var line = texels.AsSpan(((place.Y + y) * page.Width + place.X - edge) * 4, (picture.Width + 2 * edge) * 4);
                row.CopyTo(line[(edge * 4)..]);
                for (int x = 0; x < edge; x++)
                {
                    row[..4].CopyTo(line[(x * 4)..]);
                    row[^4..].CopyTo(line[^((x + 1) * 4)..]);
                }
            }
        return texels;
    }
}
