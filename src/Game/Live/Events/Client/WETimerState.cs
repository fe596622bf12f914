namespace Skelmoor;

/// <summary>The countdown on the event's button and screens, to the end of play or to the next event.</summary>
public sealed class WETimerState
{
    /// <summary>What the countdown leads to: nothing, the end of play, or the start of the next event.</summary>
    public enum TimerStates { None, Timeleft, NextEvent }

    /// <summary>The language at the last change. Another language also changes the texts.</summary>
    Language? formatLanguage;

    public event Action TimerChanged = delegate { };

    public TimerStates State { get; private set; }
    public TimeSpan Span { get; private set; }

    /// <summary>Single-line text, with {0} for the time; empty if there is no countdown.</summary>
    public string Format => State == TimerStates.None ? "" : Texts.FormatLabel(Title, "{0}");

    /// <summary>The same text on two lines.</summary>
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
        Log.SafeInvoke(TimerChanged);
    }
}
