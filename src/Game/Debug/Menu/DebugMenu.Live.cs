/*
 * Fills the Units, Events and Clock tabs. Unit levels are kept by two managers, one for people and
 * one for battle items, and the local functions choose between them for each unit. The event
 * entries talk to events.Communication, real or fake, and drop the cached state before they change
 * the event or its time, so that the captions show what comes back. The clock entries move offsets
 * in the saved switches.
 */
using System.Globalization;
using static Skelmoor.WeeklyEvent;

namespace Skelmoor.Debugging;

/// <summary>Levels for nothing, the weekly event, and the calendar.</summary>
public sealed partial class DebugMenu
{
    static void AddUnitLevels(DebugRows rows)
    {
        var (people, items, powers) = (UnitUpgradeManager.Instance, BattleItemUpgradeManager.Instance, SpecialPowerManager.Instance);
        // Taken once as the tab is filled, so a unit won later shows up only when the tab is
        // filled again.
        var owned = UnitsManager.Instance.AvailableUnits.Select(static it => it.UnitId).ToList();
        int bonus = 3;
        // Goes round from 1 to 3: 1 % 3 + 1 = 2, and 3 % 3 + 1 = 1. The value lives only in these
        // closures, so each filling of the tab starts at 3 again.
        rows.Button(() => "Bonus: " + bonus, () => bonus = bonus % 3 + 1);
        rows.Button("Upgrade all", () => owned.ForEach(Upgrade));
        foreach (var unit in owned)
        {
            rows.NewLine();
            rows.Text(() => $"{unit}: {Level(unit)}");
            rows.Button("Level down", () => Downgrade(unit));
            rows.Button("Level up", () => Upgrade(unit));
            if (powers.IsSpecialPowerAvailable(unit))
                rows.Toggle("Power", () => powers.IsSpecialPowerBought(unit), isOn => powers.SetSpecialPowerOpen(unit, isOn));
        }

        // A person must have a record here, since the result of GetRecord is used without a null
        // check.
        int Level(CreatureType unit) => UnitsManager.IsAnyHumanPerson(unit) ? people.GetRecord(unit)!.CurrentRank : items.GetCurrentLevel(unit);

        // Passes over units at their highest level, which lets "Upgrade all" run through the whole
        // list. The bonus counts for people only.
        void Upgrade(CreatureType unit)
        {
            bool isPerson = UnitsManager.IsAnyHumanPerson(unit);
            if (isPerson && !people.IsMaxLevelReached(unit))
                people.DebugUpgrade(unit, Level(unit) + 1, bonus);
            else if (!isPerson && !items.IsMaxLevelReached(unit))
                items.IncrementLvl(unit);
        }

        // Battle items stop at level 0.
        void Downgrade(CreatureType unit)
        {
            if (UnitsManager.IsAnyHumanPerson(unit))
                people.DebugDowngrade(unit, Level(unit) - 1);
            else if (Level(unit) > 0)
                items.DecrementLvl(unit);
        }
    }

