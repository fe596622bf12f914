/*
 * Builds the rows of a developer panel that shows weekly-event data from the manager and changes
 * it. Some buttons only fill in the command line, which ExecuteCommand splits and matches. A
 * command then writes to the manager directly, or edits the simulated event kept by
 * WECommunicationFake and requests the state, so that the edit reaches the manager. AddEntries
 * subscribes to the manager's waiting events, and Close has to follow it to unsubscribe. The
 * choice between current and next event is static, so it outlives the panel.
 */
using System.Globalization;
using static Skelmoor.WeeklyEvent;

namespace Skelmoor.Debugging;

/// <summary>Shows the game's data about weekly events, with a command line to change it.</summary>
sealed class WeeklyEventDebugMenu : DebugPanel
{
    enum EventInfoOptions { None, Start, Inactive, End, Type }

    const string TimeFormat = "dd MMM HH:mm:ss";

    /// <summary>
    /// Used only to recognise these words when their arguments are wrong; the cases for valid input
    /// compare the words themselves. "Fail" and "EventInfo" are case-sensitive, so "fail Post"
    /// counts as an unknown word and clears the cache.
    /// </summary>
    static readonly string[] ignoreCaseCommands = ["Score", "RewardByTop", "End"];

    /// <summary>Whether the command line changes the next event instead of the current one.</summary>
    static bool isNextSelected;
    static EventTypes nextType = EventTypes.CornFarm;

    string command = "";

    /// <summary>The request that should fail, with the status code and message of its error.</summary>
    string fakeError = "";

    /// <summary>The parts of the typed time offset.</summary>
    int days, hours, minutes;
    bool isWaiting;

    static WeeklyEventManager Events => WeeklyEventManager.Instance;
    static int ServerOffset => Events.ServerState?.TimeOffset ?? 0;
    static EventInfo? SelectedEvent => isNextSelected ? Events.ServerState?.Next : Events.ServerState?.Current;

    /// <summary>
    /// In seconds: 1 day, 2 hours and 30 minutes are 95400. A part may be negative.
    /// </summary>
    int ParsedOffset => days * 86400 + hours * 3600 + minutes * 60;

    protected override void AddEntries()
    {
        fakeError = string.IsNullOrEmpty(Switches.WeeklyEventFakeError) ? "post 500 some words" : Switches.WeeklyEventFakeError;

        // creates the simulated events, so that commands can change them
        WECommunicationFake.ValidateState();

        Events.CommunicationEvents.StartWaitingIndicator += BeginWaiting;
        Events.CommunicationEvents.StopWaitingIndicator += EndWaiting;

        Rows.Button(() => isNextSelected ? "Next event" : "Current event", () => isNextSelected = !isNextSelected);
        Rows.Text(() => Events.ServerState == null ? "ServerState is NULL" : Describe(SelectedEvent), cells: 3);
        Rows.InputField(() => command, typed => command = typed, cells: 3);
        Rows.Button("Execute", () => ExecuteCommand(command));
        Rows.Button("Start", () => command = "EventInfo Start -1");
        Rows.Button("Inactive", () => command = "EventInfo Inactive 1");
        Rows.Button("End", () => command = "EventInfo End 2");
        Rows.Button("Type", SuggestType);

        Rows.Toggle("Fake service", () => Switches.WeeklyEventFakeCommunication, SwitchService);
        // On means that the switch isn't empty. Turning it on copies the typed text; text typed
        // later counts once the toggle is turned on again.
        Rows.Toggle("Fake error", () => !string.IsNullOrEmpty(Switches.WeeklyEventFakeError),
            isOn => Switches.WeeklyEventFakeError = isOn ? fakeError : "");
        Rows.InputField(() => fakeError, typed => fakeError = typed);
        Rows.Toggle("Deck by arena", () => Switches.WeeklyEventFakeDeckByPVP, isOn => Switches.WeeklyEventFakeDeckByPVP = isOn);

        Rows.Button("Ask for the state", () => Events.Communication.RequestState(isLightRequest: true, isUserActionRequest: true));
        Rows.Button("Clean cache", CleanCache);
        Rows.Button("Open the screen", () => Present<WeeklyEventMenu>(menu => menu.Init()));
        Rows.Text(() => isWaiting ? "Waiting..." : "");

        Rows.Text(() => $"Offset: {TimeSpan.FromSeconds(ServerOffset)}");
        AddNumber("Days", () => days, typed => days = typed);
        AddNumber("Hours", () => hours, typed => hours = typed);
        AddNumber("Minutes", () => minutes, typed => minutes = typed);
        // Set replaces the server's offset and Add extends it. With an offset of 3600 and 30
        // minutes typed, Set requests 1800 and Add 5400.
        Rows.Button(() => "Set: " + Date(WeeklyEventManager.Now + ParsedOffset), () => ChangeOffset(ParsedOffset));
        Rows.Button(() => "Add: " + Date(WeeklyEventManager.Now + ServerOffset + ParsedOffset), () =>
            ChangeOffset(ServerOffset + ParsedOffset));
    }

    void BeginWaiting() => isWaiting = true;

    void EndWaiting() => isWaiting = false;

    public override void Close()
    {
        // The manager would otherwise keep a reference to the closed panel and go on calling it.
        // Removal works because both places name the same methods; a lambda wouldn't match.
        Events.CommunicationEvents.StartWaitingIndicator -= BeginWaiting;
        Events.CommunicationEvents.StopWaitingIndicator -= EndWaiting;
    }

