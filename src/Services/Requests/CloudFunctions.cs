using System.Net;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Skelmoor.Services;

/// <summary>Functions that clients call by name. They run on this machine unless the settings name a real address.</summary>
public static class CloudFunctions
{
    public const string Host = "functions";

    static readonly Dictionary<string, Func<JsonObject, byte[]>> functions = [];

    static CloudFunctions() => ServiceHosts.Register(Host, Handle);

    /// <param name="function">takes the caller's JSON and returns the answer's bytes, or throws a <see cref="ServiceException"/></param>
    public static void Register(string name, Func<JsonObject, byte[]> function) => functions[name] = function;

    static RawResponse Handle(ServiceRequest request)
    {
        string name = Uri.UnescapeDataString(request.Address.Segments[1].TrimEnd('/'));
        if (!functions.TryGetValue(name, out var function))
            return RawResponse.NoResponse("Function not found: " + name);

        try
        {
            return new RawResponse(200, function(ServiceJson.ReadObject(request.Body)));
        }
        catch (ServiceException error)
        {
            var details = new JsonObject { ["errorType"] = "Exception", ["errorMessage"] = $"{(int)error.Code} {error.Message}" };
            return new RawResponse(200, JsonSerializer.SerializeToUtf8Bytes(details)) { FunctionError = "Handled" };
        }
    }
}

/// <summary>Reports an error to the caller of a cloud function.</summary>
public sealed class CloudFunctionException(HttpStatusCode code, string message) : ServiceException(code, message);

/// <summary>Calls cloud functions at one host.</summary>
public sealed class CloudFunctionClient(string host = CloudFunctions.Host)
{
    /// <summary>Seconds to wait for an answer. The start of the game may be delayed by this.</summary>
    const int TimeoutSeconds = 30;

    internal ServiceRequest CreateRequest(string functionName, string versionOrAlias, string json)
    {
        string path = $"{Uri.EscapeDataString(functionName)}/{Uri.EscapeDataString(versionOrAlias)}";
        var request = new ServiceRequest("POST", $"https://{host}/{path}") { TimeoutSeconds = TimeoutSeconds };
        request.SetJson(json);
        return request;
    }
}
