using System.Globalization;
using Skelmoor.SaveGame;
using Skelmoor.Services;
using Skelmoor.Skedra;

namespace Skelmoor;

public enum LoadOperation { None, InProgress, Success, Failed }

/// <summary>
/// Loads everything that the game needs before it can be played: the date and the configuration in parallel, then the player's progress.
/// After that, the other part keeps the date.
/// </summary>
public sealed partial class ConfigAndDateLoader
{
    /// <summary>The most hours by which this machine's clock may be off.</summary>
    const double MaxOffsetHours = 0.25;

    readonly Action<WebConfigLoader.ConfigApplyingFinishedDelegate> applyConfig;
    readonly Func<bool> loadUserData;

    /// <summary>Whether the game has been loaded once. Later passes only request a newer date.</summary>
    bool didRaiseLoadedEvent;

    /// <summary>How many of the two parts, date and configuration, are still loading.</summary>
    int pendingPartCount;

    /// <param name="loadUserData">returns false if the player's progress can't be loaded</param>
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

    /// <summary>Hours by which this machine's clock is ahead, if loading failed because of that.</summary>
    public double? InvalidLocalTimeOffset { get; private set; }
    public bool IgnoreInvalidLocalClock { get; set; }

    /// <summary>Raised once, when configuration, date and progress are loaded. The date starts running right after this.</summary>
    public event Action Loaded = delegate { };

    /// <summary>
    /// Starts loading, unless that is already in progress. Once the game is loaded, this only requests a newer date, without waiting.
    /// </summary>
    /// <param name="onNTPDateRequestFinished">gets the error, if any</param>
    /// <param name="cfgOrL10nErrorCallback">only called if there is an error</param>
    public void BeginLoading(Action<string?>? onNTPDateRequestFinished = null, Action<string>? cfgOrL10nErrorCallback = null)
    {
        // tests may start the game on any thread
        mainThreadId = Environment.CurrentManagedThreadId;
        if (AllLoadStatus == LoadOperation.InProgress)
            return;

        Log.Info("ConfigAndDateLoader.BeginLoading");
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
        pendingPartCount = 2;
        Run(CoLoadDate(error =>
        {
            onDateFinished?.Invoke(error);
            pendingPartCount--;
        }));

        LoadConfigAndL10n(error =>
        {
            pendingPartCount--;
            if (!string.IsNullOrEmpty(error))
                onConfigError?.Invoke(error);
        });

        while (pendingPartCount > 0)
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
            error = AcceptDateAndCheckClock();
        }

        DateLoadStatus = error == null ? LoadOperation.Success : LoadOperation.Failed;
        onFinished(error);
    }

    /// <summary>Accepts the received date, even if this machine's clock is wrong.</summary>
    /// <returns>the error; null if there is none</returns>
    string? AcceptDateAndCheckClock()
    {
        if (!NTP.Instance.IsSuccess)
            return NTP.Instance.LastError ?? "NTP error";

        CorrectDate(NTP.Instance.Date);

        // The received date contains NTP.Offset, so the local one needs it too.
        double offset = (Clock.UtcNow + NTP.Instance.Offset - NTP.Instance.Date).TotalHours;
        bool mustAgree = SettingsFile.IsOn("time.mustAgree") && TessikUtils.On(StaticOnlineParams.TimeOffset);
        if (IgnoreInvalidLocalClock || Math.Abs(offset) <= MaxOffsetHours || !mustAgree)
            return null;

        InvalidLocalTimeOffset = offset;
        return string.Create(CultureInfo.InvariantCulture, $"Invalid date, offset = {offset}h");
    }

    /// <summary>If the configuration isn't loaded yet, applies it and then requests newer texts, which are optional.</summary>
    void LoadConfigAndL10n(Action<string?> onFinished)
    {
        // The game's own texts are always there.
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
        if (!didRaiseLoadedEvent && !LoadProfileAndRaiseLoaded())
            return;

        IsDatePaused = false;
        RaiseDateChanged();
    }

    /// <summary>Loads the player's progress. If that fails, an alert explains why, and loading never finishes.</summary>
    bool LoadProfileAndRaiseLoaded()
    {
        didRaiseLoadedEvent = true;

        if (!loadUserData())
        {
            AllLoadStatus = LoadOperation.InProgress;
            return false;
        }

        Log.Info("ConfigAndDateLoader, user data loaded");
        StartDateUpdates();
        Log.SafeInvoke(Loaded);
        InitConditionsManager.Instance.SetConditionFulfilled(InitConditionsManager.Condition.ConfigLoaded);

        return true;
    }
}
