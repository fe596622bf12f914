using System.Runtime.InteropServices;
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Skelmoor.Services;

/// <summary>
/// Parses JSON from other sources. The standard parser throws for some faults only when the value is used. Here, the last of two members
/// with the same name wins, and half a surrogate pair becomes U+FFFD.
/// </summary>
public static class LenientJson
{
    /// <exception cref="JsonException">it isn't valid JSON</exception>
    public static JsonNode? Parse(ReadOnlySpan<byte> json)
    {
        var reader = new Utf8JsonReader(json);
        var root = JsonElement.ParseValue(ref reader);
        if (reader.Read())
            throw new JsonException("There is text after the end of the JSON.");

        return Copy(root);
    }

    /// <inheritdoc cref="Parse(ReadOnlySpan{byte})"/>
    public static JsonNode? Parse(string json) => Parse(Encoding.UTF8.GetBytes(json));

    static JsonNode? Copy(JsonElement element) => element.ValueKind switch
    {
        JsonValueKind.Object => CopyObject(element),
        JsonValueKind.Array => new JsonArray([.. element.EnumerateArray().Select(Copy)]),
        JsonValueKind.Null => null,
        JsonValueKind.String when !IsValidText(element) =>
            JsonValue.Create(Repair(Encoding.UTF8.GetString(JsonMarshal.GetRawUtf8Value(element)))),
        _ => JsonValue.Create(element),
    };

    static JsonObject CopyObject(JsonElement element)
    {
        var copy = new JsonObject();
        foreach (var member in element.EnumerateObject())
        {
            if (GetName(member) is { } name)
                copy[name] = Copy(member.Value);
        }

        return copy;
    }

    /// <summary>Returns the member's name; null if it contains half a surrogate pair, because nothing reads such a member.</summary>
    static string? GetName(JsonProperty member)
    {
        try
        {
            return member.Name;
        }
        catch (InvalidOperationException)
        {
            return null;
        }
    }

    static bool IsValidText(JsonElement text)
    {
        try
        {
            _ = text.GetString();
            return true;
        }
        catch (InvalidOperationException)
        {
            return false;
        }
    }

    /// <summary>Returns the text of a JSON string, with U+FFFD instead of each half of a surrogate pair.</summary>
    /// <param name="raw">including quotes and escapes</param>
    static string Repair(string raw)
    {
        var text = new StringBuilder();
        for (int i = 1; i < raw.Length - 1; i++)
        {
            if (raw[i] != '\\')
            {
                text.Append(raw[i]);
                continue;
            }

            char kind = raw[++i];
            text.Append(kind switch
            {
                'u' => (char)Convert.ToUInt16(raw.Substring(i + 1, 4), 16),
                'n' => '\n',
                'r' => '\r',
                't' => '\t',
                'b' => '\b',
                'f' => '\f',
                _ => kind,
            });

            if (kind == 'u')
                i += 4;
        }

        // The encoder replaces each half of a surrogate pair with U+FFFD.
        return Encoding.UTF8.GetString(Encoding.UTF8.GetBytes(text.ToString()));
    }
}