    void AddNumber(string name, Func<int> value, Action<int> typed)
    {
        // name first, so that typing continues with the number
        Rows.InputField(() => $"{name} {value()}", text =>
        {
            // The field shows "Days 12", so the number is the last word. Without a valid integer
            // there, as in "Days" alone, the part becomes 0.
            string lastWord = text.Split(' ')[^1];
            typed(int.TryParse(lastWord, CultureInfo.InvariantCulture, out int number) ? number : 0);
        });
    }

    static string Describe(EventInfo? info)
    {
        if (info == null)
            return "none";

        var dates = ((int[])[info.Start, info.Inactive, info.End]).Select(seconds => Date(seconds + ServerOffset));
        return $"{info.ID} {info.EventType}   {string.Join("   ", dates)}";
    }

    static string Date(int seconds) => TimeUtils.ConvertToDateTime(seconds).ToString(TimeFormat, CultureInfo.InvariantCulture);

    /// <summary>
    /// Each press suggests the following type. The step relies on consecutive numbers: a gap would
    /// restart at CornFarm.
    /// </summary>
    void SuggestType()
    {
        command = "EventInfo Type " + nextType;
        // after the last type, the first one again
        nextType = EventKind.Find(nextType + 1)?.Type ?? EventTypes.CornFarm;
    }

    static void SwitchService(bool isFake)
    {
        Switches.WeeklyEventFakeCommunication = isFake;
        Events.CreateCommunication();
        Events.Communication.RequestState(isLightRequest: false, isUserActionRequest: false);
    }

    static void CleanCache()
    {
        Events.SetServerState(null, isLightRequest: false);
        Events.PersonalScore = null;
    }

    static void ChangeOffset(int seconds)
    {
        // The callers have computed the seconds by now; once the cache is cleared, ServerOffset
        // reads 0.
        CleanCache();
        Events.Communication.RequestChangeTimeOffset(seconds);
    }

    /// <summary>
    /// Runs a command: "Score 500", "RewardByTop 22000", "End 0", "Fail Post", "EventInfo Start -1.5". Any other first word
    /// clears the cache.
    /// </summary>
    internal static void ExecuteCommand(string line)
    {
        string[] parts = line.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        // False for a missing second word and for fractions such as "1.5", which only EventInfo
        // accepts, with its own parsing.
        bool hasNumber = int.TryParse(parts.ElementAtOrDefault(1), CultureInfo.InvariantCulture, out int number);
        // The order matters: valid forms come first, then known words with wrong arguments, then
        // the rest. "Score 500" without an active event falls through to the second group. An
        // empty line reaches the default case.
        switch (parts)
        {
            case ["Fail", var name]:
                WECommunicationFake.CommandToFail = ParseName<WECommunicationFake.CommandTypes>(name);
                break;
            case ["EventInfo", var option, var value]:
                ChangeFakeEvent(ParseName<EventInfoOptions>(option), value);
                break;
            case [var word, _] when hasNumber && word.Equals("Score", StringComparison.OrdinalIgnoreCase) && Events.ActiveEvent != null:
                Events.PersonalScore = Events.CreateScoreForActiveEvent();
                Events.PersonalScore.ApplyScore(number);
                break;
            case [var word, _] when hasNumber && word.Equals("RewardByTop", StringComparison.OrdinalIgnoreCase):
                Events.EventIdForGiveRewardByTop = number;
                break;
            // The number is in seconds. The stored time is the end of play, so the hours of
            // visibility after it are subtracted: "End 60" leaves one more minute.
            case [var word, _] when hasNumber && word.Equals("End", StringComparison.OrdinalIgnoreCase):
                // "End 0" ends the sale of the season's items now
                Events.SeasonalEventPlayTimeEnd =
                    WeeklyEventManager.Now + number - WeeklyEventManager.SeasonalEventVisibleAfterEndHours * 3600;
                break;
            // a known command with wrong arguments
            case ["Fail" or "EventInfo", ..]:
            case [var word, ..] when ignoreCaseCommands.Contains(word, StringComparer.OrdinalIgnoreCase):
                Toast("Invalid command: " + line);
                return;
            default:
                CleanCache();
                Toast("Execute complete");
                return;
        }

        Toast("Saved");
    }

    static T ParseName<T>(string text) where T : struct, Enum
    {
        if (EnumUtils.TryParseStored(text, out T value))
            return value;

        Log.Warning($"Failed to parse: {text} Exception message: no such {typeof(T).Name}");
        // The enum's zero value. For CommandTypes and EventInfoOptions that is None, so an unknown
        // name makes no request fail and leaves the event as it was.
        return default;
    }

    /// <param name="value">hours from now, or the name of a type</param>
    static void ChangeFakeEvent(EventInfoOptions option, string value)
    {
        var state = WECommunicationFake.ValidateState();
        // The selected event must exist, since "with" throws on null. CreateState fills in both.
        var info = isNextSelected ? state.Next! : state.Current!;
        Events.SetServerState(null, isLightRequest: false);

        // 0 if the value is the name of a type
        _ = double.TryParse(value, CultureInfo.InvariantCulture, out double hoursFromNow);
        // "-1.5" gives 5400 seconds before now; fractions of a second are cut off.
        int date = WeeklyEventManager.Now + (int)(hoursFromNow * 3600);
        info = option switch
        {
            EventInfoOptions.Start => info with { Start = date },
            EventInfoOptions.Inactive => info with { Inactive = date },
            EventInfoOptions.End => info with { End = date },
            EventInfoOptions.Type => info with { EventType = ParseName<EventTypes>(value) },
            _ => info,
        };
        if (isNextSelected)
            state.Next = info;
        else
            state.Current = info;

        // If the simulated service ignores this because a state request is already running, that
        // one delivers the edit when it succeeds, since it copies the state only then.
        Events.Communication.RequestState(isLightRequest: true, isUserActionRequest: true);
    }
}
