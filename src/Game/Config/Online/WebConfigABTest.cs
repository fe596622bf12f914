using System.Text.Json.Nodes;
using Skelmoor.SaveGame;
using Skelmoor.Services;

namespace Skelmoor;

/// <summary>
/// Remembers whether this player tests a variant of the configuration. This is decided at random on the first start, and applies to one
/// version on this machine.
/// </summary>
public sealed class WebConfigABTest : ISaveable
{
    const string VersionKey = "WebConfigABTest.LastCheckedAppVersion";
    const string UrlKey = "WebConfigABTest.Url", NameKey = "WebConfigABTest.ConfigName";

    sealed record LocalSaveData(string LastCheckedAppVersion, string Url = "", string ConfigName = "");

    sealed class Assignment : EngineWebRequestUtils.Response
    {
        public string? Url { get; set; }
        public string? Name { get; set; }
    }

    LocalSaveData? localSave;

    public static WebConfigABTest Instance { get; } = new();

    public string Url => LocalSave.Url;

    public string ConfigName => LocalSave.ConfigName;

    public bool IsABTestingActive => Url != "";

    static string BackendUrl => $"https://{PublishedFiles.Host}/{(Game.IsProduction ? "prod" : "dev")}/ab-config";

    /// <summary>Read on first use, because the configuration is loaded before the save.</summary>
    LocalSaveData LocalSave => localSave ??= Read(SaveGameService.Instance.LocalLoader);

    /// <summary>Decides at random whether to request a variant. Only true on the first start; each call decides anew.</summary>
    /// <param name="chance">in percent</param>
    public static bool NeedRequestABConfigUrl(float chance)
    {
        if (chance == 0)
            return false;

        if (!SaveGameService.Instance.IsFirstLaunch)
        {
            Log.Info("NeedRequestABConfigUrl, not first launch");
            return false;
        }

        bool needsRequest = chance > GameRandom.Shared.NextSingle() * 100;
        Log.Info($"NeedRequestABConfigUrl, chance is {chance}%, {(needsRequest ? "need request" : "no need to request")}");
        return needsRequest;
    }

    public IEnumerator<float> CoRequestABTestingConfigUrl() => EngineWebRequestUtils.CoSendRequest<Assignment>(
        nameof(WebConfigABTest), new ServiceRequest("POST", BackendUrl) { TimeoutSeconds = 10 },
        new JsonObject { ["AppVersion"] = Game.ApplicationVersionShort }, OnResponse);

    /// <summary>Keeps the player on the standard table for this version.</summary>
    public void Decline() => localSave = new LocalSaveData(Game.ApplicationVersionShort);

    void OnResponse(Assignment response)
    {
        if (response is { Error: null, Url: { } url, Name: { } name } && PublishedFiles.IsSafeFileName(name))
        {
            Log.Info($"CoRequestABTestingConfigUrl ok, url={url}, name={name}");
            localSave = new LocalSaveData(Game.ApplicationVersionShort, url, name);
            return;
        }

        string warning = response switch
        {
            { Error: { } error } => $"CoRequestABTestingConfigUrl error code {response.HttpCode} {error}; text: {response.ResponseBody}",
            { Url: null } => "CoRequestABTestingConfigUrl, failed to parse json, url",
            _ => "CoRequestABTestingConfigUrl, failed to parse json, name",
        };
        Log.Warning(Secrets.Mask(warning));
        Decline();
    }

    public void OnSave(ISaver saverLocal, ISaver saverServer)
    {
        saverLocal.SaveItem(VersionKey, LocalSave.LastCheckedAppVersion);
        if (!IsABTestingActive)
            return;

        saverLocal.SaveItem(UrlKey, Url);
        saverLocal.SaveItem(NameKey, ConfigName);
    }

    public void CleanupBeforeOnLoad() { }

    public void OnLoad(ILoader loaderLocal, ILoader loaderServer) => localSave ??= Read(loaderLocal);

    static LocalSaveData Read(ILoader loader)
    {
        string version = loader.LoadItem(VersionKey, "") ?? "";
        string name = loader.LoadItem(NameKey, "") ?? "";
        // The name becomes part of a file name, and a save could contain anything.
        return version == Game.ApplicationVersionShort && PublishedFiles.IsSafeFileName(name)
            ? new LocalSaveData(version, loader.LoadItem(UrlKey, "") ?? "", name)
            : new LocalSaveData(version);
    }
}
