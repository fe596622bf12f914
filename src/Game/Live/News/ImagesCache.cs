using System.Globalization;
using System.Text.Json;
using Skelmoor.Services;

namespace Skelmoor;

/// <summary>Caches the news pictures on disk for a month. If that fails, pictures are simply downloaded again.</summary>
public sealed class ImagesCache
{
    /// <summary>When each file was stored, by its numeric name; null until the cache is first used.</summary>
    Dictionary<int, DateTime>? cachedImagesDates;

    static TimeSpan CacheInvalidationPeriod => Game.IsProduction ? TimeSpan.FromDays(30) : TimeSpan.FromMinutes(10);
    static string Folder => Path.Combine(DataFolder.Path, "imagecache");
    static string RegistryFile => Path.Combine(Folder, "cache.json");

    Dictionary<int, DateTime> Dates
    {
        get
        {
            if (cachedImagesDates == null)
                Initialize();

            return cachedImagesDates!;
        }
    }

    public bool IsCached(string url) => Dates.ContainsKey(StableHash.Compute(url));

    /// <returns>null if the picture isn't cached</returns>
    public byte[]? LoadFromCache(string url)
    {
        byte[]? file = null;
        if (IsCached(url))
            Try($"Could not load image {url} from cache", () => file = File.ReadAllBytes(GetFilePath(StableHash.Compute(url))));

        return file;
    }

    public void SaveToCache(byte[] file, string url)
    {
        int hash = StableHash.Compute(url);
        Dates[hash] = ConfigAndDateLoader.BestKnownDate;

        bool isSaved = Try($"Could not save image {url} to cache", () => AtomicFile.Write(GetFilePath(hash), file))
            && SaveRegistryFile();
        if (!isSaved)
            RemoveCacheEntry(hash);
    }

    public void WipeCache()
    {
        cachedImagesDates = [];

        Try("error while initialization", () =>
        {
            if (Directory.Exists(Folder))
                Directory.Delete(Folder, recursive: true);

            Directory.CreateDirectory(Folder);
        });
    }

    void Initialize()
    {
        if (File.Exists(RegistryFile))
            Try("error reading cache registry file", LoadRegistryFile);
        if (cachedImagesDates == null)
            WipeCache();

        var limit = ConfigAndDateLoader.BestKnownDate - CacheInvalidationPeriod;
        int[] old = [.. Dates.Where(it => it.Value <= limit).Select(it => it.Key)];
        Array.ForEach(old, RemoveCacheEntry);

        if (old.Length > 0)
            SaveRegistryFile();
    }

    void LoadRegistryFile() =>
        cachedImagesDates = JsonSerializer.Deserialize<Dictionary<int, DateTime>>(File.ReadAllBytes(RegistryFile));

    void RemoveCacheEntry(int hash)
    {
        if (Try($"Could not remove cache entry {hash}", () => File.Delete(GetFilePath(hash))))
            Dates.Remove(hash);
    }

    bool SaveRegistryFile() =>
        Try("error writing cache registry file", () => AtomicFile.Write(RegistryFile, JsonSerializer.SerializeToUtf8Bytes(Dates)));

    static string GetFilePath(int hash) => Path.Combine(Folder, hash.ToString(CultureInfo.InvariantCulture));

    /// <returns>false, after a warning, if the files can't be read or written</returns>
    static bool Try(string failure, Action action)
    {
        try
        {
            action();
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or JsonException)
        {
            Log.Warning($"NewsManager.ImagesCache - {failure}, exception: {error.Message}");
            return false;
        }
    }
}
