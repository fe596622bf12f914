namespace Skelmoor;

/// <summary>Shows a badge while the <see cref="NewIndicatorsManager"/> has news under its key.</summary>
public sealed class NewIndicator : Component
{
    public enum Mode
    {
        None,

        /// <summary>Once the badge shows, the news counts as read; the badge stays for this visit.</summary>
        ResetOnEnableAndDisplayUntilDisabled,
        DisplayWhileIndicatorActive,
    }

    Mode mode;
    SceneObject? badge;
    NewIndicatorsManager.Indicator? watched;

    public string IndicatorKey { get; private set; } = "";

    public void Init(Mode mode, string indicatorKey, SceneObject badge)
    {
        this.mode = mode;
        IndicatorKey = indicatorKey;
        this.badge = badge;
        Listen();
    }

    protected override void OnEnable() => Listen();

    protected override void OnDisable() => StopListening();

    void Listen()
    {
        StopListening();
        if (!Running || mode == Mode.None || NewIndicatorsManager.Instance.Get(IndicatorKey) is not { } indicator)
            return;
        watched = indicator;
        indicator.StateChanged += OnStateChanged;
        badge?.Active = false;
        OnStateChanged(indicator, indicator.IsActive);
    }

    void StopListening()
    {
        watched?.StateChanged -= OnStateChanged;
        watched = null;
    }

    void OnStateChanged(NewIndicatorsManager.Indicator indicator, bool isActive)
    {
        if (mode == Mode.DisplayWhileIndicatorActive)
        {
            badge?.Active = isActive;
        }
        else if (isActive)
        {
            badge?.Active = true;
            indicator.ChangeState(false, raiseEvent: true);
        }
    }
}
