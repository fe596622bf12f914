/*
 * Converts lists of decks to and from a compact binary layout, in which a byte with the count
 * precedes the entries of each list. Reading and writing methods come in pairs for the whole list,
 * a deck and a unit, and both sides of a pair must handle the same fields in the same order. A
 * single deck can also travel as Base64 text. Malformed input surfaces as exceptions that
 * IsMalformed recognizes, and TryUnpack turns those into false.
 */
using System.Diagnostics.CodeAnalysis;
using System.Text;

namespace Skelmoor.Services.KORVDex;

/// <summary>The decks with which others won one mission, and their binary format. All numbers are single bytes.</summary>
public sealed record TopDecks(IReadOnlyList<TopDecks.Deck> Decks)
{
    /// <summary>
    /// The stored byte is one less than the number of stars: three stars are written as 2.
    /// </summary>
    public enum StarsEnum : byte { One, Two, Three }

    /// <param name="Type">the number of a creature type</param>
    public sealed record Unit(byte Type, byte Level, byte Skin)
    {
        public static Unit ReadFromStream(BinaryReader reader) => new(reader.ReadByte(), reader.ReadByte(), reader.ReadByte());

        public void WriteToStream(BinaryWriter writer) => writer.Write([Type, Level, Skin]);
    }

    /// <param name="PvpRank">0 for none</param>
    /// <param name="Buffs">the number of each buff, by type</param>
    public sealed record Deck(string Nick, byte PvpRank, IReadOnlyList<Unit> Units, SortedDictionary<byte, byte> Buffs, StarsEnum Stars)
    {
        public static Deck ReadFromStream(BinaryReader reader)
        {
            string nick = reader.ReadString();
            byte pvpRank = reader.ReadByte();
            var units = ReadList(reader, Unit.ReadFromStream);
            var buffs = new SortedDictionary<byte, byte>();
            // The count is read once, before the pairs. If a type occurs twice, its last number
            // wins.
            for (int count = reader.ReadByte(); count > 0; count--)
            {
                byte type = reader.ReadByte();
                buffs[type] = reader.ReadByte();
            }

            var stars = (StarsEnum)reader.ReadByte();
            // The cast accepts any byte, so 3 to 255 must be rejected here.
            if (!Enum.IsDefined(stars))
                throw new InvalidDataException($"Stars: {stars}");

            return new Deck(nick, pvpRank, units, buffs, stars);
        }

        public void WriteToStream(BinaryWriter writer)
        {
            writer.Write(Nick);
            // The count has to fit in a byte, so a deck can have at most 255 units.
            writer.Write([PvpRank, (byte)Units.Count]);
            foreach (var unit in Units)
                unit.WriteToStream(writer);

            writer.Write((byte)Buffs.Count);
            foreach (var (type, count) in Buffs)
                writer.Write([type, count]);

            writer.Write((byte)Stars);
        }

        /// <summary>
        /// Text that isn't Base64 causes a FormatException, and data that ends early an
        /// EndOfStreamException, which is an IOException. Bytes after the stars are ignored.
        /// </summary>
        public static Deck FromBase64String(string text) =>
            ReadFromStream(new BinaryReader(new MemoryStream(Convert.FromBase64String(text))));

        public string ToBase64String()
        {
            var bytes = new MemoryStream();
            WriteToStream(new BinaryWriter(bytes));
            return Convert.ToBase64String(bytes.ToArray());
        }
    }

    public static TopDecks ReadFromStream(Stream stream)
    {
        using var reader = new BinaryReader(stream, Encoding.UTF8, leaveOpen: true);
        return new TopDecks(ReadList(reader, Deck.ReadFromStream));
    }

    /// <param name="packed">the data as sent by the service</param>
    public static bool TryUnpack(Stream packed, [NotNullWhen(true)] out TopDecks? topDecks)
    {
        try
        {
            topDecks = ReadFromStream(new MemoryStream(Download.Unpack(packed)));
        }
        catch (Exception error) when (IsMalformed(error))
        {
            topDecks = null;
        }

        return topDecks != null;
    }

    public void WriteToStream(Stream stream)
    {
        // Disposing the writer flushes it but leaves the stream open, since that belongs to the
        // caller.
        using var writer = new BinaryWriter(stream, Encoding.UTF8, leaveOpen: true);
        writer.Write((byte)Decks.Count);
        foreach (var deck in Decks)
            deck.WriteToStream(writer);
    }

    /// <summary>Whether this exception means that the data is truncated or invalid.</summary>
    internal static bool IsMalformed(Exception error) => error is IOException or InvalidDataException or FormatException;

    /// <summary>
    /// The spread runs the query at once, so the entries are consumed before the caller reads the
    /// field that follows them.
    /// </summary>
    static T[] ReadList<T>(BinaryReader reader, Func<BinaryReader, T> read) =>
        [.. Enumerable.Range(0, reader.ReadByte()).Select(_ => read(reader))];
}
