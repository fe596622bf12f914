using System.IO.Compression;
using System.Security.Cryptography;
using System.Text;

namespace Skelmoor.Bake;

/// <summary>Joins the pictures of many drawings into one texture, or into as few as they need.</summary>
public sealed class PageBaker(string target, PictureStore store, Faults faults)
{
    /// <summary>Each page group that is as it was keeps its files: this one says from what they were made.</summary>
    static string NoteOf(string group) => $"{group}.pages";

    /// <param name="gap">texels between two pictures; half of them repeat each picture's own edge, so that pictures that are laid side by side don't show a seam</param>
    public BakedPictures Bake(string group, IReadOnlyList<Drawing> drawings, int gap)
    {
        byte[] key = Key(drawings, gap);
        string note = Path.Combine(store.Folder, NoteOf(group));
        if (ReadNote(note, key) is { } kept)
        {
            foreach (var drawing in drawings)
                store.Keep(drawing);
            return kept;
        }
        var pictures = drawings.AsParallel().AsOrdered().SelectMany(drawing => store.Get(drawing, faults)).ToArray();
        if (pictures.Length == 0)
            return new BakedPictures([], []);
        var baked = Join(group, pictures, gap);
        File.WriteAllBytes(note, [.. key, .. BakedFiles.Write(baked)]);
        return baked;
    }

    BakedPictures? ReadNote(string note, byte[] key)
    {
        if (!File.Exists(note))
            return null;
        byte[] content = File.ReadAllBytes(note);
        if (!content.AsSpan().StartsWith(key))
            return null;
        var baked = BakedFiles.ReadPictures(content[key.Length..]);
        return baked.Pages.All(page => File.Exists(FileOf(page.Name))) ? baked : null;
    }

    static byte[] Key(IReadOnlyList<Drawing> drawings, int gap)
    {
        string all = gap + string.Concat(drawings.Select(drawing => drawing.Key));
        return SHA256.HashData(Encoding.UTF8.GetBytes(all));
    }

    string FileOf(string page) => Path.Combine(target, page + ".page");

    BakedPictures Join(string group, Picture[] pictures, int gap)
    {
        // figures share parts with their skins and stand-ins: equal pictures lie on the page once
        var different = pictures.GroupBy(picture => Convert.ToHexString(SHA256.HashData(picture.Texels)) + picture.Width).Select(same => same.ToArray()).ToArray();
        var (places, sizes) = Shelves.Fill([.. different.Select(same => (same[0].Width, same[0].Height))], gap);
        var pages = sizes.Select((size, i) => new BakedPage(sizes.Length == 1 ? group : $"{group}-{i + 1}", size.Width, size.Height)).ToArray();
        Parallel.For(0, pages.Length, i => Write(pages[i], different.Zip(places).Where(it => it.Second.Page == i).Select(it => (it.First[0], it.Second)), gap / 2));
        var baked = different.Zip(places).SelectMany(it => it.First.Select(picture => new BakedPicture(picture.Name, it.Second.Page,
            it.Second.X, it.Second.Y, picture.Width, picture.Height, picture.PivotX, picture.PivotY, picture.Notes)));
        return new BakedPictures(pages, [.. baked.OrderBy(picture => picture.Name, StringComparer.Ordinal)]);
    }

    void Write(BakedPage page, IEnumerable<(Picture Picture, Shelves.Place Place)> pictures, int edge)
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
        using var file = new DeflateStream(File.Create(FileOf(page.Name)), CompressionLevel.Optimal);
        file.Write(texels);
    }
}
