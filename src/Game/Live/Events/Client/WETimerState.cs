namespace Skelmoor;

/// <summary>The countdown that the event's button and screens show: to the close of play, or to the next event.</summary>
public sealed class WETimerState
{
    public enum TimerStates { None, Timeleft, NextEvent }

    Language? formatLanguage;

    public event Action TimerChanged = delegate { };

    public TimerStates State { get; private set; }
    public TimeSpan Span { get; private set; }

    /// <summary>The text for one line, with {0} for the time; empty if nothing is counted down.</summary>
    public string Format => State == TimerStates.None ? "" : Texts.Labelled(Title, "{0}");

    /// <summary>The text for two lines, also with {0} for the time.</summary>
    public string Format2S => State == TimerStates.None ? "" : Title + "\n{0}";

    string Title => Texts.Get("weeklyevent.menu.timer." + State);

    public void Set(TimerStates state, TimeSpan span)
    {
        var language = LocalizationManager.Instance.CurrentLanguage;
        if ((state, span, language) == (State, Span, formatLanguage))
            return;
        State = state;
        Span = span;
        formatLanguage = language;
        Log.Guard(TimerChanged);
    }
}
