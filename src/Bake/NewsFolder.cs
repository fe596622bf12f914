using System.Text.Json;
using SkiaSharp;

namespace Skelmoor.Bake;

/// <summary>
/// Checks the news feed and its pictures, and passes them on as they are.
/// </summary>
sealed class NewsFolder
{
    const string Folder = "news", Feed = "news/news.json";
    const string OwnAddress = "https://news/";

    static readonly string[] words = ["Title", "Status", "Date", "Info"];
    static readonly string[] extras = ["ImageUrl", "Buttons"];

    readonly Sources sources;

    public NewsFolder(Sources sources)
    {
        this.sources = sources;
        if (!sources.Has(Feed))
            return;
        sources.ReadJson(Feed, feed =>
        {
            foreach (var (index, entry) in feed.EnumerateArray().Index())
            {
                CheckWords(entry, reason => sources.Faults.Add(Feed, $"entry {index + 1}: {reason}"));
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

    static void CheckWords(JsonElement entry, Action<string> fault)
    {
        foreach (string missing in words.Where(name => !entry.TryGetProperty(name, out var text)
            || string.IsNullOrWhiteSpace(text.GetString())))
            fault($"{missing} is missing");
        foreach (var stranger in entry.EnumerateObject().Where(static it => !words.Contains(it.Name) && !extras.Contains(it.Name)))
            fault($"nobody reads {stranger.Name}");
        if (entry.TryGetProperty("Date", out var date) && !date.TryGetDateTimeOffset(out _))
            fault($"\"{date}\" is no date, such as 2026-11-02T09:00:00Z");
    }

    public void Bake(BakedFolder target)
    {
        foreach (string file in sources.Files(Folder, "*"))
            target.Write(file, sources.Bytes(file));
    }
}
