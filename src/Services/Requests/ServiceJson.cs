using System.Diagnostics.CodeAnalysis;
using System.Text.Json;

namespace Skelmoor.Services;

/// <summary>Reads the JSON of services into records, by the names of their members in any case.</summary>
static class ServiceJson
{
    static readonly JsonSerializerOptions options = new() { PropertyNameCaseInsensitive = true, IncludeFields = true };

    public static bool TryRead<T>(string? text, [NotNullWhen(true)] out T? record, [NotNullWhen(false)] out string? error)
        where T : class
    {
        record = null;
        error = null;
        try
        {
            record = JsonSerializer.Deserialize<T>(text ?? "", options);
            if (record == null)
                error = "There is nothing in it.";
        }
        catch (JsonException reason)
        {
            error = reason.Message;
        }
        return error == null;
    }
}
