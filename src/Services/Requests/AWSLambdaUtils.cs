using System.Globalization;
using System.Net;
using System.Text.Json;
using System.Text.Json.Nodes;
using Skelmoor.Engine;

namespace Skelmoor.Services;

/// <summary>Calls cloud functions. Failures are returned as a record with an error text, never thrown.</summary>
public static class AWSLambdaUtils
{
    public class Response : ServiceResponse
    {
        /// <summary>200 on success; 500 if the real status is unknown.</summary>
        public int Code { get; set; }
    }

    public sealed class BinaryResponse : Response
    {
        public MemoryStream? Data { get; set; }
    }

    /// <summary>The error reported by a failed function.</summary>
    public readonly record struct FunctionError(string Message, int Code)
    {
        public override string ToString() => $"[{(HttpStatusCode)Code}] {Message}";
    }

    /// <param name="cb">called once, on the main thread in a later frame, unless the game quits before that</param>
    public static void SendRequest<T>(
        string logTag, CloudFunctionClient client, string functionName, string versionOrAlias, JsonObject json, Action<T> cb)
        where T : Response, new()
    {
        string body = json.ToJsonString();
        Log.Info(Secrets.Mask($"{logTag}.SendLambdaRequest... {functionName}:{versionOrAlias} <{body}>"));

        double start = Clock.Real;
        AWSManager.Instance.MainThreadDispatcher.Send(client.CreateRequest(functionName, versionOrAlias, body), answer =>
        {
            var response = Read<T>(answer);
            string seconds = (Clock.Real - start).ToString("G3", CultureInfo.InvariantCulture);
            string result = response is BinaryResponse ? $"{answer.Body.Length} bytes" : response.ResponseBody ?? "";
            if (response.Error == null)
                Log.Info(Secrets.Mask($"{logTag}.SendLambdaRequest ok, {functionName}, {seconds}s, {result}"));
            else
                Log.Warning($"{logTag}.SendLambdaRequest error, {functionName}, {response.Error}");

            cb(response);
        });
    }

    static T Read<T>(RawResponse answer)
        where T : Response, new()
    {
        if (FindError(answer) is { } error)
            return Fail<T>(answer, error.Message, error.Code);

        if (typeof(T) == typeof(BinaryResponse))
        {
            if (answer.Body.Length == 0)
                return Fail<T>(answer, "no payload");

            // T is BinaryResponse here, but the compiler only allows the cast through the base class.
            return (T)(Response)new BinaryResponse { Data = new MemoryStream(answer.Body), Code = 200 };
        }

        if (!ServiceJson.TryRead(answer.Text, out T? response, out string? reason))
            return Fail<T>(answer, $"Failed to deserialize {typeof(T).Name} <{answer.Text}> {reason}");

        response.ResponseBody = answer.Text;
        response.Code = 200;
        return response;
    }

    /// <summary>Returns a failed response. Its error contains no secrets, because callers log it.</summary>
    static T Fail<T>(RawResponse response, string error, int code = 500)
        where T : Response, new() =>
        new() { Error = Secrets.Mask(error), ResponseBody = response.Text, Code = code };

    static FunctionError? FindError(RawResponse response)
    {
        if (response.FunctionError is { } functionError)
        {
            if (response.Text is not { } payload)
                return new(functionError, 500);

            var details = GetErrorFromPayload(payload);
            return new($"{functionError}: {(HttpStatusCode)details.Code} {details.Message}", details.Code);
        }

        if (response.Code == 200)
            return null;

        int code = response.Code == 0 ? 500 : response.Code;
        return new(response.Error ?? response.Text ?? "unknown error", code);
    }

    /// <summary>
    /// Parses a failed function's payload: a status, by number or name, and a message. Any other payload is used as the message.
    /// </summary>
    public static FunctionError GetErrorFromPayload(string payloadString)
    {
        var unparsedError = new FunctionError(payloadString, 500);
        if (!ServiceJson.TryRead(payloadString, out JsonObject? payload, out _))
            return unparsedError;

        bool isError = GetString(payload, "errorType") is "Exception" or "Error";
        if (!isError || GetString(payload, "errorMessage") is not { } message)
            return unparsedError;

        string[] parts = message.Split(' ', 2);
        // TryParse also accepts signs and lists, such as "-1" and "Found,Gone".
        bool beginsWithStatus = Enum.TryParse(parts[0], out HttpStatusCode status) && parts[0].All(char.IsLetterOrDigit);
        if (!beginsWithStatus)
            return unparsedError;

        string details = parts.Length > 1 ? parts[1] : "";
        return new(details, (int)status);
    }

    static string? GetString(JsonObject json, string name) =>
        json[name] is JsonValue value && value.GetValueKind() == JsonValueKind.String ? value.GetValue<string>() : null;
}
