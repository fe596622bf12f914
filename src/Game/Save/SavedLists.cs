using System.Globalization;
using System.Text.Json.Nodes;

namespace Skelmoor.SaveGame;

/// <summary>
/// Reads and writes lists in saves, as joined texts or JSON arrays. Elements that can't be read are skipped with a warning.
/// </summary>
public static class SavedLists
{
    public static string[] ParseStrings(string? text, char separator) =>
        (text ?? "").Split(separator, StringSplitOptions.RemoveEmptyEntries);

    public static List<int> ParseInts(string? text, char separator)
    {
        var numbers = new List<int>();
        foreach (string word in ParseStrings(text, separator))
        {
            if (int.TryParse(word, NumberStyles.Integer, CultureInfo.InvariantCulture, out int number))
                numbers.Add(number);
            else
                Log.Warning($"Failed to MakeList, cant parse id: {word}; exception: not a valid number");
        }

        return numbers;
    }

    public static JsonArray ToJson<T>(IEnumerable<T> list) => [.. list.Select(it => (JsonNode?)JsonValue.Create(it))];

    public static IEnumerable<T> FromJson<T>(JsonArray? array)
    {
        foreach (var element in array ?? [])
        {
            if (element is JsonValue value && value.TryGetValue(out T? it))
                yield return it;
            else
                Log.Warning($"Failed to read a saved list: {element?.ToJsonString()} is not a valid {typeof(T).Name}");
        }
    }
}
