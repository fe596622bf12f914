using System.Text.Json;
using System.Text.Json.Nodes;
using Skelmoor.Engine;
using Skelmoor.Skedra;

namespace Skelmoor.Services;

/// <summary>Posts JSON to a service and hands back its answer as a record. A failure is a record with an error text, never an exception.</summary>
public static class EngineWebRequestUtils
{
    /// <summary>The further members of a derived record are filled from the answer by name.</summary>
    public class Response
    {
        public long HttpCode { get; set; }

        /// <summary>None on success.</summary>
        public string? Error { get; set; }

        public string? ResponseBody { get; set; }
    }

    /// <param name="cb">called once on the main thread, before the routine ends</param>
    public static IEnumerator<float> CoSendRequest<T>(string logTag, ServiceRequest request, JsonObject json, Action<T> cb)
        where T : Response, new()
    {
        using (request)
        {
            string body = json.ToJsonString();
            request.SetJson(body);
            Log.Line(Secrets.Mask($"{logTag}.CoSendRequest... {request.Address} <{body}>"));
            request.Send();
            yield return Timing.WaitUntilDone(request);
            var response = Read<T>(request.Answer);
            if (response.Error == null)
                Log.Line(Secrets.Mask($"{logTag}.CoSendRequest ok, {request.Address}, {response.ResponseBody}"));
            else
                Log.Warning(Secrets.Mask($"{logTag}.CoSendRequest error, {request.Address}, {response.Error}"));
            cb(response);
        }
    }

    static T Read<T>(ServiceAnswer answer)
        where T : Response, new()
    {
        string? error = answer.Text ?? answer.Error ?? "unknown error";
        if (answer.Code == 200 && ServiceJson.TryRead(answer.Text, out T? response, out _))
            error = null;
        else
            response = new T { Error = answer.Code == 200 ? "Failed to deserialize " + typeof(T).Name : error };
        if (error != null && answer.Code != 0)
            response.Error = $"{answer.Code} {response.Error}";
        response.HttpCode = answer.Code;
        response.ResponseBody = answer.Text;
        return response;
    }
}
