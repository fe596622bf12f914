using Skelmoor.Debugging;
using Skelmoor.SaveGame;
using Skelmoor.Services;

namespace Skelmoor.Workbench;

/// <summary>
/// Deletes or corrupts each file of the game and its services, and then whole folders. The progress must survive the next start. While a
/// file is only locked or unreadable, the game may refuse to start with an error message.
/// </summary>
sealed class LostFiles
{
    /// <summary>The progress that must survive.</summary>
    const int MissionsWon = 12, Coins = 4321;

    const string Game = "game", Services = "game-services";

    /// <summary>Temporary problems with a file. Each function returns an action that ends the problem.</summary>
    static readonly (string Name, Func<string, Action> Do)[] temporaryFailures =
    [
        ("locked", path =>
        {
            var holder = new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.None);
            return holder.Dispose;
        }),
        ("without rights", RevokeAccess),
    ];

    static readonly (string Name, Action<string> Do)[] fileFailures =
    [
        ("missing", File.Delete),
        ("empty", path => File.WriteAllBytes(path, [])),
        ("cut off", path =>
        {
            byte[] content = File.ReadAllBytes(path);
            File.WriteAllBytes(path, content[..(content.Length / 2)]);
        }),
        ("random", path => File.WriteAllBytes(path, Noise((int)new FileInfo(path).Length))),
        ("a folder", path =>
        {
            File.Delete(path);
            Directory.CreateDirectory(path);
        }),
    ];

    readonly string intactFolder = Directory.CreateTempSubdirectory("skelmoor-endure").FullName;
    readonly string damagedFolder = Directory.CreateTempSubdirectory("skelmoor-endure").FullName;
    int starts, losses;

    /// <summary>Starts that ended with an error message.</summary>
    int startErrors;

    static (int Stars, int Coins) Progress => (StarsManager.Instance.Stars ?? 0, MoneyManager.Instance.Coins);

    static SwitchAccountMenu? AccountMenu => MenuManager.Instance.Exists()
        ? MenuManager.Instance.GetCurrentMenu(MenuManager.MenuPriority.High) as SwitchAccountMenu
        : null;

    /// <summary>Runs the test in a process that must obey file permissions, even if an administrator starts it.</summary>
    /// <returns>false if something was lost</returns>
    public static bool RunAll()
    {
        int code = 1;
        Disk.RunWithoutCapabilities(() => code = ChildProcess.Run("endure", "save", "files", "here"));
        return code == 0;
    }

    public static bool RunAllHere()
    {
        var trial = new LostFiles();
        trial.Play();
        Console.WriteLine($"lost and damaged files: {trial.starts} starts, {trial.startErrors} of them ended with an error message, "
            + $"{trial.losses} times something was lost");
        return trial.losses == 0;
    }

    void Play()
    {
        var progress = PlayForAWhile();
        foreach (string file in Directory.GetFiles(intactFolder, "*", SearchOption.AllDirectories).Order(StringComparer.Ordinal))
        {
            string name = Path.GetRelativePath(intactFolder, file);
            foreach (var (failure, act) in fileFailures)
                TestFailure($"{name} {failure}", progress, () => act(Path.Combine(damagedFolder, name)));

            // the second failure is one of permissions
            foreach (var (failure, act) in ArePermissionsEnforced ? temporaryFailures : temporaryFailures[..1])
                TestTemporaryFailure($"{name} {failure}", progress, () => act(Path.Combine(damagedFolder, name)));
        }

        foreach (string folder in (string[])[Game, Services])
        {
            TestFailure($"{folder} missing", progress, () => Directory.Delete(Path.Combine(damagedFolder, folder), recursive: true));
            if (ArePermissionsEnforced)
                TestTemporaryFailure($"{folder} without rights", progress, () => RevokeAccess(Path.Combine(damagedFolder, folder)));
        }

        if (!ArePermissionsEnforced)
            Console.WriteLine("Skipped the tests of file permissions, since they don't apply to this user.");

        Directory.Delete(intactFolder, recursive: true);
        Directory.Delete(damagedFolder, recursive: true);
    }

    /// <summary>Plays until every service has a file, and returns the progress.</summary>
    (int, int) PlayForAWhile()
    {
        Start(intactFolder);
        foreach (var mission in Shortcuts.MissionsNotWon.Take(MissionsWon).ToList())
            Shortcuts.Win(mission, stars: 3);

        TutorialStorage.Instance.PassAll();
        MoneyManager.Instance.AddCurrency(InGameCurrencies.Coins, Coins);
        var progress = Progress;

        PVPServer.Instance.GetStatus(_ => { });
        WeeklyEventManager.Instance.Communication.RequestState(isLightRequest: false, isUserActionRequest: false);
        SceneSwitcher.Instance.LoadScene(SceneSwitcher.Scene.Map);
        WaitForSync();
        SaveGameService.Instance.SaveUserData("played for a while");
        SyncManager.Instance.Synchronize(force: true);
        WaitForSync();
        ServiceHosts.WaitUntilIdle();

        return progress;
    }

    void TestFailure(string failure, (int, int) progress, Action act)
    {
        Folders.Copy(intactFolder, damagedFolder);
        act();

        // the second start shows whether the progress lasts
        for (int start = 1; start <= 2; start++)
        {
            starts++;
            string? problem = StartAndCheck(progress);
            if (problem == null)
                continue;

            losses++;
            Console.WriteLine($"{failure}, start {start}: {problem}");
            return;
        }
    }

    void TestTemporaryFailure(string failure, (int, int) progress, Func<Action> act)
    {
        Folders.Copy(intactFolder, damagedFolder);

        var end = act();
        starts += 2;

        string when = "meanwhile";
        string? problem = StartAndCheck(progress, mayReportError: true);
        end();

        if (problem == null)
        {
            when = "afterwards";
            problem = StartAndCheck(progress);
        }

        if (problem == null)
            return;

        losses++;
        Console.WriteLine($"{failure}, {when}: {problem}");
    }

    /// <summary>Starts the game, and returns what went wrong; null if the progress is intact.</summary>
    /// <param name="mayReportError">whether the game may refuse to start</param>
    string? StartAndCheck((int, int) progress, bool mayReportError = false)
    {
        DataFolder.Path = Path.Combine(damagedFolder, Game);

        var startupError = StartMessage.ClaimDataFolderOrFindError(out var claim);
        // the game below uses the folder without a lock
        claim?.Dispose();

        if (startupError != null)
        {
            startErrors++;
            return mayReportError ? null : startupError.Key;
        }

        try
        {
            Start(damagedFolder);
            WaitForSync();
        }
        catch (Exception error)
        {
            return $"{error.GetType().Name}: {error.Message}";
        }

        return Progress == progress ? null : $"{Progress} instead of {progress}";
    }

    static void Start(string folder)
    {
        DataFolder.Path = Path.Combine(folder, Game);
        WholeGame.Start(cloudFolder: Path.Combine(folder, Services));
    }

    /// <summary>
    /// Plays until the game has synced. Closes all messages, and accepts the other progress, which must be the complete one.
    /// </summary>
    static void WaitForSync() => WholeGame.RunUntil(() =>
    {
        if (Clock.IsHalted)
            PressEnter();

        AccountMenu?.UseRemote();
        if (SyncManager.Instance.IsInProgress)
            Thread.Sleep(3);

        return SyncManager.Instance is { IsInProgress: false, State: not SyncManager.SyncState.Idle };
    });

    static void PressEnter()
    {
        Input.Press(Key.Enter);
        Frame.Run(Clock.StepLength);
        Input.Release(Key.Enter);
    }

    /// <summary>Whether file permissions apply. They don't for an administrator who couldn't drop his capabilities.</summary>
    static bool ArePermissionsEnforced { get; } = !OperatingSystem.IsWindows() && CanRevokeAccess();

    static bool CanRevokeAccess()
    {
        string file = Path.GetTempFileName();
        var end = RevokeAccess(file);
        try
        {
            File.ReadAllBytes(file);
            return false;
        }
        catch (UnauthorizedAccessException)
        {
            return true;
        }
        finally
        {
            end();
            File.Delete(file);
        }
    }

    static Action RevokeAccess(string path)
    {
        var mode = OperatingSystem.IsWindows() ? default : File.GetUnixFileMode(path);
        Set(UnixFileMode.None);
        return () => Set(mode);

        void Set(UnixFileMode rights)
        {
            if (!OperatingSystem.IsWindows())
                File.SetUnixFileMode(path, rights);
        }
    }

    static byte[] Noise(int length)
    {
        byte[] noise = new byte[length];
        Random.Shared.NextBytes(noise);
        return noise;
    }
}
