using System.Diagnostics;
using Skelmoor.Debugging;
using Skelmoor.Services;

namespace Skelmoor.Workbench;

/// <summary>
/// Corrupts random answers of the services while a player opens the screens that show them. No error may be logged, and the next start
/// must reach the map.
/// </summary>
sealed class EndureAnswers
{
    const int Starts = 60, VisitsPerStart = 16, GesturesPerVisit = 6;

    const int LoadingFrames = 300, VisitFrames = 90;

    const int CharactersShown = 200, AnswersShown = 3;

    const int CorruptedPerTen = 6;

    static readonly (string Name, Action Do)[] visits =
    [
        ("news", () => MenuManager.Instance.Present<NewsMenu>()),
        ("arena", () => MenuManager.Instance.Present<PVPMenu>(menu => menu.Init())),
        ("arena fight", () => PVPManager.Instance.BeginFightRoom(() => { })),
        ("arena rival", () =>
            PVPManager.Instance.BeginFightUser(PVPManager.Instance.RoomCache?.UserIds.FirstOrDefault() ?? "nobody",
                "Nobody", _ => { })),
        ("events", WeeklyEventMenu.Open),
        ("event's state", () =>
            WeeklyEventManager.Instance.Communication.RequestState(isLightRequest: false, isUserActionRequest: true)),
        ("top decks", () => MenuManager.Instance.Present<TopDecksMenu>(menu => menu.Init(MissionsStorage.FirstMissionId))),
        ("granted rewards", () =>
        {
            UserDataServerManager.Instance.ResetCooldown();
            UserDataServerManager.Instance.QueryRewards();
        }),
        ("texts", () =>
            LocalizationManager.Instance.DownloadAndApplyNewL10n(forProduction: false, force: true, (_, _) => { })),
        ("date", () =>
        {
            // no time server answers at this address, so the game asks the service
            SettingsFile.Set("time.server", "127.0.0.1");
            SettingsFile.Set("time.port", "9");
            SettingsFile.Set("time.ask", "yes");
            NTP.Instance.RequestDate();
        }),
        ("first sync", () =>
        {
            // pretends that this machine has never synced, so that it adopts the cloud's copy
            SyncManager.Instance.CurrentAccount.Dataset.SaveToLocal(syncCount: 0, record: null);
            SyncManager.Instance.Synchronize(force: true);
        }),
        ("sync", () => SyncManager.Instance.Synchronize(force: true)),
    ];

    readonly string folder = Directory.CreateTempSubdirectory("skelmoor-answers").FullName;
    readonly int seed;

    /// <summary>Chooses the visits.</summary>
    readonly Random random;

    /// <summary>Chooses the gestures.</summary>
    readonly Dice inputDice;
    readonly Dictionary<string, int> faultCounts = [];
    readonly Queue<string> lastCorrupted = [];
    string currentStep = "start";

    /// <summary>How many answers each service has given, and how many of them were corrupted.</summary>
    readonly SortedDictionary<string, int> answerCounts = [], corruptedCounts = [];

    /// <summary>Whether the answers are left as they are.</summary>
    bool isPassThrough;

    EndureAnswers(int seed)
    {
        this.seed = seed;
        random = new Random(seed);
        inputDice = new Dice(seed);
    }

    public static int Run(int? seed = null)
    {
        int chosenSeed = seed ?? Random.Shared.Next(10_000);
        Console.WriteLine($"seed {chosenSeed}");

        var watch = Stopwatch.StartNew();
        var trial = new EndureAnswers(chosenSeed);
        trial.Play();
        Console.WriteLine(string.Join(", ", trial.corruptedCounts.Select(it => $"{it.Key} {it.Value}")));

        int faults = trial.faultCounts.Values.Sum();
        Console.WriteLine($"starts {Starts}, answers {trial.answerCounts.Values.Sum()}"
            + $", corrupted {trial.corruptedCounts.Values.Sum()}, faults {faults}  ({watch.Elapsed.TotalSeconds:0} s)");
        return faults == 0 ? 0 : 1;
    }

    void Play()
    {
        Log.Received += OnLog;

        for (int start = 0; start < Starts; start++)
        {
            // every other start gets correct answers, but finds what the previous one left behind
            isPassThrough = start % 2 == 0;
            currentStep = isPassThrough ? "start with correct answers" : "start";

            try
            {
                Start(start);
                // as in EndureClock, the player has everything unlocked; he is saved, so the later starts load him
                if (start == 0)
                    EndureClock.UnlockAll();

                for (int visit = 0; visit < VisitsPerStart && !isPassThrough && !Game.IsQuitting; visit++)
                    Visit();
            }
            catch (Exception error)
            {
                Add($"{error.GetType().Name}: {error.Message}");
            }
        }

        ServiceHosts.WaitUntilIdle();
        Directory.Delete(folder, recursive: true);
    }

