/*
 * Turns two trees of records, pages with pictures and figures with clips, into byte arrays and
 * back. The public Write methods open a writer through ToBytes and pass it down the overloads for
 * the nested records; ReadPictures and ReadFigures pass one reader down the same tree. The steps
 * share nothing but the stream's position, and no field names, type tags or version are stored, so
 * a field that is added, dropped or moved on one side shifts everything read after it. Change both
 * sides together and bake the files again.
 */
namespace Skelmoor.Engine;

/// <summary>
/// Writes and reads the baked records as plain numbers and strings in field order, because the game reads thousands before its first
/// frame. Each writer is next to its reader, which must match it.
/// </summary>
public static class BakedFiles
{
    public const string Pictures = "pictures.bin";
    public const string Figures = "figures.bin";

    /// <summary>Written for a clip that has no <see cref="BakedClip.LoopStart"/>.</summary>
    const float NoLoopStart = -1;

    public static byte[] Write(BakedPictures baked) => ToBytes(writer =>
    {
        // The array's element type selects the Write overload: the one for BakedPage here, the one
        // for BakedPicture on the next line.
        WriteArray(writer, baked.Pages, Write);
        WriteArray(writer, baked.Pictures, Write);
    });

    public static BakedPictures ReadPictures(byte[] file)
    {
        var reader = new BinaryReader(new MemoryStream(file));
        // C# evaluates arguments from left to right, so the pages are consumed before the
        // pictures, in the order written.
        return new BakedPictures(ReadArray(reader, ReadPage), ReadArray(reader, ReadPicture));
    }

    public static byte[] Write(BakedFigures baked) => ToBytes(writer =>
    {
        WriteArray(writer, baked.Figures, Write);
        WriteArray(writer, baked.Clips, Write);
    });

    public static BakedFigures ReadFigures(byte[] file)
    {
        var reader = new BinaryReader(new MemoryStream(file));
        return new BakedFigures(ReadArray(reader, ReadFigure), ReadArray(reader, ReadClip));
    }

    static void Write(BinaryWriter writer, BakedPage page)
    {
        writer.Write(page.Name);
        writer.Write(page.Width);
        writer.Write(page.Height);
    }

    /// <summary>
    /// Without argument names, the order of the record's parameters matters too: swapping Width and
    /// Height there would swap the values without a compile error.
    /// </summary>
    static BakedPage ReadPage(BinaryReader reader) => new(reader.ReadString(), reader.ReadInt32(), reader.ReadInt32());

    static void Write(BinaryWriter writer, BakedPicture picture)
    {
        writer.Write(picture.Name);
        writer.Write(picture.Page);
        writer.Write(picture.X);
        writer.Write(picture.Y);
        writer.Write(picture.Width);
        writer.Write(picture.Height);
        writer.Write(picture.PivotX);
        writer.Write(picture.PivotY);
        // Null and empty metadata both become a count of 0, which ReadPicture turns into null.
        WriteDictionary(writer, picture.Metadata, WriteNumbers);
        WriteArray(writer, picture.Columns, Write);
    }

    /// <summary>
    /// Named arguments are evaluated in the order they stand here, not in that of the record's
    /// parameters. This list must therefore follow the writer, while reordering the record's
    /// parameters alone does no harm.
    /// </summary>
    static BakedPicture ReadPicture(BinaryReader reader) => new(
        Name: reader.ReadString(),
        Page: reader.ReadInt32(),
        X: reader.ReadInt32(),
        Y: reader.ReadInt32(),
        Width: reader.ReadInt32(),
        Height: reader.ReadInt32(),
        PivotX: reader.ReadSingle(),
        PivotY: reader.ReadSingle(),
        Metadata: ReadDictionary(reader, ReadNumbers),
        Columns: ReadArray(reader, ReadColumn));

    static void Write(BinaryWriter writer, BakedColumn column)
    {
        writer.Write(column.Left);
        writer.Write(column.Top);
        writer.Write(column.Right);
        writer.Write(column.Bottom);
    }

    static BakedColumn ReadColumn(BinaryReader reader) => new(
        Left: reader.ReadInt32(),
        Top: reader.ReadInt32(),
        Right: reader.ReadInt32(),
        Bottom: reader.ReadInt32());

