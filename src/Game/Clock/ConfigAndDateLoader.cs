using System.Globalization;
using Skelmoor.SaveGame;
using Skelmoor.Services;
using Skelmoor.Skedra;

namespace Skelmoor;

public enum LoadOperation { None, InProgress, Success, Failed }

/// <summary>
/// Loads what the game needs before it can be played: fetches the date and applies the configuration at the same time, then reads the
/// player's progress. The other part keeps the date from then on.
/// </summary>
public sealed partial class ConfigAndDateLoader
{
    /// <summary>The most hours by which this machine's clock may be wrong.</summary>
    const double LargestOffset = 0.25;

    readonly Action<WebConfigLoader.ConfigApplyingFinishedDelegate> applyConfig;
    readonly Func<bool> loadUserData;
    bool didRaiseLoadedEvent;
    int openParts;

    /// <param name="loadUserData">returns false if this build can't read the player's progress</param>
    internal ConfigAndDateLoader(Action<WebConfigLoader.ConfigApplyingFinishedDelegate> applyConfig, Func<bool> loadUserData)
    {
        this.applyConfig = applyConfig;
        this.loadUserData = loadUserData;
    }

    public static ConfigAndDateLoader Instance { get; } = new(
        WebConfigLoader.Instance.ApplyConfig, () => SaveGameService.Instance.LoadInitialUserData());

    /// <summary>The state of the last loading pass.</summary>
    public LoadOperation AllLoadStatus { get; private set; }
    public LoadOperation DateLoadStatus { get; private set; }

    public bool IsConfigLoaded { get; private set; }
    public bool IsL10nLoaded { get; private set; }

    /// <summary>Hours by which this machine's clock is ahead, if that was the reason for a failure.</summary>
    public double? InvalidLocalTimeOffset { get; private set; }
    public bool IgnoreInvalidLocalClock { get; set; }

    /// <summary>Raised once, when configuration, date and progress are loaded. The date begins to run right after it.</summary>
    public event Action Loaded = delegate { };

    /// <summary>
    /// Starts a loading pass unless one is running. Once the game has been loaded, a pass asks for a newer date without waiting for it, and
    /// so ends inside this call.
    /// </summary>
    /// <param name="onNTPDateRequestFinished">gets the error, if any</param>
    /// <param name="cfgOrL10nErrorCallback">only called if there is an error</param>
    public void BeginLoading(Action<string?>? onNTPDateRequestFinished = null, Action<string>? cfgOrL10nErrorCallback = null)
    {
        // a test starts the game on whatever thread it runs
        mainThreadId = Environment.CurrentManagedThreadId;
        if (AllLoadStatus == LoadOperation.InProgress)
            return;
        Log.Line("ConfigAndDateLoader.BeginLoading");
        Run(CoLoadAll(onNTPDateRequestFinished, cfgOrL10nErrorCallback));
    }

    static void Run(IEnumerator<float> routine) => Game.Instance.RunRoutineOnSceneObject(routine, Segment.Realtime);

    /// <summary>Returns how much has been loaded, from 0 to 1.</summary>
    public float GetProgress()
    {
        if (!IsConfigLoaded)
            return WebConfigLoader.Instance.GetProgress();
        return DateLoadStatus == LoadOperation.InProgress ? 0.9f : 1;
    }

    IEnumerator<float> CoLoadAll(Action<string?>? onDateFinished, Action<string>? onConfigError)
    {
        AllLoadStatus = LoadOperation.InProgress;
        openParts = 2;
        Run(CoLoadDate(error =>
        {
            onDateFinished?.Invoke(error);
            openParts--;
        }));
        LoadConfigAndL10n(error =>
        {
            openParts--;
            if (!string.IsNullOrEmpty(error))
                onConfigError?.Invoke(error);
        });
        while (openParts > 0)
            yield return Timing.WaitForFrame;
        bool isLoaded = DateLoadStatus == LoadOperation.Success && IsConfigLoaded && IsL10nLoaded;
        Finish(isLoaded ? LoadOperation.Success : LoadOperation.Failed);
    }

    IEnumerator<float> CoLoadDate(Action<string?> onFinished)
    {
        InvalidLocalTimeOffset = null;
        DateLoadStatus = LoadOperation.InProgress;
        string? error = null;
        if (didRaiseLoadedEvent)
        {
            NTP.Instance.RequestDate();
        }
        else
        {
            yield return Timing.WaitFor(NTP.Instance.CoRequestDate());
            error = TakeDate();
        }
        DateLoadStatus = error == null ? LoadOperation.Success : LoadOperation.Failed;
        onFinished(error);
    }

    /// <summary>Takes the date that has arrived, even if this machine's clock turns out to be wrong.</summary>
    /// <returns>the error; null if there is none</returns>
    string? TakeDate()
    {
        if (!NTP.Instance.IsSuccess)
            return NTP.Instance.LastError ?? "NTP error";
        NTPBasedDate = NTP.Instance.Date;
        double offset = (Clock.MachineDate + NTP.Instance.Offset - NTP.Instance.Date).TotalHours;
        bool mustAgree = SettingsFile.IsOn("time.mustAgree") && TessikUtils.On(StaticOnlineParams.TimeOffset);
        if (IgnoreInvalidLocalClock || Math.Abs(offset) <= LargestOffset || !mustAgree)
            return null;
        InvalidLocalTimeOffset = offset;
        return string.Create(CultureInfo.InvariantCulture, $"Invalid date, offset = {offset}h");
    }

    /// <summary>Applies the configuration, unless that has worked before, and then asks for newer texts, which needn't arrive.</summary>
    void LoadConfigAndL10n(Action<string?> onFinished)
    {
        IsL10nLoaded = true;
        if (IsConfigLoaded)
        {
            onFinished(null);
            return;
        }
        applyConfig((isSuccess, error) =>
        {
            IsConfigLoaded = isSuccess;
            if (isSuccess && SettingsFile.IsOn("online.texts"))
                LocalizationManager.Instance.DownloadAndApplyNewL10n(
                    Game.IsProduction, force: !Game.IsProduction, (_, _) => onFinished(null));
            else
                onFinished(isSuccess ? null : error);
        });
    }

    void Finish(LoadOperation newStatus)
    {
        AllLoadStatus = newStatus;
        if (newStatus != LoadOperation.Success)
            return;
        if (!didRaiseLoadedEvent && !LoadFirstTime())
            return;
        IsDatePaused = false;
        RaiseDate();
    }

    /// <summary>Reads the player's progress. False if a newer game wrote it: an alert says so, and nothing goes on behind it.</summary>
    bool LoadFirstTime()
    {
        didRaiseLoadedEvent = true;
        if (!loadUserData())
        {
            AllLoadStatus = LoadOperation.InProgress;
            return false;
        }
        Log.Line("ConfigAndDateLoader, user data loaded");
        KeepDate();
        Log.Guard(Loaded);
        InitConditionsManager.Instance.SetConditionFulfilled(InitConditionsManager.Condition.ConfigLoaded);
        return true;
    }
}
