using System.Diagnostics;
using System.Text.Json.Nodes;
using Skelmoor.Debugging;
using Skelmoor.SaveGame;
using Skelmoor.Services;
using Skelmoor.Services.Datasets;

namespace Skelmoor.Workbench;

/// <summary>
/// One of the two machines of <see cref="EndureCloud"/>: the game without scenes, which prints what the player owns and does.
/// </summary>
sealed class CloudMachine(string mode) : IPlayerProgress, ISyncScreens
{
    /// <summary>Finds items and syncs.</summary>
    public const string Busy = "busy";

    /// <summary>Only syncs.</summary>
    public const string Idle = "idle";

    /// <summary>Syncs with a slow cloud that never fails, then also finds items, and is always closed, never killed.</summary>
    public const string Orderly = "orderly";

    /// <summary>Syncs twice with a cloud that never fails, and ends.</summary>
    public const string Calm = "calm";

    /// <summary>
    /// Begins a line that lists everything that this machine's player owns: after a start, after a save, and after taking over the other
    /// machine's profile.
    /// </summary>
    public const string Started = "started", Saved = "saved", Took = "took";

    /// <summary>Begins a line that lists what the player gives up by choosing between the profiles of the two machines.</summary>
    public const string Asked = "asked";

    /// <summary>A finished sync, and a sync or a quit that took far too long. The machine only reports the second by its exit code.</summary>
    public const string Synced = "synced", Hang = "hang";

    /// <summary>Begins a line with an error that the game has logged.</summary>
    public const string Error = "error";

    /// <summary>Ends each line. Without it, the machine was killed while writing.</summary>
    public const string End = ".";

    const string ItemsKey = "Endure.Things";
    const int MaxSyncSeconds = 30, MaxQuitSeconds = 5;

    List<string> items = [];
    bool hasSynced;

    static SyncManager Sync => SyncManager.Instance;

    public int Run(string folder, string name)
    {
        DataFolder.Path = Path.Combine(folder, name);
        FreshStart.Reset();
        ServicesFolder.Path = Path.Combine(folder, "services");
        // Use this machine's clock, and don't ask a time server.
        SettingsFile.Set("time.ask", "no");
        Launch.IsVerbose = false;
        // Lost answers are logged as warnings, which would be printed here.
        Console.SetError(TextWriter.Null);
        Log.Received += PrintError;

        Launch.InitManagers();
        FreshStart.LoadConfig();
        SaveGameService.Instance.RegisterSaveable(this);
        SaveGameService.Instance.LoadInitialUserData();

        Sync.Screens = this;
        Sync.Policy = SyncManager.SyncPolicy.AllAllowed;
        if (mode != Calm)
            ServiceHosts.RegisterOnWorker(CloudService.Host, mode == Orderly ? AnswerSlowly : AnswerUnreliably);

        Print(Started, items);

        for (int syncs = 0; syncs < 2 || mode != Calm; syncs++)
        {
            if (!SyncOnce())
                return 1;

            Print(Synced, []);
            hasSynced = true;

            if (Game.IsQuitting)
                break;
        }

        return 0;
    }

    static RawResponse AnswerSlowly(ServiceRequest request)
    {
        Thread.Sleep(Random.Shared.Next(20));
        var response = new CloudService().Handle(request);
        Thread.Sleep(Random.Shared.Next(20));
        return response;
    }

    /// <summary>Answers like the cloud, but sometimes loses the request or the answer.</summary>
    static RawResponse AnswerUnreliably(ServiceRequest request)
    {
        int luck = Random.Shared.Next(10);
        var response = luck == 0 ? null : AnswerSlowly(request);
        if (luck > 1)
            return response!;

        // Only a game that quits waits for the answer.
        if (Game.IsQuitting)
            Thread.Sleep(TimeSpan.FromSeconds(request.TimeoutSeconds));

        return RawResponse.NoResponse("lost");
    }

    /// <summary>Syncs and continues for a moment, unless the player closes the game meanwhile.</summary>
    /// <returns>false if that took far too long</returns>
    bool SyncOnce()
    {
        var watch = Stopwatch.StartNew();
        Sync.Synchronize(force: true);

        int framesAfterSync = Random.Shared.Next(20);
        while ((Sync.IsInProgress || framesAfterSync-- > 0) && watch.Elapsed.TotalSeconds < MaxSyncSeconds)
        {
            // The player continues during a sync, unless it blocks saving.
            bool isPlaying = mode == Busy || (mode == Orderly && hasSynced);
            if (isPlaying && !SaveGameService.Instance.IsServerModeSaveBlocked && Random.Shared.Next(40) == 0)
                AddItem();

            if (mode != Calm && hasSynced && Random.Shared.Next(60) == 0)
            {
                watch.Restart();
                Game.Quit();
                return watch.Elapsed.TotalSeconds < MaxQuitSeconds;
            }

            Frame.Run(Clock.StepLength);
            Thread.Sleep(1);
        }

        return !Sync.IsInProgress;
    }

    void AddItem()
    {
        items.Add($"{Random.Shared.Next():x}");
        SaveGameService.Instance.SaveUserData("found something");
        Print(Saved, items);
    }

    static void PrintError(LogType type, string text, Exception? error)
    {
        if (type is not (LogType.Log or LogType.Warning))
            Print(Error, [(error?.ToString() ?? text).ReplaceLineEndings(" ")]);
    }

    static void Print(string word, IEnumerable<string> items) => Console.WriteLine(string.Join(' ', items.Prepend(word).Append(End)));

    public bool HasProgress(JsonObject profile) => GetItems(profile).Count > 0;

    public void AskToReplace(JsonObject profile, Action<bool?> onAnswer)
    {
        if (mode == Orderly)
            Print(Error, ["The player was asked to choose, although the other machine should have everything."]);

        // null postpones the decision
        bool?[] answers = mode == Calm ? [true] : [true, true, false, false, null];
        bool? takesOthers = Random.Shared.GetItems(answers, 1)[0];

        var others = GetItems(profile);
        var givenUpItems = takesOthers switch
        {
            true => items.Except(others),
            false => others.Except(items),
            null => [],
        };
        Print(Asked, givenUpItems);
        onAnswer(takesOthers);
    }

    public void ReloadMap(Action load)
    {
        load();
        Print(Took, items);
    }

    static List<string> GetItems(JsonObject profile) => ReadItems(SaveGameJsonLoader.FromServerJsonObject(profile));

    static List<string> ReadItems(ILoader profile) => [.. SavedLists.ParseStrings(profile.LoadItem(ItemsKey, ""), ' ')];

    public void OnSave(ISaver saverLocal, ISaver saverServer) => saverServer.SaveItem(ItemsKey, string.Join(' ', items));

    public void CleanupBeforeOnLoad() { }

    public void OnLoad(ILoader loaderLocal, ILoader loaderServer) => items = ReadItems(loaderServer);
}
