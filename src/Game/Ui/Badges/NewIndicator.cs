namespace Skelmoor;

/// <summary>Shows a badge while the <see cref="NewIndicatorsManager"/> has news for its key.</summary>
public sealed class NewIndicator : Component
{
    public enum Mode
    {
        None,

        /// <summary>Showing the badge marks the news as read, but the badge stays until it is disabled.</summary>
        DisplayUntilDisabled,
        DisplayWhileIndicatorActive,
    }

    Mode mode;
    SceneObject? badge;
    NewIndicatorsManager.Indicator? watchedIndicator;

    public string IndicatorKey { get; private set; } = "";

    public void Init(Mode mode, string indicatorKey, SceneObject badge)
    {
        this.mode = mode;
        IndicatorKey = indicatorKey;
        this.badge = badge;
        Subscribe();
    }

    protected override void OnEnable() => Subscribe();

    protected override void OnDisable() => Unsubscribe();

    void Subscribe()
    {
        Unsubscribe();
        if (!IsActiveInScene || mode == Mode.None || NewIndicatorsManager.Instance.Get(IndicatorKey) is not { } indicator)
            return;

        watchedIndicator = indicator;
        indicator.StateChanged += OnStateChanged;

        // In one mode, OnStateChanged only shows the badge and never hides it, so start without it.
        badge?.Active = false;
        OnStateChanged(indicator, indicator.IsActive);
    }

    void Unsubscribe()
    {
        watchedIndicator?.StateChanged -= OnStateChanged;
        watchedIndicator = null;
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
            // Now the player has seen the news, but this badge stays until it is disabled.
            indicator.ChangeState(newState: false, raiseEvent: true);
        }
    }
}
