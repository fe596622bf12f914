using System.Globalization;
using System.Text.Json.Nodes;
using Skelmoor.Services;
using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>Sends commands, one of each kind at a time, without automatic retries.</summary>
public sealed partial class WECommunication
{
    /// <summary>The commands. StateLight only requests the schedule, StateHeavy also the top list.</summary>
    enum ClientCommandID { None, StateLight, StateHeavy, Start, Reward, Post, ChangeTimeOffset, SendXmasDeck, ReceiveXmasDeck }

    /// <param name="Code">0 if there was no answer</param>
    sealed record Failure(int Code, string Message, bool IsNetworkError);

    public const string Host = "events";

    const int TimeoutSeconds = 20;

    readonly Dictionary<ClientCommandID, ServiceRequest> activeCommands = [];
    bool nowWaiting, nowGeneratingAuth;

    /// <summary>Incremented each time a profile is loaded. Responses to older requests are dropped.</summary>
    int loadCount;

    static string GetName(ClientCommandID command)
    {
        if (command is ClientCommandID.StateLight or ClientCommandID.StateHeavy)
            return "state";

        string name = $"{command}";
        return char.ToLowerInvariant(name[0]) + name[1..];
    }

    /// <summary>Returns the address for a command. Most go to the top list's service, whose address contains its version, 2019.</summary>
    static string GetUrl(ClientCommandID command)
    {
        string stage = Game.IsProduction ? "prod" : "test";
        return command == ClientCommandID.Reward ? $"https://{Host}/{stage}/rewards" : $"https://{Host}/{stage}2019/top";
    }

    public void CleanupBeforeOnLoad()
    {
        loadCount++;
        foreach (var request in activeCommands.Values)
            request.Dispose();

        activeCommands.Clear();
        nowGeneratingAuth = false;
        ForgetAttempt();
        UpdateWaitingIndicator();
    }

    /// <summary>
    /// Gets the player's identity proof. While an earlier call is running, this does nothing and calls neither callback; the player can
    /// press the button again.
    /// </summary>
    /// <param name="warning">logged before the error if the authentication fails</param>
    void RequestAuth(string warning, Action onFailure, Action<Auth> onSuccess)
    {
        if (nowGeneratingAuth)
            return;

        int loadCountAtStart = loadCount;
        nowGeneratingAuth = true;
        UpdateWaitingIndicator();

        AuthService.Instance.GetAuthForWeeklyEvent((result, auth, error) =>
        {
            if (loadCountAtStart != loadCount)
                return;

            nowGeneratingAuth = false;

            if (result == AuthService.AuthResult.Success)
            {
                onSuccess(auth!);
            }
            else
            {
                Log.Warning(warning + error);
                onFailure();
            }

            UpdateWaitingIndicator();
        });
    }

    void UpdateWaitingIndicator()
    {
        bool isWaiting = nowGeneratingAuth || activeCommands.Count > 0;
        if (nowWaiting == isWaiting)
            return;

        nowWaiting = isWaiting;
        if (nowWaiting)
            Events.RaiseStartWaitingIndicator();
        else
            Events.RaiseStopWaitingIndicator();
    }

    void Execute(ClientCommandID command, JsonObject? auth, JsonObject? data,
        Action<JsonObject> onSuccess, Action<Failure> onFailure, int timeOffset = 0)
    {
        if (IsDuplicate(command))
            return;

        if (!TryParseFakeError(command, out int? fakeError, out string? fakeMessage))
        {
            onFailure(new Failure(Code: 0, "The command wasn't sent.", IsNetworkError: false));
            return;
        }

        // "auth" contains an identity proof or a token, which must not be logged.
        Log.Info($"WECommunication Request: {command}; data: {data?.ToJsonString()}");

        (string Key, JsonNode? Value)[] members =
        [
            ("cmd", GetName(command)), ("auth", auth), ("data", data), ("ver", Game.ApplicationVersionInt), ("fakeError", fakeError),
            ("fakeErrorMessage", fakeMessage), ("timeoffset", timeOffset == 0 ? null : timeOffset), ("time", WeeklyEventManager.Now),
        ];

        var body = new JsonObject();
        foreach (var (key, value) in members)
        {
            if (value != null)
                body[key] = value;
        }

        var request = new ServiceRequest("POST", GetUrl(command)) { TimeoutSeconds = TimeoutSeconds };
        activeCommands[command] = request;
        request.SetJson(body.ToJsonString());
        request.Send();
        UpdateWaitingIndicator();
        Game.Instance.RunRoutineOnSceneObject(CoExecuteCommand(command, request, onSuccess, onFailure), Segment.Realtime);
    }

    /// <summary>Whether this command is still waiting for its response. Logs a warning then, because a second one isn't sent.</summary>
    bool IsDuplicate(ClientCommandID command)
    {
        bool isActive = activeCommands.ContainsKey(command);
        if (isActive)
            Log.Warning($"WECommunication.CoExecuteCommand, command {command} is already active");

        return isActive;
    }

    /// <summary>Reads the error that a developer setting simulates for this command, such as "post 500 some words".</summary>
    /// <returns>false, after an alert, if the setting is malformed</returns>
    static bool TryParseFakeError(ClientCommandID command, out int? code, out string? message)
    {
        code = null;
        message = null;

        string setting = Settings.Instance.LocalSave.WeeklyEventFakeError ?? "";
        if (Game.IsProduction || setting == "")
            return true;
        if (setting.Split(' ', 3, StringSplitOptions.RemoveEmptyEntries) is not [var name, var number, var text])
            return Refuse("tokens.Length < 3");
        if (!name.Equals(GetName(command), StringComparison.OrdinalIgnoreCase))
            return true;
        if (!int.TryParse(number, CultureInfo.InvariantCulture, out int parsedCode))
            return Refuse("failed to parse errorCode");

        code = parsedCode;
        message = text;
        return true;

        static bool Refuse(string reason)
        {
            NativeAlert.Instance.Show($"Invalid fake error format ({reason})");
            return false;
        }
    }

    /// <summary>Waits for the response to a command that was sent, and reports success or failure.</summary>
    IEnumerator<float> CoExecuteCommand(
        ClientCommandID command, ServiceRequest request, Action<JsonObject> onSuccess, Action<Failure> onFailure)
    {
        int loadCountAtStart = loadCount;
        while (loadCountAtStart == loadCount && !request.IsDone)
            yield return Timing.WaitForFrame;

        if (loadCountAtStart != loadCount)
        {
            Log.Warning("Request was aborted. Error: Request aborted. ResponseCode: 0. ResponseText: ");
            yield break;
        }

        var response = request.Response;
        request.Dispose();
        activeCommands.Remove(command);
        UpdateWaitingIndicator();
        Log.Info($"WECommunication Response: {command}; code: {response.Code}");

        var body = response.Code == 0 ? null : TryReadObject(response.Body);
        if (response.Code == 200 && body != null)
        {
            onSuccess(body);
            yield break;
        }

        if (response.Code != 0 && body == null)
            Log.Warning(Secrets.Mask($"Got response is not JObject. Response: {response.Text}; url: {request.Address}"));

        string message = body?["message"]?.ToString() ?? response.Text ?? response.Error ?? "";
        onFailure(new Failure(response.Code, Secrets.Mask(message), IsNetworkError: response.Code == 0));
    }

    static JsonObject? TryReadObject(byte[] body)
    {
        try
        {
            return ServiceJson.ReadObject(body);
        }
        catch (ServiceException)
        {
            return null;
        }
    }
}
