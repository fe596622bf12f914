using System.Collections.Concurrent;
using System.IO.Compression;

namespace Skelmoor.Bake;

/// <summary>Keeps what was drawn, so that only a changed drawing is drawn again.</summary>
public sealed class PictureStore
{
    const string Ending = ".drawing";

    public string Folder { get; }
    readonly ConcurrentDictionary<string, bool> used = [];

    public PictureStore(string folder)
    {
        Folder = folder;
        Directory.CreateDirectory(folder);
    }

    /// <summary>How many files were really drawn.</summary>
    public int Drawn => drawn;
    int drawn;

    public Picture[] Get(Drawing drawing, Faults faults)
    {
        string file = Path.Combine(Folder, drawing.Key + Ending);
        used[drawing.Key] = true;
        if (File.Exists(file))
            return Read(file);
        Interlocked.Increment(ref drawn);
        var pictures = drawing.Draw(faults);
        Write(file, pictures);
        return pictures;
    }

    public void Keep(Drawing drawing) => used[drawing.Key] = true;

    public void ForgetUnused()
    {
        foreach (string file in Directory.GetFiles(Folder, "*" + Ending))
            if (!used.ContainsKey(Path.GetFileNameWithoutExtension(file)))
                File.Delete(file);
    }

    static void Write(string file, Picture[] pictures)
    {
        string unfinished = file + ".part";
        using (var stream = new DeflateStream(File.Create(unfinished), CompressionLevel.Fastest))
        using (var writer = new BinaryWriter(stream))
        {
            writer.Write(pictures.Length);
            foreach (var picture in pictures)
            {
                writer.Write(picture.Name);
                writer.Write(picture.Width);
                writer.Write(picture.Height);
                writer.Write(picture.PivotX);
                writer.Write(picture.PivotY);
                writer.Write(picture.Notes?.Count ?? 0);
                foreach (var (name, values) in picture.Notes ?? [])
                {
                    writer.Write(name);
                    writer.Write(values.Length);
                    foreach (float value in values)
                        writer.Write(value);
                }
                writer.Write(picture.Texels);
            }
        }
        File.Move(unfinished, file, overwrite: true);
    }

    static Picture[] Read(string file)
    {
        using var reader = new BinaryReader(new DeflateStream(File.OpenRead(file), CompressionMode.Decompress));
        var pictures = new Picture[reader.ReadInt32()];
        for (int i = 0; i < pictures.Length; i++)
        {
            string name = reader.ReadString();
            int width = reader.ReadInt32();
            int height = reader.ReadInt32();
            float pivotX = reader.ReadSingle();
            float pivotY = reader.ReadSingle();
            int count = reader.ReadInt32();
            var notes = count == 0 ? null : new Dictionary<string, float[]>();
            for (int n = 0; n < count; n++)
            {
                string note = reader.ReadString();
                var values = new float[reader.ReadInt32()];
                for (int v = 0; v < values.Length; v++)
                    values[v] = reader.ReadSingle();
                notes![note] = values;
            }
            pictures[i] = new Picture(name, width, height, pivotX, pivotY, notes, reader.ReadBytes(width * height * 4));
        }
        return pictures;
    }
}
