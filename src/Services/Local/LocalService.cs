using System.Net;
using System.Text.Json.Nodes;

namespace Skelmoor.Services;

/// <summary>
/// A service on this machine that receives and returns JSON. Derived classes only implement the protocol: they change the state freely and
/// can throw a <see cref="ServiceException"/> at any point. Changes are saved before the caller gets the answer, or else discarded.
/// </summary>
/// <param name="host">the service's host name, which is also the name of its file</param>
public abstract class LocalService<TState>(string host)
    where TState : class, new()
{
    public ServiceStore<TState> Store => field ??= new ServiceStore<TState>(host) { IsValid = IsValid };

    /// <summary>Whether the service answers on another thread. It must not use any state of the game then.</summary>
    protected virtual bool RunsOnWorker => false;

    /// <summary>Starts answering, unless the settings name a real service instead.</summary>
    public void Start()
    {
        if (RunsOnWorker)
            ServiceHosts.RegisterOnWorker(host, Handle);
        else
            ServiceHosts.Register(host, Handle);

        LocalServices.ApplySettings(host);
    }

    public RawResponse Handle(ServiceRequest request)
    {
        try
        {
            ServiceException.ThrowUnless(request.Method == "POST", "Only POST is allowed.", HttpStatusCode.MethodNotAllowed);
            var body = ServiceJson.ReadObject(request.Body);
            return RawResponse.Ok(Store.Update((state, now) => Handle(body, state, now).ToJsonString()));
        }
        catch (ServiceException error)
        {
            return RawResponse.Ok(DescribeError(error)) with { Code = (int)error.Code, Error = error.Code.ToString() };
        }
    }

    /// <summary>Handles the request, and returns the body of the answer.</summary>
    /// <param name="now">seconds since 1970, which never decrease</param>
    protected abstract JsonNode Handle(JsonObject request, TState state, int now);

    /// <summary>Returns the body of the answer to a refused request: by default, JSON with the message.</summary>
    protected virtual string DescribeError(ServiceException error) => new JsonObject { ["message"] = error.Message }.ToJsonString();

    /// <inheritdoc cref="ServiceStore{TState}.IsValid"/>
    protected virtual bool IsValid(TState state) => true;
}
