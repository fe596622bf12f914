namespace Skelmoor;

/// <summary>Counts down to the final strike of the boss at the dam. The boss starts the countdown.</summary>
public sealed class FinalStrikeUI : Component, IFrameHandler
{
    readonly GameController battle = GameController.Instance;
    double fireAt;
    int shownSeconds;

    public required CountdownBanner Countdown { get; init; }

    /// <summary>Adds the countdown at the top centre, because the last wave's countdown uses the corner.</summary>
    public static FinalStrikeUI Add(SceneObject parent)
    {
        var banner = CountdownBanner.Add(parent, "gui.battle.finalStrike", TextAnchor.UpperCenter, x: 0);
        return banner.Object.Add(new FinalStrikeUI { Countdown = banner });
    }

    protected override void OnCreate()
    {
        battle.BattleEnded += Hide;
        Hide();
    }

    protected override void OnDestroy() => battle.BattleEnded -= Hide;

    /// <summary>Starts a countdown, replacing a running one, if the battle is in progress.</summary>
    public void ShowTimer(TimeSpan fireAfter)
    {
        if (!battle.IsInProgress)
            return;

        fireAt = Clock.Fixed + fireAfter.TotalSeconds;
        // So that OnFrame shows the time even if it is the same as that of the last countdown.
        shownSeconds = -1;
        Object.Active = true;
        OnFrame();
    }

    public void OnFrame()
    {
        double secondsLeft = fireAt - Clock.Fixed;
        if (secondsLeft <= Clock.Tolerance)
        {
            Hide();
            return;
        }

        int seconds = (int)(secondsLeft - Clock.Tolerance);
        if (seconds == shownSeconds)
            return;

        shownSeconds = seconds;
        Countdown.Show(TimeUtils.GetDurationText(TimeSpan.FromSeconds(seconds)), seconds);
    }

    void Hide() => Object.Active = false;
}
