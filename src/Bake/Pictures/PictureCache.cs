using System.Collections.Concurrent;
using System.IO.Compression;

namespace Skelmoor.Bake;

/// <summary>Draws pictures, or returns them from the cache.</summary>
sealed class PictureCache(BakeCache cache, Faults faults)
{
    /// <summary>The pictures of each drawing, by its key. Lazy, so that only one thread draws them.</summary>
    readonly ConcurrentDictionary<string, Lazy<Picture[]>> requestedPictures = [];

    int drawnCount;

    /// <summary>How many drawings weren't cached.</summary>
    public int DrawnCount => drawnCount;

    /// <summary>Returns the pictures of a drawing. Identical drawings in different textures are drawn only once.</summary>
    public Picture[] Get(Drawing drawing)
    {
        var lazyPictures = requestedPictures.GetOrAdd(drawing.Key, _ => new Lazy<Picture[]>(() => GetOrDraw(drawing)));
        var pictures = lazyPictures.Value;
        // faulty ones are drawn again, so that the faults are reported for every file
        return pictures.Length == drawing.Pieces.Count ? pictures : drawing.Draw(faults);
    }

    Picture[] GetOrDraw(Drawing drawing)
    {
        // the name is a hash of the drawing, so the entry needs no other key
        if (cache.Find(drawing.Key, []) is { } known)
            return Read(known);

        Interlocked.Increment(ref drawnCount);
        var pictures = drawing.Draw(faults);
        if (pictures.Length == drawing.Pieces.Count)
            cache.Store(drawing.Key, [], Write(pictures));

        return pictures;
    }

    public void Keep(Drawing drawing) => cache.Keep(drawing.Key);

    static byte[] Write(Picture[] pictures)
    {
        var content = new MemoryStream();
        using (var writer = new BinaryWriter(new DeflateStream(content, CompressionLevel.Fastest)))
        {
            writer.Write(pictures.Length);

            foreach (var picture in pictures)
            {
                writer.Write(picture.Name);
                writer.Write(picture.Width);
                writer.Write(picture.Height);
                writer.Write(picture.PivotX);
                writer.Write(picture.PivotY);
                writer.Write(picture.Texels);
            }
        }

        return content.ToArray();
    }

    static Picture[] Read(byte[] content)
    {
        using var reader = new BinaryReader(new DeflateStream(new MemoryStream(content), CompressionMode.Decompress));
        var pictures = new Picture[reader.ReadInt32()];
        for (int i = 0; i < pictures.Length; i++)
        {
            string name = reader.ReadString();
            int width = reader.ReadInt32();
            int height = reader.ReadInt32();
            float pivotX = reader.ReadSingle();
            float pivotY = reader.ReadSingle();
            byte[] texels = reader.ReadBytes(width * height * 4);
            pictures[i] = new Picture(name, width, height, pivotX, pivotY, texels);
        }

        return pictures;
    }
}
