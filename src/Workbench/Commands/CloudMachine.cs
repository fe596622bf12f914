using System.Diagnostics;
using System.Text.Json.Nodes;
using Skelmoor.Debugging;
using Skelmoor.SaveGame;
using Skelmoor.Services;
using Skelmoor.Services.Datasets;

namespace Skelmoor.Workbench;

/// <summary>
/// One life of a machine of <see cref="EndureCloud"/>: the game without scenes, which tells in lines what it has and does.
/// </summary>
sealed class CloudMachine(string mood) : IHoldings, ISyncScreens
{
    // What the machine does: it finds things and syncs; it only syncs; it syncs twice with a cloud that never fails, and ends.
    public const string Busy = "busy", Idle = "idle", Calm = "calm";

    // What it tells. After the first three come all things that it has, after "asked" those that the player gives up.
    public const string Found = "found", Saved = "saved", Took = "took", Asked = "asked", Synced = "synced", Hang = "hang";

    /// <summary>Closes each line: a long one is written in pieces, and may be cut off when the machine is killed.</summary>
    public const string End = ".";

    const string Item = "Endure.Things";
    const int LongestSyncSeconds = 30;

    List<string> things = [];

    static SyncManager Sync => SyncManager.Instance;

    public int Live(string folder, string name)
    {
        DataFolder.Path = Path.Combine(folder, name);
        FreshStart.Reset();
        ServicesFolder.Path = Path.Combine(folder, "services");
        SettingsFile.Set("time.ask", "no");
        Launch.PrintsEveryLine = false;
        Console.SetError(TextWriter.Null);
        Launch.Begin();
        FreshStart.LoadConfig();
        SaveGameService.Instance.RegisterSaveable(this);
        SaveGameService.Instance.LoadInitialUserData();
        Sync.Screens = this;
        Sync.Policy = SyncManager.SyncPolicy.AllAllowed;
        if (mood != Calm)
            ServiceHosts.ServeAside(CloudService.Host, AnswerUnreliably);
        Say(Found, things);
        for (int run = 0; run < 2 || mood != Calm; run++)
        {
            if (!SyncOnce())
                return 1;
            Say(Synced, []);
        }
        return 0;
    }

    /// <summary>Answers as the cloud does, but now and then the question is lost on its way, or the answer.</summary>
    static ServiceAnswer AnswerUnreliably(ServiceRequest request)
    {
        int luck = Random.Shared.Next(10);
        if (luck == 0)
            return ServiceAnswer.Nobody("lost");
        var answer = new CloudService().Answer(request);
        return luck == 1 ? ServiceAnswer.Nobody("lost") : answer;
    }

    bool SyncOnce()
    {
        var watch = Stopwatch.StartNew();
        Sync.Synchronize(force: true);
        while (Sync.IsInProgress && watch.Elapsed.TotalSeconds < LongestSyncSeconds)
        {
            // The player goes on while a sync runs, unless it stops him.
            if (mood == Busy && !SaveGameService.Instance.IsServerModeSaveBlocked && Random.Shared.Next(40) == 0)
                FindSomething();
            Frame.Run(Clock.StepLength);
            Thread.Sleep(1);
        }
        return !Sync.IsInProgress;
    }

    void FindSomething()
    {
        things.Add($"{Random.Shared.Next():x}");
        SaveGameService.Instance.SaveUserData("found something");
        Say(Saved, things);
    }

    static void Say(string word, IEnumerable<string> things) => Console.WriteLine(string.Join(' ', things.Prepend(word).Append(End)));

    public bool HasBegun(JsonObject profile) => ThingsIn(profile).Count > 0;

    public void AskToTake(JsonObject profile, Action<bool?> answer)
    {
        var others = ThingsIn(profile);
        bool? takes = mood == Calm ? true : Random.Shared.GetItems((bool?[])[true, true, false, false, null], 1)[0];
        Say(Asked, takes switch
        {
            true => things.Except(others),
            false => others.Except(things),
            null => [],
        });
        answer(takes);
    }

    public void ReloadMap(Action load)
    {
        load();
        Say(Took, things);
    }

    static List<string> ThingsIn(JsonObject profile) => ThingsOf(SaveGameJsonLoader.FromServerJsonObject(profile));

    static List<string> ThingsOf(ILoader profile) => [.. SavedLists.Words(profile.LoadItem(Item, ""), ' ')];

    public void OnSave(ISaver saverLocal, ISaver saverServer) => saverServer.SaveItem(Item, string.Join(' ', things));

    public void CleanupBeforeOnLoad() { }

    public void OnLoad(ILoader loaderLocal, ILoader loaderServer) => things = ThingsOf(loaderServer);
}
