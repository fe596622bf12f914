using System.IO.Compression;
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;
using Skelmoor.Crypt;
using Skelmoor.Services;

namespace Skelmoor.Workbench;

/// <summary>
/// Corrupts a service's answer at random: its status, single bytes, or members of its JSON, even if that is compressed or encrypted.
/// </summary>
sealed class AnswerCorruptor(Random random)
{
    /// <summary>Placeholders for what a <see cref="JsonNode"/> can't represent: half a surrogate pair, and a duplicate key.</summary>
    const string HalfCharacterMarker = "HALFCHARACTER", DuplicateMarker = "TWIN";

    const int MaxChanges = 3;

    /// <summary>Extreme sizes of the values that are put in.</summary>
    const int NestingDepth = 70, LongTextLength = 5000, LongArrayLength = 300;

    /// <summary>HTTP statuses; 0 if there was no answer.</summary>
    static readonly int[] codes = [0, 200, 204, 302, 400, 401, 404, 409, 426, 500, 503];

    /// <summary>Values that the game may not expect. Functions, since a node can only be in one place of the tree.</summary>
    static readonly Func<JsonNode?>[] values =
    [
        () => null, () => -1, () => 0, () => 1, () => int.MaxValue, () => long.MinValue,
        () => 1e300, () => 0.5, () => true,
        () => "", () => "{0} {7} {", () => $"a{HalfCharacterMarker}b", () => "z_boss",
        () => new string('W', LongTextLength),
        () => new JsonObject(), () => new JsonArray(), () => new JsonArray(null, null),
        () => new JsonArray([.. Enumerable.Range(0, LongArrayLength).Select(it => JsonValue.Create(it))]),
        CreateNestedArrays,
    ];

    static JsonNode CreateNestedArrays()
    {
        JsonNode inner = "deep";
        for (int i = 0; i < NestingDepth; i++)
            inner = new JsonArray(inner);

        return inner;
    }

    public RawResponse Corrupt(RawResponse response) => random.Next(12) switch
    {
        0 => response with { Code = Pick(codes) },
        1 => response with { Body = response.Body[..random.Next(response.Body.Length + 1)] },
        2 => response with { Body = ChangeBytes(response.Body) },
        3 => response with { FunctionError = "Unhandled" },
        _ => response with { Body = ChangeMembers(response.Body) },
    };

    T Pick<T>(IReadOnlyList<T> choices) => choices[random.Next(choices.Count)];

    byte[] ChangeBytes(byte[] body)
    {
        byte[] changed = [.. body];
        for (int i = random.Next(1, 20); i > 0 && changed.Length > 0; i--)
            changed[random.Next(changed.Length)] = (byte)random.Next(256);

        return changed;
    }

    byte[] ChangeMembers(byte[] body)
    {
        try
        {
            bool isCompressed = body is [0x1F, 0x8B, ..];
            if (!isCompressed)
                return Encoding.UTF8.GetBytes(ChangeMembers(Encoding.UTF8.GetString(body)));

            var packed = new MemoryStream();
            using (var gzip = new GZipStream(packed, CompressionLevel.Fastest, leaveOpen: true))
                gzip.Write(ChangeMembers(Download.Unpack(new MemoryStream(body))));

            return packed.ToArray();
        }
        catch (JsonException)
        {
            return ChangeBytes(body);
        }
    }

    /// <exception cref="JsonException">the text isn't JSON</exception>
    string ChangeMembers(string json)
    {
        if (JsonNode.Parse(json) is not { } root)
            return json;

        for (int i = random.Next(1, MaxChanges + 1); i > 0; i--)
        {
            if (ChooseMember(root) is { } member)
                Change(member.Parent, member.Key);
        }

        string changed = root.ToJsonString(new JsonSerializerOptions { MaxDepth = 1000 });
        return changed.Replace(HalfCharacterMarker, "\\ud83d").Replace(DuplicateMarker, "");
    }

    /// <summary>
    /// Picks a member of the tree by walking down from the root. A random choice among all members would mostly hit the longest list.
    /// </summary>
    /// <returns>an object or array, and the name or index of one of its members; null if it is empty</returns>
    (JsonNode Parent, object Key)? ChooseMember(JsonNode parent)
    {
        object[] keys = parent switch
        {
            JsonObject members => [.. members.Select(it => it.Key)],
            JsonArray items => [.. Enumerable.Range(0, items.Count).Cast<object>()],
            _ => [],
        };
        if (keys.Length == 0)
            return null;

        object key = Pick(keys);
        var child = GetChild(parent, key);
        bool hasMembers = child is JsonObject or JsonArray;
        if (hasMembers && random.Next(3) > 0 && ChooseMember(child!) is { } deeper)
            return deeper;

        return (parent, key);
    }

    static JsonNode? GetChild(JsonNode parent, object key) => key is string name ? parent[name] : parent[(int)key];

    void Change(JsonNode parent, object key)
    {
        var old = GetChild(parent, key);
        if (old is JsonValue text && text.TryGetValue(out string? record) && TryChangeProfile(record) is { } changed)
            Replace(changed);
        else if (parent is JsonObject members && random.Next(6) == 0)
            members[$"{key}{DuplicateMarker}"] = Pick(values)();
        else if (random.Next(6) > 0)
            Replace(Pick(values)());
        else if (parent is JsonArray items)
            items.RemoveAt((int)key);
        else
            ((JsonObject)parent).Remove((string)key);

        void Replace(JsonNode? value)
        {
            if (key is string name)
                parent[name] = value;
            else
                parent[(int)key] = value;
        }
    }

    /// <summary>Changes a player's progress, which the cloud stores as one encrypted string. Returns null for other strings.</summary>
    string? TryChangeProfile(string record)
    {
        const int minLength = 500;
        if (record.Length < minLength)
            return null;

        try
        {
            uint key = SettingsFile.GetUInt("keys.profile");
            string json = CryptUtils.DecryptString(record, key);
            return CryptUtils.EncryptString(ChangeMembers(json), key);
        }
        catch (Exception error) when (error is FormatException or InvalidDataException or JsonException)
        {
            return null;
        }
    }
}
