using SkiaSharp;

namespace Skelmoor.Bake;

/// <summary>The news feed and its pictures go along as they are, once the feed has been read and names no picture that is missing.</summary>
sealed class NewsFolder
{
    const string Folder = "news", Feed = "news/news.json";
    const string OwnAddress = "https://news/";

    readonly Sources sources;

    public NewsFolder(Sources sources)
    {
        this.sources = sources;
        if (!sources.Has(Feed))
            return;
        sources.ReadJson(Feed, feed =>
        {
            foreach (var entry in feed.EnumerateArray())
            {
                string picture = entry.TryGetProperty("ImageUrl", out var address) ? address.GetString() ?? "" : "";
                if (picture.StartsWith(OwnAddress, StringComparison.Ordinal) && !sources.Has(picture[OwnAddress.Length..]))
                    sources.Faults.Add(Feed, $"there is no picture {picture}");
            }
        });
        foreach (string picture in sources.Files(Folder, "*").Where(file => file != Feed && !IsWhole(file)))
            sources.Faults.Add(picture, "this is no picture, or not a whole one");

        bool IsWhole(string file)
        {
            using var codec = SKCodec.Create(new MemoryStream(sources.Bytes(file)));
            if (codec == null)
                return false;
            using var pixels = new SKBitmap(codec.Info);
            return codec.GetPixels(codec.Info, pixels.GetPixels()) == SKCodecResult.Success;
        }
    }

    public void Bake(BakedFolder target)
    {
        foreach (string file in sources.Files(Folder, "*"))
            target.Write(file, sources.Bytes(file));
    }
}
