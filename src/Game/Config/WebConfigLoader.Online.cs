using System.Text;
using Skelmoor.Crypt;
using Skelmoor.Services;
using Skelmoor.Skedra;
using Skelmoor.WebConfig;

namespace Skelmoor;

/// <summary>Gets newer tables if the settings allow it: from the service, or else from the last backup.</summary>
public sealed partial class WebConfigLoader
{
    static readonly TimeSpan functionTimeout = TimeSpan.FromSeconds(25), webTimeout = TimeSpan.FromSeconds(10);

    /// <summary>Whether the table that was tried last is in use.</summary>
    bool didApply;

    /// <summary>Why the last download failed; null if it succeeded.</summary>
    string? onlineError;
    bool didShowAlert;

    /// <summary>Whether only the game's own table is used, without downloads or backups.</summary>
    public static bool SkipWebConfigDownload => !SettingsFile.IsOn("online.config");

    public static uint XorKey => SettingsFile.GetUInt("keys.config");

    internal WebConfigABTest ABTest { get; init; } = WebConfigABTest.Instance;

    /// <summary>Whether this game can test a variant of the table. Developers' games don't.</summary>
    internal bool CanJoinABTest { get; init; } = Game.IsProduction;

    string BackupFile => ABTest.IsABTestingActive
        ? $"primarydata.{Game.ApplicationVersionShort}({ABTest.ConfigName}).cfg"
        : $"primarydata.{Game.ApplicationVersionShort}.json";

    IEnumerator<float> CoApplyNewerConfig()
    {
        bool wasABTesting = ABTest.IsABTestingActive;
        yield return Timing.WaitFor(CoRetrieveAndApply());

        bool mayJoinABTest = didApply && !wasABTesting && CanJoinABTest;
        if (mayJoinABTest && WebConfigABTest.NeedRequestABConfigUrl(WebConfigParams.Instance.WebConfigABTestChance))
        {
            yield return Timing.WaitFor(ABTest.CoRequestABTestingConfigUrl());
            if (ABTest.IsABTestingActive)
                yield return Timing.WaitFor(CoRetrieveAndApply());

            // A variant that never worked has no backup, and the game's own table isn't used during a test. So the game couldn't start
            // until the next version.
            if (!didApply)
                ABTest.Decline();
        }

        if (!didApply && ReadAndApplyBackupConfig())
        {
            didApply = true;
            Log.Info($"Applied BACKUP {(ABTest.IsABTestingActive ? "AB testing " : "")}config");
        }
    }

    IEnumerator<float> CoRetrieveAndApply()
    {
        OnlineConfigRetriever retriever = ABTest.IsABTestingActive
            ? new ConfigRetrieverWeb(ABTest.Url, webTimeout)
            : new ConfigRetrieverAwsLambda(PublishedFiles.ConfigFunction, functionTimeout);
        string kind = ABTest.IsABTestingActive ? "AB testing" : "online";
        bool isWaiting = true;
        didApply = false;

        retriever.Retrieve((_, error) =>
        {
            isWaiting = false;
            onlineError = error;
        });

        while (isWaiting)
            yield return Timing.WaitForFrame;

        if (retriever.Dictionary == null)
        {
            Log.Warning($"Failed to retrieve {kind} config {onlineError}");
            yield return Timing.WaitFor(CoNotifyDeveloper());
            yield break;
        }

        // In the game's own table, a value out of range is only a warning for its author. Here, fall back to an older table,
        // which overwrites the values that were just applied.
        didApply = ApplyRetrievedConfig(retriever, kind) && retriever.Dictionary.Report.Faults.Count == 0;
        if (!didApply)
        {
            onlineError = $"Failed to apply {kind} config";
            yield break;
        }

        Log.Info(ABTest.IsABTestingActive ? "Applied AB testing config" : "Applied ONLINE config");
        MakeBackup(retriever);
    }

    IEnumerator<float> CoNotifyDeveloper()
    {
        if (Game.IsProduction || didShowAlert || !Window.IsOpen)
            yield break;

        didShowAlert = true;
        bool isOpen = true;
        NativeAlert.Instance.Show("#Failed to retrieve online config", _ => isOpen = false);

        while (isOpen)
            yield return Timing.WaitForFrame;
    }

    bool ReadAndApplyBackupConfig()
    {
        var retriever = new ConfigRetrieverFile(Path.Combine(DataFolder.Path, BackupFile), ABTest.IsABTestingActive);
        bool isMissing = false;
        // A file is read immediately.
        retriever.Retrieve((result, _) => isMissing = result == RetrieveResult.NotFound);

        if (isMissing)
            Log.Info("Backup config has not been downloaded yet for app version " + Game.ApplicationVersionShort);

        return !isMissing && ApplyRetrievedConfig(retriever, "backup");
    }

    /// <summary>Saves the table for later runs.</summary>
    void MakeBackup(OnlineConfigRetriever retriever)
    {
        if (ABTest.IsABTestingActive)
        {
            TryWrite("MakeCryptedBackup", BackupFile, retriever.WWWBytes);
            return;
        }

        TryWrite("MakeUncryptedBackup", BackupFile, retriever.Json);
        EncryptAndSaveConfigForProduction(retriever.Json!);
    }

    /// <summary>Saves the standard table scrambled, ready to be published as a variant.</summary>
    static void EncryptAndSaveConfigForProduction(byte[] json)
    {
        string name = Game.ApplicationVersionShort + ".cfg";
        byte[] content = Scramble(json);
        if (TryWrite(nameof(EncryptAndSaveConfigForProduction), name, content))
            Log.Info($"EncryptAndSaveConfigForProduction, written file {name} ({content.Length} bytes)");
    }

    /// <summary>Writes a file into the data folder. Returns false if that failed, which is logged with the name of the step.</summary>
    static bool TryWrite(string step, string name, byte[]? content)
    {
        try
        {
            AtomicFile.Write(Path.Combine(DataFolder.Path, name), content);
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Error($"{step} failed: {error.Message}");
            return false;
        }
    }

    internal static byte[] Scramble(byte[] json) => CryptUtils.Encrypt(Encoding.UTF8.GetString(json), XorKey);
}