    static void Write(BinaryWriter writer, BakedFigure figure)
    {
        writer.Write(figure.Name);
        writer.Write(figure.Scale);
        writer.Write(figure.Elevation);
        writer.Write(figure.LegScale);
        writer.Write(figure.Radius);
        writer.Write(figure.BarHeight);
        writer.Write(figure.HeadX);
        writer.Write(figure.CorpseX);
        writer.Write(figure.IsClippedAtGround);
        writer.Write(figure.HasShadow);
        WriteArray(writer, figure.Bones, Write);
        WriteArray(writer, figure.Legs, Write);

        // An optional limb is written as an array of one or none.
        BakedLimb[] grip = figure.Grip == null ? [] : [figure.Grip];
        WriteArray(writer, grip, Write);
        WriteDictionary(writer, figure.States, Write);
        WriteDictionary(writer, figure.Rest, WriteNumber);
        writer.Write(figure.Rim);
    }

    /// <summary>
    /// Grip is null if its array is empty. Empty States come back as an empty dictionary, but an
    /// empty Rest comes back as null, so users of Rest must expect that.
    /// </summary>
    static BakedFigure ReadFigure(BinaryReader reader) => new(
        Name: reader.ReadString(),
        Scale: reader.ReadSingle(),
        Elevation: reader.ReadSingle(),
        LegScale: reader.ReadSingle(),
        Radius: reader.ReadSingle(),
        BarHeight: reader.ReadSingle(),
        HeadX: reader.ReadSingle(),
        CorpseX: reader.ReadSingle(),
        IsClippedAtGround: reader.ReadBoolean(),
        HasShadow: reader.ReadBoolean(),
        Bones: ReadArray(reader, ReadBone),
        Legs: ReadArray(reader, ReadLimb),
        Grip: ReadArray(reader, ReadLimb).FirstOrDefault(),
        States: ReadDictionary(reader, ReadState) ?? [],
        Rest: ReadDictionary(reader, ReadNumber),
        Rim: reader.ReadString());

    static void Write(BinaryWriter writer, BakedBone bone)
    {
        writer.Write(bone.Id);
        writer.Write(bone.Parent);
        writer.Write(bone.IgnoresParentAngle);
        writer.Write(bone.IsRequired);
        writer.Write(bone.PivotX);
        writer.Write(bone.PivotY);
        // A missing end takes up just a count of 0, which ReadOptionalNumbers turns back into
        // null. An empty array would come back as null too.
        WriteNumbers(writer, bone.End ?? []);
        WriteDictionary(writer, bone.Rest, WriteNumber);
    }

    static BakedBone ReadBone(BinaryReader reader) => new(
        Id: reader.ReadString(),
        Parent: reader.ReadInt32(),
        IgnoresParentAngle: reader.ReadBoolean(),
        IsRequired: reader.ReadBoolean(),
        PivotX: reader.ReadSingle(),
        PivotY: reader.ReadSingle(),
        End: ReadOptionalNumbers(reader),
        Rest: ReadDictionary(reader, ReadNumber));

    static void Write(BinaryWriter writer, BakedLimb limb)
    {
        WriteArray(writer, limb.BoneIndices, (to, bone) => to.Write(bone));
        writer.Write(limb.BendDirection);
    }

    static BakedLimb ReadLimb(BinaryReader reader)
    {
        // The indices must be read before the bend direction, because their count and values
        // precede it in the stream.
        int[] bones = ReadArray(reader, from => from.ReadInt32());
        return new BakedLimb(bones, BendDirection: reader.ReadInt32());
    }

    static void Write(BinaryWriter writer, BakedState state)
    {
        writer.Write(state.ClipIndex);
        writer.Write(state.Seconds);
    }

    static BakedState ReadState(BinaryReader reader) => new(reader.ReadInt32(), reader.ReadSingle());

    static void Write(BinaryWriter writer, BakedClip clip)
    {
        writer.Write(clip.Name);
        writer.Write(clip.Loop);
        writer.Write(clip.Stride);
        // A loop start of exactly -1 would be read back as null, so real ones must have another
        // value.
        writer.Write(clip.LoopStart ?? NoLoopStart);
        writer.Write(clip.IsClippedAtGround);
        WriteArray(writer, clip.Events, Write);
        // Counts are nested: two tracks with 3 and 1 keys are written as 2, name, 3, three keys,
        // name, 1, one key.
        WriteDictionary(writer, clip.Tracks, (to, keys) => WriteArray(to, keys, Write));
    }

