namespace Skelmoor;

/// <summary>Counts what the player does. Nothing leaves this machine: every event is a line of the log.</summary>
public sealed class TessikAnalyticsManager
{
    public static TessikAnalyticsManager Instance { get; } = new();

    /// <summary>A path from the general to the particular, such as Stage:fail:107.</summary>
    public static void DesignEvent(string sort, string type, string position) => Log.Line($"analytics: {sort}:{type}:{position}");

    public void AppOperation(string name, string from, string action, string data, string extras) =>
        Send("App_Operation", ("name", name), ("from", from), ("action", action), ("data", data), ("extras", extras));

    /// <summary>A milestone, by the name under which the publisher counts it.</summary>
    public void LogEventToken(string token) => Send("Token", ("token", token));

    /// <summary>Something is offered.</summary>
    public void AppFunShow(string name, string extras) => Send("App_Fun_Show", ("name", name), ("extras", extras));

    /// <summary>Something is offered for sale.</summary>
    public void AppIAPShow(string name, string origin) => Send("App_IAP_Show", ("name", name), ("origin", origin));

    /// <summary>An offer is taken.</summary>
    public void AppFunClick(string name, string from) => Send("App_Fun_Click", ("name", name), ("from", from));

    /// <summary>An offer is taken for which the player hears an advert.</summary>
    public void AdEvent(string name, string extras, string from, string adsShowCome, string adsShowAdType)
    {
        Log.Line($"analytics: the next advert is {adsShowAdType} from {adsShowCome} {extras}");
        AppFunClick(name, from);
    }

    static void Send(string eventName, params (string Key, string Value)[] fields) =>
        Log.Line($"analytics: {eventName} {string.Join(' ', fields.Select(static it => $"{it.Key}={it.Value}"))}");
}
