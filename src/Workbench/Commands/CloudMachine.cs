using System.Diagnostics;
using System.Text.Json.Nodes;
using Skelmoor.Debugging;
using Skelmoor.SaveGame;
using Skelmoor.Services;
using Skelmoor.Services.Datasets;

namespace Skelmoor.Workbench;

/// <summary>One of the two machines of <see cref="EndureCloud"/>: the game without scenes, which prints what it owns and does.</summary>
sealed class CloudMachine(string mood) : IHoldings, ISyncScreens
{
    /// <summary>Finds things and syncs.</summary>
    public const string Busy = "busy";

    /// <summary>Only syncs.</summary>
    public const string Idle = "idle";

    /// <summary>Syncs twice with a cloud that never fails, and ends.</summary>
    public const string Calm = "calm";

    /// <summary>Begins a line that lists everything the machine owns.</summary>
    public const string Found = "found", Saved = "saved", Took = "took";

    /// <summary>Begins a line that lists what the player gives up.</summary>
    public const string Asked = "asked";

    public const string Synced = "synced", Hang = "hang";

    /// <summary>Ends each line. Without it, the machine was killed while writing.</summary>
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
        for (int syncs = 0; syncs < 2 || mood != Calm; syncs++)
        {
            if (!SyncOnce())
                return 1;
            Say(Synced, []);
        }
        return 0;
    }

    /// <summary>Answers as the cloud does, but sometimes loses the request or the answer.</summary>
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
            // The player continues during a sync, unless it blocks saving.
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
        // null postpones the decision
        bool?[] answers = mood == Calm ? [true] : [true, true, false, false, null];
        bool? takesOthers = Random.Shared.GetItems(answers, 1)[0];
        var givenUp = takesOthers switch
        {
            true => things.Except(others),
            false => others.Except(things),
            null => [],
        };
        Say(Asked, givenUp);
        answer(takesOthers);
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