    static BakedClip ReadClip(BinaryReader reader) => new(
        Name: reader.ReadString(),
        Loop: reader.ReadBoolean(),
        Stride: reader.ReadSingle(),
        LoopStart: ReadLoopStart(reader),
        IsClippedAtGround: reader.ReadBoolean(),
        Events: ReadArray(reader, ReadEvent),
        Tracks: ReadDictionary(reader, from => ReadArray(from, ReadKey)) ?? []);

    static float? ReadLoopStart(BinaryReader reader)
    {
        // The four bytes are consumed even if there is no loop start, so that the next field is
        // read from the right place.
        float seconds = reader.ReadSingle();
        // -1 is exact as a float and returns from the file unchanged, so comparing with == is
        // reliable.
        return seconds == NoLoopStart ? null : seconds;
    }

    static void Write(BinaryWriter writer, BakedEvent bakedEvent)
    {
        writer.Write(bakedEvent.Time);
        writer.Write(bakedEvent.IsEndOfMovement);
    }

    static BakedEvent ReadEvent(BinaryReader reader) => new(reader.ReadSingle(), reader.ReadBoolean());

    static void Write(BinaryWriter writer, BakedKey key)
    {
        writer.Write(key.Time);
        writer.Write(key.Value);
        // The enum's number is stored in one byte: values must stay within 0 to 255, and
        // renumbering KeyEase changes the meaning of files already baked.
        writer.Write((byte)key.Ease);
    }

    static BakedKey ReadKey(BinaryReader reader) => new(reader.ReadSingle(), reader.ReadSingle(), (KeyEase)reader.ReadByte());

    static void WriteNumber(BinaryWriter writer, float number) => writer.Write(number);

    static float ReadNumber(BinaryReader reader) => reader.ReadSingle();

    static void WriteNumbers(BinaryWriter writer, float[] numbers) => WriteArray(writer, numbers, WriteNumber);

    static float[] ReadNumbers(BinaryReader reader) => ReadArray(reader, ReadNumber);

    /// <summary>Returns null if no numbers were written.</summary>
    static float[]? ReadOptionalNumbers(BinaryReader reader)
    {
        float[] numbers = ReadNumbers(reader);
        return numbers.Length > 0 ? numbers : null;
    }

    static byte[] ToBytes(Action<BinaryWriter> write)
    {
        var stream = new MemoryStream();
        using (var writer = new BinaryWriter(stream))
            write(writer);

        // Disposing of the writer has flushed it and closed the stream; MemoryStream.ToArray still
        // works after that.
        return stream.ToArray();
    }

    static void WriteArray<T>(BinaryWriter writer, T[] items, Action<BinaryWriter, T> write)
    {
        // The count goes first, because ReadArray has no other way to know where the items end.
        writer.Write(items.Length);
        foreach (var item in items)
            write(writer, item);
    }

    static T[] ReadArray<T>(BinaryReader reader, Func<BinaryReader, T> read)
    {
        // If the data ends too early, BinaryReader throws EndOfStreamException, and a negative
        // count fails when the array is created. Neither yields a shorter array.
        int count = reader.ReadInt32();
        if (count == 0)
            return [];

        var items = new T[count];
        for (int i = 0; i < count; i++)
            items[i] = read(reader);

        return items;
    }

    static void WriteDictionary<T>(BinaryWriter writer, Dictionary<string, T>? items, Action<BinaryWriter, T> write)
    {
        // Null is written like an empty dictionary, so the difference is lost. Readers that need a
        // dictionary add "?? []".
        writer.Write(items?.Count ?? 0);

        foreach (var (name, item) in items ?? [])
        {
            writer.Write(name);
            write(writer, item);
        }
    }

    /// <summary>Returns null if nothing was written.</summary>
    static Dictionary<string, T>? ReadDictionary<T>(BinaryReader reader, Func<BinaryReader, T> read)
    {
        int count = reader.ReadInt32();
        if (count == 0)
            return null;

        var items = new Dictionary<string, T>(count);
        // C# evaluates the index before the right-hand side, so each name is read before its item,
        // as WriteDictionary wrote them. If a name occurred twice, the later item would win.
        for (int i = 0; i < count; i++)
            items[reader.ReadString()] = read(reader);

        return items;
    }
}
