using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;
using Skelmoor.Services;

namespace Skelmoor;

/// <summary>The values of the publisher's online parameters. They come from the settings, so they are available immediately.</summary>
public static class TessikUtils
{
    public const string RemoveAdsKey = "Tessik_REMOVE_ADS";

    static (string Text, JsonObject Values) parsedJson = ("", []);

    /// <summary>The online parameters as a JSON object, or empty.</summary>
    public static string ExtraData => SettingsFile.GetString("publisher.parameters");

    static JsonObject OnlineValues
    {
        get
        {
            if (parsedJson.Text != ExtraData)
                parsedJson = (ExtraData, Parse(ExtraData));

            return parsedJson.Values;
        }
    }

    /// <summary>Whether the parameter's value is "on".</summary>
    public static bool On(TessikOnlineParam param) => OnlineParametersStringByTessikSDK(param) == "on";

    /// <summary>Returns the publisher's value of a parameter, or the default if he has set none.</summary>
    public static string OnlineParametersStringByTessikSDK(TessikOnlineParam param) =>
        OnlineValues[param.Key]?.ToString() ?? param.DefaultValue;

    /// <summary>Returns a parameter as a whole number; 0, not the default, if it isn't one.</summary>
    public static int OnlineParametersIntByTessikSDK(TessikOnlineParam param)
    {
        if (!int.TryParse(OnlineParametersStringByTessikSDK(param), CultureInfo.InvariantCulture, out int number))
            Log.Info($"Tessik: OnlineParametersInt TryParse error use default:0, key : {param.Key}");

        return number;
    }

    /// <summary>Whether adverts between scenes are disabled, as after any purchase.</summary>
    public static bool IfRemoveAds() => CryptoPrefs.GetInt(RemoveAdsKey) == 1;

    static JsonObject Parse(string text)
    {
        try
        {
            if (text == "")
                return [];
            if (JsonNode.Parse(text, documentOptions: new JsonDocumentOptions { AllowDuplicateProperties = false }) is JsonObject values)
                return values;
        }
        catch (JsonException error)
        {
            Log.Info(error.Message);
        }

        Log.Warning("The online parameters aren't a JSON object, so the defaults are used.");
        return [];
    }
}
