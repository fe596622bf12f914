using System.Globalization;
using Skelmoor.Services;

namespace Skelmoor;

/// <summary>Reports what the player does. Nothing leaves this machine: events are only written to the log.</summary>
public sealed class TessikAnalyticsManager
{
    const string FirstAdPreference = "ADJUST_FIRSTAD";

    /// <summary>Where the player asked for the last advert, and its type.</summary>
    (string Come, string AdType) lastRequest = ("", "");

    public static TessikAnalyticsManager Instance { get; } = new();

    // Whether the player came through the publisher's message about a gift (1) or coins (2). This platform has no such messages, so only
    // developers and tests set these.
    public static bool Push1 { get; set; }
    public static bool Push2 { get; set; }

    /// <summary>Whether the player has won a battle since the message about a gift, so that he can collect it.</summary>
    public static bool PushReward { get; set; }

    /// <summary>Whether the message about coins brings some. Nothing in this build turns this off.</summary>
    public static bool PushReward2 { get; set; } = true;

    /// <summary>Whether the gift or the coins were collected or given up, so that the map doesn't offer them again.</summary>
    public static bool PushRewardEnd { get; set; }

    /// <summary>Reports an event as a path, such as Stage:fail:107.</summary>
    /// <param name="onlyFirst">reports this path only once per installation</param>
    public static void DesignEvent(string sort, string type, string position, bool onlyFirst = false, string extra = "")
    {
        if (sort == "Ad" && TessikAdManager.Instance.SkipsRewardVideos)
        {
            Log.Info("tessik: vip dont log event sort== 'Ad'");
            return;
        }

        string key = GetString(sort, type, position, extra);
        if (onlyFirst && CryptoPrefs.HasKey(key))
        {
            Log.Info(key + "  not first");
            return;
        }

        if (onlyFirst)
            CryptoPrefs.SetInt(key, 1);

        Log.Info("analytics: " + key);
        if (sort == "" || type == "" || position == "")
            Log.Warning($"Error sort={sort} type={type} position={position}");
    }

    public static string GetString(string sort, string type, string position, string extra) =>
        extra == "" ? $"{sort}:{type}:{position}" : $"{sort}:{type}:{position}:{extra}";

    public void AppOperation(string name, string from, string action, string data, string extras) =>
        Send("App_Operation", ("name", name), ("from", from), ("action", action), ("data", data), ("extras", extras));

    /// <summary>Reports a milestone by the publisher's name for it.</summary>
    public void LogEventToken(string token)
    {
        if (token != "")
            Send("Token", ("token", token));
    }

    /// <summary>Reports a milestone that brought revenue.</summary>
    public void LogEventToken(string token, double revenue, string? currency)
    {
        if (token != "")
            Send("Token", ("token", token), ("revenue", revenue.ToString(CultureInfo.InvariantCulture)), ("currency", currency ?? ""));
    }

    /// <summary>Reports that an offer is shown.</summary>
    public void AppFunShow(string name, string extras) => Send("App_Fun_Show", ("name", name), ("extras", extras));

    /// <summary>Reports that an offer was accepted.</summary>
    public void AppFunClick(string name, string from) => Send("App_Fun_Click", ("name", name), ("from", from));

    /// <summary>Reports that something is offered for sale.</summary>
    public void AppIAPShow(string name, string from) => Send("App_IAP_Show", ("name", name), ("from", from));

    /// <param name="type">how it was paid: "Cash" or "token". Its key is misspelt in the publisher's tables, too.</param>
    public void AppIAPPurchased(string name, string from, string action, string type) =>
        Send("App_IAP_Purchased", ("name", name), ("from", from), ("action", action), ("tpye", type));

    /// <summary>Reports that the player chose to watch an advert, and remembers where for the advert's own reports.</summary>
    public void AdEvent(string name, string extras, string from, string adsShowCome, string adsShowAdType)
    {
        lastRequest = (adsShowCome, adsShowAdType);
        AppFunClick(name, from);
    }

    /// <summary>Reports an advert, with its source and revenue as given by the network.</summary>
    public void APPAdsShow(IReadOnlyDictionary<string, string> adSource)
    {
        if (Preferences.GetInt(FirstAdPreference) == 0)
            LogEventToken(EventTokens.FirstAd);

        Preferences.Set(FirstAdPreference, 1);
        SendAdvertEvent("APP_Ads_Show", adSource, "price_int", "price_string", "currency");
    }

    public void APPAdsClick(IReadOnlyDictionary<string, string> adSource) => SendAdvertEvent("APP_Ads_Click", adSource);

    public void AppAdsReward(IReadOnlyDictionary<string, string> adSource) => SendAdvertEvent("App_Ads_Reward", adSource);

    void SendAdvertEvent(string eventName, IReadOnlyDictionary<string, string> adSource, params string[] moreKeys)
    {
        string[] keys = ["AdSourceId", "From", .. moreKeys];
        var fromSource = keys.Select(key => (key, adSource.GetValueOrDefault(key, "")));
        Send(eventName, [("Come", lastRequest.Come), ("AdType", lastRequest.AdType), .. fromSource]);
    }

    static void Send(string eventName, params (string Key, string Value)[] fields) =>
        Log.Info($"analytics: {eventName} {string.Join(' ', fields.Select(it => $"{it.Key}={it.Value}"))}");
}
