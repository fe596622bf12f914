using System.Diagnostics.CodeAnalysis;
using System.Net;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Skelmoor.Services;

/// <summary>Reads the JSON of services into records, by the names of their members in any case.</summary>
public static class ServiceJson
{
    static readonly JsonSerializerOptions options = new() { PropertyNameCaseInsensitive = true, IncludeFields = true };

    /// <summary>Options with which all that a record needs must be there, and not be null.</summary>
    static readonly JsonSerializerOptions strict =
        new(options) { RespectNullableAnnotations = true, RespectRequiredConstructorParameters = true };

    /// <summary>Reads a request to a service, or a part of it. Members for which the record has no default must be there.</summary>
    /// <exception cref="Refusal">400</exception>
    public static T Read<T>(JsonNode? json)
        where T : class
    {
        try
        {
            return TryReadStrictly<T>(Write(json)) ?? throw Malformed();
        }
        catch (Exception error) when (error is JsonException or InvalidOperationException)
        {
            // it came from outside, and can't even be written again
            throw Malformed();
        }
    }

    /// <exception cref="Refusal">400</exception>
    public static JsonObject ReadObject(byte[] body)
    {
        try
        {
            JsonDocument.Parse(body, new() { AllowDuplicateProperties = false }).Dispose();
            return ForgivingJson.Parse(body) as JsonObject ?? throw Malformed();
        }
        catch (JsonException)
        {
            throw Malformed();
        }
    }

    /// <summary>Makes a refusal without the reader's own words, which would quote the request and any secrets in it.</summary>
    static Refusal Malformed() => new(HttpStatusCode.BadRequest, "The request is malformed.");

    /// <summary>Makes an answer of the members of any object, with the names that they have there.</summary>
    public static JsonNode ToNode<T>(T record) => JsonSerializer.SerializeToNode(record, options)!;

    internal static byte[] Write<T>(T record) => JsonSerializer.SerializeToUtf8Bytes(record, options);

    internal static T? TryReadStrictly<T>(byte[] json)
        where T : class
    {
        try
        {
            return JsonSerializer.Deserialize<T>(json, strict);
        }
        catch (JsonException)
        {
            return null;
        }
    }

    public static bool TryRead<T>(string? text, [NotNullWhen(true)] out T? record, [NotNullWhen(false)] out string? error)
        where T : class
    {
        record = null;
        error = null;
        try
        {
            // records may keep parts of it as they came, for others to read
            record = ForgivingJson.Parse(text ?? "").Deserialize<T>(options);
            if (record == null)
                error = "There is nothing in it.";
        }
        catch (Exception reason) when (reason is JsonException or InvalidOperationException)
        {
            error = reason.Message;
        }
        return error == null;
    }
}
