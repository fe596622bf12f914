namespace Skelmoor.Services;

/// <summary>All services that run on this machine, unless the settings name a real one.</summary>
public static class LocalServices
{
    public const string ThumbnailsHost = "thumbnails";

    /// <summary>The hosts that <see cref="Start"/> has to redirect. <see cref="LocalService{TState}"/> does it for the others.</summary>
    static readonly string[] hosts = [CloudFunctions.Host, NewsService.Host, ThumbnailsHost, PublishedFiles.Host];

    public static void Start()
    {
        TimeFunction.Start();
        new GrantedRewardsService().Start();
        NewsService.Start();
        PublishedFiles.Start();
        new Datasets.CloudService().StartSyncAndDeletion();
        TopDecksFunction.Start();

        foreach (string host in hosts)
            ApplySettings(host);
    }

    /// <summary>Redirects this host to a real address if the settings name one.</summary>
    internal static void ApplySettings(string host)
    {
        string address = SettingsFile.GetString("services." + host);
        if (address != ProgramSetting.ThisProgram)
            ServiceHosts.Redirect(host, address, SettingsFile.GetString($"services.{host}.key"));
    }
}
