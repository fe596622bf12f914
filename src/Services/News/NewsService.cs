using Skelmoor.Engine;

namespace Skelmoor.Services;

/// <summary>Hands out the news feed and its pictures: the files that came with the game.</summary>
public static class NewsService
{
    public const string Host = "news";

    const string Folder = "news";

    public static void Serve() => ServiceHosts.Serve(Host, Answer);

    /// <summary>Players and developers ask in folders of their own, and get the same. Only the last word of the path counts.</summary>
    static ServiceAnswer Answer(ServiceRequest request)
    {
        string file = $"{Folder}/{request.Address.Segments[^1]}";
        return request.Method == "GET" && Assets.Has(file) ? new(200, Assets.ReadBytes(file)) : new(404, []) { Error = "Not Found" };
    }
}
