using System.Globalization;
using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// Loads the date, the configuration and the player's progress behind the load screen. Only needed for the first map of a run. Explains
/// failures, and lets the player retry.
/// </summary>
public sealed class LoadScreenPresenter(LoadScreen view, ConfigAndDateLoader loader)
{
    /// <summary>Seconds until the player is told that a service is slow.</summary>
    const float SecondsUntilSlow = 1;

    /// <summary>How long the system's settings may take to open, in seconds. If they haven't by then, they probably can't.</summary>
    const float MaxSettingsDelay = 3;

    bool isLoadingLoopActive;

    /// <summary>Set when the player was asked to correct his clock, because everything is then loaded again.</summary>
    bool needRetryLoadingAttempt;

    Action onFinished = delegate { };
    Func<IEnumerator<float>>? prepare;

    public LoadScreen View => view;

    /// <param name="prepare">builds the scene behind the screen, once everything is loaded</param>
    /// <param name="onFinished">called when everything is ready and the screen starts to fade out</param>
    public void BeginLoading(Func<IEnumerator<float>> prepare, Action onFinished)
    {
        this.prepare = prepare;
        BeginLoading(onFinished);
    }

    /// <summary>Loads everything, or tries again after a failure. Builds the same scene as in the last call.</summary>
    public void BeginLoading(Action onFinished)
    {
        if (isLoadingLoopActive)
        {
            Log.Warning("LoadScreenPresenter.BeginLoading, already loading");
            return;
        }

        this.onFinished = onFinished;
        view.ButtonClicked = OnButtonClicked;
        view.Show();
        view.RunRoutineOnSceneObject(CoLoad(), Segment.Realtime);
    }

    void OnButtonClicked()
    {
        if (loader.AllLoadStatus == LoadOperation.Failed)
            BeginLoading(onFinished);
    }

    IEnumerator<float> CoLoad()
    {
        isLoadingLoopActive = true;

        do
        {
            needRetryLoadingAttempt = false;
            yield return Timing.WaitFor(CoAttempt());
        }
        while (needRetryLoadingAttempt);

        isLoadingLoopActive = false;

        if (loader.AllLoadStatus == LoadOperation.Success)
        {
            view.Hide();
            onFinished();
            yield break;
        }

        view.SetText(Texts.Get("network.conn_error"));
        view.SetButtonEnabled(true);
    }

    IEnumerator<float> CoAttempt()
    {
        view.SetButtonEnabled(false);
        view.SetText(Texts.Get("gui.loadingBarText"));
        view.SetErrorText("");
        view.SetProgress(0);

        RoutineHandle? slowTimer = view.RunRoutineOnSceneObject(CoShowSlowLoading(), Segment.Realtime);
        loader.BeginLoading(onNTPDateRequestFinished: ShowErrorIfAny, cfgOrL10nErrorCallback: ShowErrorIfAny);

        while (loader.AllLoadStatus == LoadOperation.InProgress)
        {
            view.SetDebugText("Loading: " + string.Join(", ", GetRemainingParts()));
            view.SetProgress(loader.GetProgress());
            yield return Timing.WaitForFrame;
        }

        Timing.KillAndNull(ref slowTimer);
        view.SetSlowLoadingIndicatorVisible(false);

        if (loader.AllLoadStatus == LoadOperation.Success)
        {
            view.SetProgress(1);
            view.SetDebugText("Loaded");

            if (prepare != null)
                yield return Timing.WaitFor(prepare());

            while (!view.IsLightFull)
                yield return Timing.WaitForFrame;
        }
        else if (loader.DateLoadStatus == LoadOperation.Failed && loader.InvalidLocalTimeOffset is { } hours)
        {
            yield return Timing.WaitFor(CoAskToFixClock(hours));
        }
    }

    IEnumerator<float> CoShowSlowLoading()
    {
        yield return Timing.WaitForSeconds(SecondsUntilSlow);
        view.SetSlowLoadingIndicatorVisible(true);
    }

    IEnumerable<string> GetRemainingParts()
    {
        if (loader.DateLoadStatus == LoadOperation.InProgress)
            yield return "date";
        if (!loader.IsConfigLoaded)
            yield return "config";
        if (!loader.IsL10nLoaded)
            yield return "l10n";
    }

    void ShowErrorIfAny(string? error)
    {
        if (string.IsNullOrEmpty(error))
            return;

        Log.Warning("Loading failed: " + error);
        view.SetErrorText(Texts.Get("network.explanation"));
    }

    /// <summary>
    /// Asks the player to correct his clock, because timers would expire at once, or never. Only developers can ignore this.
    /// </summary>
    IEnumerator<float> CoAskToFixClock(double hours)
    {
        needRetryLoadingAttempt = true;

        string offset = hours.ToString("0.#", LocalizationManager.Instance.Culture);
        bool isAnswered = false;
        NativeAlert.Instance.Show(
            string.Format(CultureInfo.InvariantCulture, Texts.Get("common.invalidClock"), offset),
            isNegativeButton =>
            {
                isAnswered = true;

                if (isNegativeButton)
                    loader.IgnoreInvalidLocalClock = true;
                else
                    NativeSettings.OpenDateSettings();
            },
            positiveButtonText: Texts.Get("common.openSettings"),
            negativeButtonText: Game.IsProduction ? "" : "#Ignore");

        while (!isAnswered)
            yield return Timing.WaitForFrame;

        if (!loader.IgnoreInvalidLocalClock)
            yield return Timing.WaitFor(CoWaitForReturn());
    }

    /// <summary>Waits until the player is back from the system's settings, which take the focus when they open.</summary>
    static IEnumerator<float> CoWaitForReturn()
    {
        double latestOpening = Clock.Unscaled + MaxSettingsDelay;
        while (!Game.Instance.IsPaused && Clock.Unscaled < latestOpening)
            yield return Timing.WaitForFrame;

        while (Game.Instance.IsPaused)
            yield return Timing.WaitForFrame;
    }
}