    /// <param name="hour">hours since the first start</param>
    void Start(int hour)
    {
        DataFolder.Path = Path.Combine(folder, "game");

        string services = Path.Combine(folder, "services");
        WholeGame.Start(cloudFolder: services, prepare: () =>
        {
            Publish(services);
            SettingsFile.Set("online.config", "yes");
            SettingsFile.Set("online.texts", "yes");
            ServiceHosts.Interceptor = Corrupt;
            Replay.Begin(random.Next(), Replay.GetDate(seed).AddHours(hour));
        });

        // the start has restored all static events as they were at the first reset, which may have been before this handler was added
        Log.Received -= OnLog;
        Log.Received += OnLog;

        WholeGame.RunUntil(() =>
        {
            AcceptDialogs();
            return Game.IsQuitting || MapController.Instance is { MapScaleAnimationCompleted: true } || GameController.Instance.Exists();
        });

        // a corrupted answer may demand a newer version
        if (isPassThrough && Game.IsQuitting)
            Add("the game has quit");
    }

    /// <summary>Publishes the game's own configuration and texts.</summary>
    static void Publish(string services)
    {
        string publishedFolder = Path.Combine(services, "published");
        Directory.CreateDirectory(publishedFolder);
        foreach (string file in (string[])["config/primarydata.json", "texts/localization.json"])
            File.WriteAllBytes(Path.Combine(publishedFolder, Path.GetFileName(file)), Assets.ReadBytes(file));
    }

    void Visit()
    {
        if (GameController.Instance.Exists())
            SceneSwitcher.Instance.LoadScene(SceneSwitcher.Scene.Map);

        for (int frame = 0; frame < LoadingFrames && !MenuManager.Instance.Exists(); frame++)
            Wait();

        var (name, open) = visits[random.Next(visits.Length)];
        currentStep = name;
        open();

        for (int frame = 0; frame < VisitFrames; frame++)
            Wait();

        var input = new RandomInput(inputDice, new Finger(Wait));
        for (int gesture = 0; gesture < GesturesPerVisit && !Game.IsQuitting; gesture++)
            input.Move();
    }

    void Wait()
    {
        AcceptDialogs();
        Frame.Run(Clock.StepLength);
    }

    /// <summary>Dismisses messages, and accepts the cloud's progress.</summary>
    static void AcceptDialogs()
    {
        var urgentMenu = MenuManager.Instance.Exists() ? MenuManager.Instance.GetCurrentMenu(MenuManager.MenuPriority.High) : null;
        if (urgentMenu is SwitchAccountMenu question)
            question.UseRemote();

        // a native message halts the game until it is answered
        if (!Clock.IsHalted)
            return;

        Input.Press(Key.Enter);
        Frame.Run(Clock.StepLength);
        Input.Release(Key.Enter);
    }

    RawResponse Corrupt(ServiceRequest request, RawResponse response)
    {
        // some services answer on their own threads
        lock (answerCounts)
        {
            string service = request.Address.Host + request.Address.AbsolutePath;
            int number = answerCounts.GetValueOrDefault(service) + 1;
            answerCounts[service] = number;

            // Each answer has its own dice, because the order in which the threads answer differs from run to run.
            var answerDice = new Random(StableHash.Compute($"{seed} {service} {number}"));
            if (isPassThrough || answerDice.Next(10) >= CorruptedPerTen)
                return response;

            corruptedCounts[service] = corruptedCounts.GetValueOrDefault(service) + 1;

            var changed = new AnswerCorruptor(answerDice).Corrupt(response);
            lastCorrupted.Enqueue($"{request.Address} {changed.Code} {Shorten(changed.Text ?? "")}");

            if (lastCorrupted.Count > AnswersShown)
                lastCorrupted.Dequeue();

            return changed;
        }
    }

    static string Shorten(string text) =>
        string.Concat(text.Take(CharactersShown).Select(it => it is >= ' ' and <= '~' ? it : '?'));

    void OnLog(LogType type, string text, Exception? error)
    {
        if (type is not (LogType.Log or LogType.Warning))
            Add($"{type}: {error?.ToString() ?? text}");
    }

    /// <summary>Counts a fault. The first time, prints it with the last corrupted answers.</summary>
    void Add(string fault)
    {
        lock (faultCounts)
        {
            faultCounts[fault] = faultCounts.GetValueOrDefault(fault) + 1;
            if (faultCounts[fault] > 1)
                return;

            Console.WriteLine($"{currentStep}: {fault}");
            foreach (string answer in lastCorrupted.ToArray())
                Console.WriteLine("    " + answer);
        }
    }
}
