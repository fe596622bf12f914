using System.Security.Cryptography;
using System.Text;

namespace Skelmoor.Bake;

/// <summary>Bakes the fonts out of the typeface that lies beside the baker, and takes its licence along.</summary>
static class FontFolder
{
    public const string Name = "fonts";
    const string Licence = "LICENSE-OFL.txt";

    public static void Bake(BakedFolder target, BakeCache cache)
    {
        string typefaces = Path.Combine(AppContext.BaseDirectory, "typefaces");
        byte[] packed = File.ReadAllBytes(Path.Combine(typefaces, "RobotoFlex.woff2"));
        byte[] key = SHA256.HashData(packed);
        var unpacked = new Lazy<byte[]>(() => Woff2.Unpack(packed));
        Parallel.ForEach(FontOrder.All, order =>
        {
            string descriptor = $"{Name}/eu/{order.Name}.fnt";
            string page = $"{Name}/eu/{order.Name}.page";
            string note = $"{Name}-{order.Name}";
            if (cache.Find(note, key) != null && target.Keeps(descriptor, page))
                return;
            using var baker = new FontBaker(unpacked.Value, order);
            var font = baker.Bake(FontOrder.Letters);
            target.Write(descriptor, Encoding.UTF8.GetBytes(font.Descriptor.ToString()));
            target.Deflate(page, font.Page);
            cache.Store(note, key, []);
        });
        target.Write($"{Name}/{Licence}", File.ReadAllBytes(Path.Combine(typefaces, Licence)));
    }
}
