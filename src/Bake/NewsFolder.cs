/*
 * Checks the news feed and the files beside it when constructed, and adds what it finds to the
 * faults of the shared sources. Without a feed the constructor returns early, and no picture is
 * checked. Bake is a separate step that copies the whole folder byte for byte and doesn't look at
 * the faults.
 */
using System.Text.Json;
using SkiaSharp;

namespace Skelmoor.Bake;

/// <summary>Checks the news feed and its pictures, and copies them unchanged.</summary>
sealed class NewsFolder
{
    const string Folder = "news", Feed = "news/news.json";

    /// <summary>The start of an address that refers to a picture in the content folder. Other addresses aren't checked.</summary>
    const string LocalUrl = "https://news/";

    static readonly string[] requiredProperties = ["Title", "Status", "Date", "Info"];
    static readonly string[] optionalProperties = ["ImageUrl", "Buttons"];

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
                CheckProperties(entry, reason => sources.Faults.Add(Feed, $"entry {index + 1}: {reason}"));
                CheckPicture(entry);
            }
        });

        foreach (string file in sources.GetFiles(Folder, "*"))
        {
            // Any file but the feed must decode, even if no entry refers to it.
            if (file != Feed && !IsPicture(file))
                sources.Faults.Add(file, "this picture is damaged or has an unknown format");
        }
    }

    public void Bake(BakedFolder target)
    {
        foreach (string file in sources.GetFiles(Folder, "*"))
            target.Write(file, sources.ReadBytes(file));
    }

    static void CheckProperties(JsonElement entry, Action<string> report)
    {
        foreach (string name in requiredProperties)
        {
            // A JSON null or blank text counts as missing too.
            if (!entry.TryGetProperty(name, out var text) || string.IsNullOrWhiteSpace(text.GetString()))
                report($"{name} is missing");
        }

        string[] known = [.. requiredProperties, .. optionalProperties];
        // Names are compared with case: "title" is reported as unknown, and "Title" as missing.
        foreach (string unknown in entry.EnumerateObject().Select(it => it.Name).Except(known))
            report($"unknown property {unknown}");

        if (entry.TryGetProperty("Date", out var date) && !date.TryGetDateTimeOffset(out _))
            report($"\"{date}\" is not a date like 2026-11-02T09:00:00Z");
    }

    void CheckPicture(JsonElement entry)
    {
        if (!entry.TryGetProperty("ImageUrl", out var property) || property.GetString() is not { } address)
            return;

        bool isLocal = address.StartsWith(LocalUrl, StringComparison.Ordinal);
        // The rest of the address is looked up as a path from the same root as the feed's, so for
        // a picture in this folder it must itself begin with "news/".
        if (isLocal && !sources.Has(address[LocalUrl.Length..]))
            sources.Faults.Add(Feed, $"the picture {address} is missing");
    }

    bool IsPicture(string file)
    {
        using var codec = SKCodec.Create(new MemoryStream(sources.ReadBytes(file)));
        if (codec == null)
            return false;

        using var pixels = new SKBitmap(codec.Info);
        // Creating the codec doesn't decode all texels. Only full decoding reveals a truncated
        // file, which gives IncompleteInput instead of Success.
        return codec.GetPixels(codec.Info, pixels.GetPixels()) == SKCodecResult.Success;
    }
}
