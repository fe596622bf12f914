using System.Diagnostics.CodeAnalysis;
using System.Net;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Skelmoor.Services;

/// <summary>Converts the JSON of services to records. Member names are case-insensitive.</summary>
public static class ServiceJson
{
    static readonly JsonSerializerOptions options = new() { PropertyNameCaseInsensitive = true, IncludeFields = true };

    /// <summary>Requires every member without a default, and rejects unexpected nulls.</summary>
    static readonly JsonSerializerOptions strictOptions =
        new(options) { RespectNullableAnnotations = true, RespectRequiredConstructorParameters = true };

    /// <summary>Reads a request to a service, or a part of it. Members without a default in the record are required.</summary>
    /// <exception cref="ServiceException">400: the request is malformed</exception>
    public static T Read<T>(JsonNode? json)
        where T : class
    {
        try
        {
            return TryReadStrictly<T>(Write(json)) ?? throw CreateMalformedException();
        }
        catch (Exception error) when (error is JsonException or InvalidOperationException)
        {
            // Malformed JSON may be impossible to write.
            throw CreateMalformedException();
        }
    }

    /// <exception cref="ServiceException">400: the request is malformed</exception>
    public static JsonObject ReadObject(byte[] body)
    {
        try
        {
            JsonDocument.Parse(body, new() { AllowDuplicateProperties = false }).Dispose();
            return LenientJson.Parse(body) as JsonObject ?? throw CreateMalformedException();
        }
        catch (JsonException)
        {
            throw CreateMalformedException();
        }
    }

    /// <summary>Creates a refusal without the parser's message, which could quote secrets from the request.</summary>
    static ServiceException CreateMalformedException() => new(HttpStatusCode.BadRequest, "The request is malformed.");

    /// <summary>Converts an object to JSON, keeping the names of its members.</summary>
    public static JsonNode ToNode<T>(T record) => JsonSerializer.SerializeToNode(record, options)!;

    internal static byte[] Write<T>(T record) => JsonSerializer.SerializeToUtf8Bytes(record, options);

    internal static T? TryReadStrictly<T>(byte[] json)
        where T : class
    {
        try
        {
            return JsonSerializer.Deserialize<T>(json, strictOptions);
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
            // Records may contain raw JSON that is read elsewhere.
            record = LenientJson.Parse(text ?? "").Deserialize<T>(options);
            if (record == null)
                error = "The JSON is null.";
        }
        catch (Exception reason) when (reason is JsonException or InvalidOperationException)
        {
            error = reason.Message;
        }

        return error == null;
    }
}
