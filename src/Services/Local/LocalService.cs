using System.Net;
using System.Text.Json.Nodes;

namespace Skelmoor.Services;

/// <summary>
/// A service on this machine that takes JSON and answers with it. A derived class only speaks its protocol: it changes the state as it
/// likes and throws a <see cref="Refusal"/> at any point. What it changed is on the disk before the caller hears of it, or else forgotten.
/// </summary>
/// <param name="host">at which it answers, and the name of its file</param>
public abstract class LocalService<TState>(string host)
    where TState : class, new()
{
    public ServiceStore<TState> Store => field ??= new ServiceStore<TState>(host) { IsSound = IsSound };

    /// <summary>Whether the service answers on another thread. It may do so if it touches nothing of the game.</summary>
    protected virtual bool WorksAside => false;

    /// <summary>Answers from now on, unless the settings name a real service in its place.</summary>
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

    /// <summary>Does what the request asks, and returns the body of the answer.</summary>
    /// <param name="now">seconds since 1970, never fewer than the last time</param>
    protected abstract JsonNode Answer(JsonObject request, TState state, int now);

    /// <summary>Returns the body of the answer that refuses a request.</summary>
    protected virtual string Describe(Refusal refusal) => new JsonObject { ["message"] = refusal.Message }.ToJsonString();

    /// <inheritdoc cref="ServiceStore{TState}.IsSound"/>
    protected virtual bool IsSound(TState state) => true;
}