    static void AddWeeklyEvent(DebugRows rows)
    {
        const int hour = 3600;
        var events = WeeklyEventManager.Instance;
        rows.Text(() => "Now: " + Describe(events.ServerState?.Current), cells: 4);
        rows.Text(() => "Next: " + Describe(events.ServerState?.Next), cells: 4);
        rows.Button("Ask for the state", Ask);
        rows.Button("Clean cache", CleanCache);
        rows.Text(() => $"Offset: {TimeSpan.FromSeconds(events.ServerState?.TimeOffset ?? 0)}", cells: 2);
        rows.Button("Offset + 1 hour", () => Shift(hour));
        rows.Button("Offset + 1 day", () => Shift(24 * hour));
        rows.Button("Offset + 1 week", () => Shift(7 * 24 * hour));
        // Shifts by the negated offset, so 7200 + -7200 gives 0. Without a server state the
        // negation is null and the shift is 0.
        rows.Button("No offset", () => Shift(-events.ServerState?.TimeOffset ?? 0));
        rows.Text(static () => "Score");
        rows.Input(() => $"{events.PersonalScore?.Score}", typed =>
        {
            // Without an active event there is nothing to score for, and text that isn't a whole
            // number is ignored.
            if (events.ActiveEvent == null || !int.TryParse(typed, CultureInfo.InvariantCulture, out int score))
                return;
            // Starts from a new score object, so that the typed number isn't applied on top of the
            // earlier score.
            events.PersonalScore = events.CreateScoreForActiveEvent();
            events.PersonalScore.ApplyScore(score);
        });
        rows.Text(static () => "Fake error");
        rows.Input(static () => Switches.WeeklyEventFakeError ?? "", static typed => Switches.WeeklyEventFakeError = typed);
        rows.Toggle("Fake service", static () => Switches.WeeklyEventFakeCommunication, isOn =>
        {
            // The order matters: CreateCommunication has to run after the switch is set, and Ask
            // must go to the new communication, not to the one it replaces.
            Switches.WeeklyEventFakeCommunication = isOn;
            events.CreateCommunication();
            Ask();
        });
        rows.Toggle("Deck by arena", static () => Switches.WeeklyEventFakeDeckByPVP, static isOn => Switches.WeeklyEventFakeDeckByPVP = isOn);
        // Steps to the next larger value of the enum. After the last one nothing is larger, and
        // FirstOrDefault falls back to the value 0.
        rows.Button(static () => "Fail: " + WECommunicationFake.CommandToFail, static () => WECommunicationFake.CommandToFail =
            Enum.GetValues<WECommunicationFake.CommandTypes>().FirstOrDefault(static it => it > WECommunicationFake.CommandToFail));
        rows.NewLine();
        foreach (var type in Enum.GetValues<EventTypes>().Where(static it => it != EventTypes.None))
            rows.Button("Fake " + type, () => Fake(type));

        static string Describe(EventInfo? info) => info == null ? "none" : $"{info.ID} {info.EventType}, {Date(info.Start)} to {Date(info.Inactive)}";

        static string Date(int seconds) => TimeUtils.ConvertToDateTime(seconds).ToString("dd MMM HH:mm", CultureInfo.InvariantCulture);

        void Ask() => events.Communication.RequestState(isLightRequest: false, isUserActionRequest: false);

        // Drops the player's score along with the state, as it belongs to the event that is being
        // forgotten.
        void CleanCache()
        {
            events.SetServerState(null, isLightRequest: false);
            events.PersonalScore = null;
        }

        void Shift(int seconds)
        {
            // Read before CleanCache, which sets the state to null and would make every shift
            // start from 0. The sum is sent as the whole new offset: one hour on, plus a day, is
            // 3600 + 86400 = 90000.
            int offset = (events.ServerState?.TimeOffset ?? 0) + seconds;
            CleanCache();
            events.Communication.RequestChangeTimeOffset(offset);
        }

        void Fake(EventTypes type)
        {
            // Needs both the switch and a current event in the fake's state, for that event is
            // what gets changed.
            if (!Switches.WeeklyEventFakeCommunication || WECommunicationFake.State is not { Current: { } current } state)
            {
                Toast("Switch the fake service on first");
                return;
            }
            // Replaces the event by a copy that differs only in its type. The cache is then
            // emptied and the state asked for, which brings the change into the game.
            state.Current = current with { EventType = type };
            CleanCache();
            Ask();
        }
    }

    static void AddLocalTime(DebugRows rows)
    {
        rows.Toggle("Shifted clock", static () => Switches.DebugLocalTimeActive, static isOn => Switches.DebugLocalTimeActive = isOn);
        rows.Text(static () => $"Local: {TimeManager.Instance.LocalDate:dd MMM HH:mm:ss}", cells: 2);
        // The steps add up in one offset: twice "+ 1 hour" and once "- 1 minute" make 01:59:00.
        // Each pass has its own step, so the closures don't share one.
        foreach (var (name, step) in new[] { ("minute", TimeSpan.FromMinutes(1)), ("hour", TimeSpan.FromHours(1)), ("day", TimeSpan.FromDays(1)) })
        {
            rows.NewLine();
            rows.Button("- 1 " + name, () => Switches.DebugLocalTimeOffset -= step);
            rows.Button("+ 1 " + name, () => Switches.DebugLocalTimeOffset += step);
        }
        rows.Text(static () => $"Shift: {Switches.DebugLocalTimeOffset}", cells: 2);
        rows.Button("Zone west", static () => Switches.DebugTimeZoneOffset -= TimeSpan.FromHours(1));
        rows.Button("Zone east", static () => Switches.DebugTimeZoneOffset += TimeSpan.FromHours(1));
        rows.Text(static () => $"Zone: {Switches.DebugTimeZoneOffset.TotalHours:F1}", cells: 2);
        // Shows what Pack returns, or "Not logging" when there is no collector.
        rows.Button("Pack the logs", static () => Toast(LogCollector.Instance?.Pack() ?? "Not logging"));
    }
}
