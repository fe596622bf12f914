using System.Globalization;
using System.Text.Json.Nodes;
using Skelmoor.Services;
using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>How a command travels. One of each kind runs at a time, and none is sent again by itself.</summary>
public sealed partial class WECommunication
{
    enum ClientCommandID { StateLight, StateHeavy, Start, Reward, Post, ChangeTimeOffset, SendXmasDeck, ReceiveXmasDeck }

    /// <param name="Code">0 if there was no answer</param>
    sealed record Failure(int Code, string Message, bool IsNetworkError);

    public const string Host = "events";

    const int TimeoutSeconds = 20;

    readonly Dictionary<ClientCommandID, ServiceRequest> activeCommands = [];
    bool nowWaiting, nowGeneratingAuth;

    /// <summary>Counts loads of the player, so that nothing asked for the one before is used.</summary>
    int generation;

    static string NameOf(ClientCommandID command) => command is ClientCommandID.StateLight or ClientCommandID.StateHeavy
        ? "state"
        : char.ToLowerInvariant($"{command}"[0]) + $"{command}"[1..];

    static string AddressOf(ClientCommandID command) =>
        $"https://{Host}/{(Game.IsProduction ? "prod" : "test")}{(command == ClientCommandID.Reward ? "/rewards" : "2019/top")}";

    public void CleanupBeforeOnLoad()
    {
        generation++;
        foreach (var request in activeCommands.Values)
            request.Dispose();
        activeCommands.Clear();
        nowGeneratingAuth = false;
        ForgetAttempt();
        UpdateWaitingIndicator();
    }

    void WithProof(Action onFailure, Action<Auth> send)
    {
        if (nowGeneratingAuth)
            return;
        int asked = generation;
        nowGeneratingAuth = true;
        UpdateWaitingIndicator();
        AuthService.Instance.GetAuthForWeeklyEvent((result, auth, error) =>
        {
            if (asked != generation)
                return;
            nowGeneratingAuth = false;
            if (result == AuthService.AuthResult.Success)
            {
                send(auth!);
            }
            else
            {
                Log.Warning("WECommunication, no proof of identity: " + error);
                onFailure();
            }
            UpdateWaitingIndicator();
        });
    }

    void UpdateWaitingIndicator()
    {
        if (nowWaiting == (nowGeneratingAuth || activeCommands.Count > 0))
            return;
        nowWaiting = !nowWaiting;
        if (nowWaiting)
            Events.RaiseStartWaitingIndicator();
        else
            Events.RaiseStopWaitingIndicator();
    }

    void Execute(ClientCommandID command, JsonObject? auth, JsonObject? data,
        Action<JsonObject> onSuccess, Action<Failure> onFailure, int timeOffset = 0)
    {
        if (activeCommands.ContainsKey(command))
        {
            Log.Line($"WECommunication, command {command} is already active");
            return;
        }
        // The proof and the token stay out of the log.
        Log.Line($"WECommunication Request: {command}; data: {data?.ToJsonString()}");
        var (fakeError, fakeMessage) = GetFakeError(command);
        (string Key, JsonNode? Value)[] members =
        [
            ("cmd", NameOf(command)), ("auth", auth), ("data", data), ("ver", Game.ApplicationVersionInt), ("fakeError", fakeError),
            ("fakeErrorMessage", fakeMessage), ("timeoffset", timeOffset == 0 ? null : timeOffset), ("time", WeeklyEventManager.Now),
        ];
        var request = activeCommands[command] = new ServiceRequest("POST", AddressOf(command)) { Timeout = TimeoutSeconds };
        request.SetJson(new JsonObject(members.Where(static it => it.Value != null)
            .Select(static it => KeyValuePair.Create(it.Key, it.Value))).ToJsonString());
        request.Send();
        UpdateWaitingIndicator();
        Game.Instance.RunRoutineOnSceneObject(CoAwait(command, request, onSuccess, onFailure), Segment.Realtime);
    }

    /// <summary>A developer asks for one with "post 500 some words".</summary>
    static (int?, string?) GetFakeError(ClientCommandID command) =>
        !Game.IsProduction && Settings.Instance.LocalSave.WeeklyEventFakeError
            ?.Split(' ', 3, StringSplitOptions.RemoveEmptyEntries) is [var name, var code, var words]
        && name.Equals(NameOf(command), StringComparison.OrdinalIgnoreCase)
            && int.TryParse(code, CultureInfo.InvariantCulture, out int number)
            ? (number, words)
            : (null, null);

    IEnumerator<float> CoAwait(ClientCommandID command, ServiceRequest request, Action<JsonObject> onSuccess, Action<Failure> onFailure)
    {
        int asked = generation;
        while (asked == generation && !request.IsDone)
            yield return Timing.WaitForFrame;
        if (asked != generation)
            yield break;
        var answer = request.Answer;
        request.Dispose();
        activeCommands.Remove(command);
        UpdateWaitingIndicator();
        Log.Line($"WECommunication Response: {command}; code: {answer.Code}");
        var body = answer.Code == 0 ? null : TryReadObject(answer.Body);
        if (answer.Code == 200 && body != null)
            onSuccess(body);
        else
            onFailure(new Failure(answer.Code, body?["message"]?.ToString() ?? answer.Text ?? answer.Error ?? "",
                IsNetworkError: answer.Code == 0));
    }

    static JsonObject? TryReadObject(byte[] body)
    {
        try
        {
            return ServiceJson.ReadObject(body);
        }
        catch (Refusal)
        {
            return null;
        }
    }
}
