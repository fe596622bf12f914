namespace Skelmoor.Services;

/// <summary>All services that run on this machine, unless the settings name a real one.</summary>
public static class LocalServices
{
    public const string ThumbnailsHost = "thumbnails";

    const string ThisProgram = "here";

    static readonly string[] hosts = [CloudFunctions.Host, NewsService.Host, ThumbnailsHost, PublishedFiles.Host];

    public static void Start()
    {
        TimeFunction.Serve();
        new GrantedRewardsService().Serve();
        NewsService.Serve();
        PublishedFiles.Serve();
        new Datasets.CloudService().ServeAll();
        TopDecksFunction.Serve();
        foreach (string host in hosts)
            FollowSettings(host);
    }

    /// <summary>Redirects this host to a real address if the settings name one.</summary>
    internal static void FollowSettings(string host)
    {
        string address = SettingsFile.GetText("services." + host);
        if (address != ThisProgram)
            ServiceHosts.Redirect(host, address, SettingsFile.GetText($"services.{host}.key"));
    }
}
