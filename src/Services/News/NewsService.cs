using Skelmoor.Engine;

namespace Skelmoor.Services;

/// <summary>Serves the news feed and its pictures from the game's own files.</summary>
public static class NewsService
{
    public const string Host = "news";

    const string Folder = "news";

    public static void Start() => ServiceHosts.Register(Host, Handle);

    /// <summary>Players and developers use different folders with the same files, so only the last part of the path matters.</summary>
    static RawResponse Handle(ServiceRequest request)
    {
        string file = $"{Folder}/{request.Address.Segments[^1]}";
        if (request.Method != "GET" || !Assets.HasFile(file))
            return new(404, []) { Error = "Not Found" };

        return new(200, Assets.ReadBytes(file));
    }
}
