/*
 * Declares the settings that the program knows, each with a default and a check that decides
 * whether a text is acceptable. Small factory methods build the entries for common kinds, such as
 * switches, numbers and service addresses, and All indexes the finished list by name. Values stay
 * text here: a check only answers yes or no, and ParseUInt is public so that number texts can be
 * converted by the same rules that validated them.
 */
using System.Globalization;
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Skelmoor.Services;

/// <summary>A setting that <see cref="SettingsFile"/> can contain.</summary>
/// <param name="Name">the section and name, such as "time.server"</param>
/// <param name="Default">the value if the file contains none, or an invalid one</param>
/// <param name="ValidValuesText">a description of valid values</param>
public sealed record ProgramSetting(string Name, string Default, string ValidValuesText, Func<string, bool> IsValid)
{
    /// <summary>The address of a service that runs on this machine.</summary>
    internal const string ThisProgram = "here";

    /// <summary>
    /// Names have to be unique, or building All throws and the type can't be used. The length of
    /// "keys.preferences" is counted in UTF-8 bytes, so a letter such as "ä" takes two.
    /// </summary>
    static readonly ProgramSetting[] all =
    [
        Switch("time.ask", isOn: true),
        new("time.server", "pool.ntp.org", "the name of a host", IsHostName),
        Number("time.port", "123", min: 1, max: 65535),
        Switch("time.mustAgree", isOn: false),
        Number("time.hoursAhead", "0", min: 0, max: 24 * 365 * 10),
        .. Service("functions"), .. Service("cloud"), .. Service("userdata"), .. Service("news"),
        .. Service("thumbnails"), .. Service("files"), .. Service("arena"), .. Service("events"),
        Switch("services.signIn", isOn: true),
        Switch("services.sync", isOn: true),
        new("services.folder", Default: "", "empty or an absolute path", it => it == "" || Path.IsPathFullyQualified(it)),
        Switch("online.config", isOn: false),
        Switch("online.texts", isOn: false),
        Key("keys.save", "0x6D2B91E7"),
        Key("keys.profile", "0x3FA8C45D"),
        Key("keys.config", "0x51C7E20B"),
        Key("keys.packs", "0x71C4E2A9"),
        Number("keys.shift", "0x5B", min: 0, max: 255),
        new("keys.preferences", "NumberNineToSkelmoorByTheTopRoad", "a text of 16, 24 or 32 bytes", it =>
            Encoding.UTF8.GetByteCount(it) is 16 or 24 or 32),
        new("keys.preferences.vector", "SG9sZCB2ZXJ5IHRpZ2h0IQ==", "16 bytes in Base64", IsInitVector),
        new("publisher.parameters", """{"Countdown": 72000}""", "empty or a JSON object", IsJsonObject),
        Page("PrivacyPolicy"), Page("WriteReviewAddress"), Page("DownloadKORV"), Page("DownloadBV"), Page("Publisher"),
        Address("DeeplinkBV"), Address("SourceAppBV"),
        new("addresses.VideoShortLinkHost", Default: "", "empty or the name of a host", it => it == "" || IsHostName(it)),
    ];

    /// <summary>
    /// Has to stay below the array: static initializers run in textual order, so further up it
    /// would read null.
    /// </summary>
    public static IReadOnlyDictionary<string, ProgramSetting> All { get; } = all.ToDictionary(it => it.Name);

    /// <summary>Parses a whole number, or a hexadecimal one after "0x"; null if the text is neither.</summary>
    public static uint? ParseUInt(string text)
    {
        // The prefix is cut off because the hexadecimal style doesn't accept it: "0x5B" is parsed
        // as "5B" and gives 91. NumberStyles.None refuses signs, spaces and separators. "0x"
        // alone, an empty text and anything above 4294967295 give null.
        bool isHexadecimal = text.StartsWith("0x", StringComparison.OrdinalIgnoreCase);
        var style = isHexadecimal ? NumberStyles.AllowHexSpecifier : NumberStyles.None;
        string digits = isHexadecimal ? text[2..] : text;
        return uint.TryParse(digits, style, CultureInfo.InvariantCulture, out uint number) ? number : null;
    }

    static ProgramSetting Switch(string name, bool isOn) => new(name, isOn ? "yes" : "no", "yes or no", it => it is "yes" or "no");

    /// <summary>
    /// Both limits are inclusive, and hexadecimal texts count too: "0x7B" is a valid port, 123.
    /// </summary>
    static ProgramSetting Number(string name, string defaultValue, uint min, uint max) =>
        new(name, defaultValue, $"a whole number from {min} to {max}", it => ParseUInt(it) is { } number && number >= min && number <= max);

    static ProgramSetting Key(string name, string defaultValue) =>
        new(name, defaultValue, "a whole number, or 0x and up to 8 hexadecimal digits", it => ParseUInt(it) != null);

    /// <summary>
    /// Returns two settings, which the list spreads. LocalServices.ApplySettings builds the same
    /// names from a host, so the host's text has to match the one used there. The comparison with
    /// the local value is case-sensitive.
    /// </summary>
    static ProgramSetting[] Service(string host) =>
    [
        new($"services.{host}", ThisProgram, $"\"{ThisProgram}\" or the https address of a service", it =>
            it == ThisProgram || IsSecureUrl(it)),
        new($"services.{host}.key", Default: "", "any text", _ => true),
    ];

    static ProgramSetting Page(string name) =>
        new("addresses." + name, Default: "", "empty or the address of a page", it => it == "" || IsWebUrl(it));

    static ProgramSetting Address(string name) =>
        new("addresses." + name, Default: "", "empty or an address", it => it == "" || Uri.TryCreate(it, UriKind.Absolute, out _));

    /// <summary>
    /// An absolute address alone isn't enough, since "mailto:" and "file:" ones parse as well. Uri
    /// lowercases the scheme, so "HTTPS" in capitals passes.
    /// </summary>
    static bool IsWebUrl(string text) => Uri.TryCreate(text, UriKind.Absolute, out var page) && page.Scheme is "https" or "http";

    /// <summary>Whether proofs and tokens can be sent here safely: over HTTPS, or within this machine.</summary>
    static bool IsSecureUrl(string text)
    {
        // This comes first because the constructor below throws on a text that isn't an absolute
        // address.
        if (!IsWebUrl(text))
            return false;

        var url = new Uri(text);
        // Plain http passes for localhost but not for another machine.
        return url.Scheme == "https" || url.IsLoopback;
    }

    /// <summary>
    /// Accepts DNS names and IP addresses. An empty text is refused, so a setting that may be empty
    /// has to allow that itself.
    /// </summary>
    static bool IsHostName(string text) => Uri.CheckHostName(text) != UriHostNameType.Unknown;

    /// <summary>
    /// The buffer's size sets the upper limit: a text that decodes to more than 16 bytes doesn't
    /// fit and returns false, while a shorter one fails the count.
    /// </summary>
    static bool IsInitVector(string text) => Convert.TryFromBase64String(text, new byte[16], out int count) && count == 16;

    static bool IsJsonObject(string text)
    {
        try
        {
            // The empty text is tested first because parsing it throws. Arrays, plain values and
            // "null" parse but aren't objects; a repeated property name throws and so counts as
            // invalid.
            return text == "" || JsonNode.Parse(text, documentOptions: new() { AllowDuplicateProperties = false }) is JsonObject;
        }
        catch (JsonException)
        {
            return false;
        }
    }
}
