using System.Net;
using System.Text.Json.Nodes;

namespace Skelmoor.Services;

/// <summary>
/// A service on this machine that receives and returns JSON. Derived classes only implement the protocol: they change the state freely and
/// can throw a <see cref="Refusal"/> at any point. Changes are saved before the caller gets the answer, or else discarded.
/// </summary>
/// <param name="host">the service's host name, which is also the name of its file</param>
public abstract class LocalService<TState>(string host)
    where TState : class, new()
{
    public ServiceStore<TState> Store => field ??= new ServiceStore<TState>(host) { IsSound = IsSound };

    /// <summary>Whether the service answers on another thread. It must not use any state of the game then.</summary>
    protected virtual bool WorksAside => false;

    /// <summary>Starts answering, unless the settings name a real service instead.</summary>
    public void Serve()
    {
        if (WorksAside)
            ServiceHosts.ServeAside(host, Answer);
        else
            ServiceHosts.Serve(host, Answer);
        LocalServices.FollowSettings(host);
    }

    public ServiceAnswer Answer(ServiceRequest request)
    {
        try
        {
            Refusal.Unless(request.Method == "POST", "Only POST is answered.", HttpStatusCode.MethodNotAllowed);
            var body = ServiceJson.ReadObject(request.Body);
            return ServiceAnswer.Ok(Store.Change((state, now) => Answer(body, state, now).ToJsonString()));
        }
        catch (Refusal refusal)
        {
            return ServiceAnswer.Ok(Describe(refusal)) with { Code = (int)refusal.Code, Error = refusal.Code.ToString() };
        }
    }

    /// <summary>Handles the request, and returns the body of the answer.</summary>
    /// <param name="now">seconds since 1970, which never decrease</param>
    protected abstract JsonNode Answer(JsonObject request, TState state, int now);

    /// <summary>Returns the body of the answer to a refused request.</summary>
    protected virtual string Describe(Refusal refusal) => new JsonObject { ["message"] = refusal.Message }.ToJsonString();

    /// <inheritdoc cref="ServiceStore{TState}.IsSound"/>
    protected virtual bool IsSound(TState state) => true;
}
