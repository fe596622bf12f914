using System.Text.Json.Nodes;
using Skelmoor.Engine;
using Skelmoor.Skedra;

namespace Skelmoor.Services;

/// <summary>Posts JSON to a service and returns its answer as a record. A failure is a record with an error text.</summary>
public static class EngineWebRequestUtils
{
    public class Response : ServiceResponse
    {
        /// <summary>The status code; 0 if there was no answer.</summary>
        public long HttpCode { get; set; }
    }

    /// <param name="cb">called once on the main thread, before the routine ends</param>
    public static IEnumerator<float> CoSendRequest<T>(string logTag, ServiceRequest request, JsonObject json, Action<T> cb)
        where T : Response, new()
    {
        using (request)
        {
            string body = json.ToJsonString();
            request.SetJson(body);
            Log.Info(Secrets.Mask($"{logTag}.CoSendRequest... {request.Address} <{body}>"));
            request.Send();
            yield return Timing.WaitUntilDone(request);

            var response = Read<T>(request.Response);
            if (response.Error == null)
                Log.Info(Secrets.Mask($"{logTag}.CoSendRequest ok, {request.Address}, {response.ResponseBody}"));
            else
                Log.Warning($"{logTag}.CoSendRequest error, {request.Address}, {response.Error}");

            cb(response);
        }
    }

    static T Read<T>(RawResponse answer)
        where T : Response, new()
    {
        if (answer.Code != 200 || !ServiceJson.TryRead(answer.Text, out T? response, out _))
            response = new T { Error = DescribeError<T>(answer) };

        response.HttpCode = answer.Code;
        response.ResponseBody = answer.Text;
        return response;
    }

    /// <summary>Returns the status and the error, without secrets, because callers log them.</summary>
    static string DescribeError<T>(RawResponse response)
    {
        if (response.Code == 200)
            return $"200 Failed to deserialize {typeof(T).Name}";

        string error = Secrets.Mask(response.Text ?? response.Error ?? "unknown error");
        return response.Code == 0 ? error : $"{response.Code} {error}";
    }
}
