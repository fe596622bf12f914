using System.Net;
using System.Text.Json.Nodes;
using Skelmoor.Services;
using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// Sends the arena's five commands, one at a time. Each callback is called exactly once. Failures are shown to the player here. Lists of
/// numbers in responses stay raw JSON, for <see cref="ServerUnitsSerializer.ToBytes"/>.
/// </summary>
public sealed class PVPServer
{
    public enum CommandType { None, GetStatus, BeginFightUser, EndFightUser, BeginFightRoom, EndFightRoom }

    public abstract class RoomResponse : EngineWebRequestUtils.Response
    {
        public JsonObject? Room { get; set; }

        /// <summary>One of the codes in <see cref="Skelmoor.StatusData"/>.</summary>
        public int Status { get; set; } = Skelmoor.StatusData.None;

        /// <summary>
        /// The room as an object; null if the response is an error or has no valid room. Parsed only once, because <see cref="PVPManager"/>
        /// adds to it what has changed.
        /// </summary>
        [System.Text.Json.Serialization.JsonIgnore]
        public Room? RoomObject
        {
            get
            {
                if (Error != null)
                    return null;

                field ??= Skelmoor.Room.FromJson(Room);
                return field;
            }
        }
    }

    public sealed class GetStatusResponse : RoomResponse
    {
        public JsonNode? Deck { get; set; }
        public JsonNode? Skins { get; set; }
        public JsonObject? StatusData { get; set; }
        public string? Pass { get; set; }

        [System.Text.Json.Serialization.JsonIgnore]
        public StatusData? StatusDataObject => Error == null ? Skelmoor.StatusData.FromJson(StatusData) : null;
    }

    /// <summary>The rival's deck and bus, or an updated room if he has left.</summary>
    public sealed class BeginFightUserResponse : RoomResponse
    {
        public JsonNode? Deck { get; set; }
        public JsonNode? Bus { get; set; }
        public JsonNode? Skins { get; set; }

        /// <summary>A mask with a bit for each unit that has its special power.</summary>
        public uint SpecPowers { get; set; }
    }

    public sealed class EndFightUserResponse : RoomResponse;

    public sealed class EndFightRoomResponse : RoomResponse;

    public sealed class BeginFightRoomResponse : EngineWebRequestUtils.Response
    {
        public List<string>? UserIds { get; set; }
        public List<string>? Nicks { get; set; }
        public JsonArray? Decks { get; set; }
        public JsonArray? Buses { get; set; }
        public JsonArray? Skins { get; set; }

        /// <summary>For each rival, the mask of the units that have their special power.</summary>
        public List<uint>? SpecPowers { get; set; }

        /// <summary>Indices of the members that the player has already beaten.</summary>
        public List<int>? Defeated { get; set; }

        /// <summary>How many wins in this series promote the player at once; -1 in the top league.</summary>
        public int InstaPromoteWins { get; set; } = -1;
    }

    public const string Host = "arena";

    const int TimeoutSeconds = 30;

    /// <summary>The version in the service's address. Unlike <see cref="ServerVersion"/>, it doesn't rise with the game's.</summary>
    const int ProtocolVersion = 270;

    /// <summary>The commands that are waiting for the player's identity proof.</summary>
    readonly HashSet<CommandType> authenticatingCommands = [];
    bool isSending;

    public static PVPServer Instance { get; } = new();

    public static int ServerVersion => Game.ApplicationVersionInt;

    static PVPServerPasswordHandler Passwords => PVPServerPasswordHandler.Instance;

    public static string GetServerUrl() => $"https://{Host}/{(Game.IsProduction ? "prod" : "test")}{ProtocolVersion}/a";

    public void GetStatus(Action<GetStatusResponse> callback)
    {
        // Start would also refuse it, but only after the password and the deck's state have changed.
        if (RefuseIfAuthenticating(CommandType.GetStatus, callback))
            return;

        var manager = PVPManager.Instance;
        var data = new JsonObject
        {
            ["Coins"] = MoneyManager.Instance.Coins,
            ["Rk"] = RankStorage.Instance.PlayerLevel,
            ["Paid"] = manager.LastPaidResult,
        };

        if (!manager.PVPStudied)
        {
            data["Newbie"] = true;
            // Without a password, the request carries a proof of the player's identity instead.
            Passwords.Password = "";
        }

        bool sendsDeck = manager.NeedSendDeck && manager.ActiveDeck.Count > 0;
        if (sendsDeck)
        {
            manager.NeedSendDeck = false;
            manager.AddDefence(data);
        }

        Start<GetStatusResponse>(CommandType.GetStatus, data, response =>
        {
            // Otherwise the next response would restore the old deck.
            if (response.Error != null && sendsDeck)
                manager.NeedSendDeck = true;
            if (response is { Error: null, Pass: { } password })
                Passwords.Password = password;

            callback(response);
        });
    }

    /// <summary>Requests a fight against a single rival.</summary>
    public void BeginFightUser(string rivalId, Action<BeginFightUserResponse> callback) =>
        Start(CommandType.BeginFightUser, new JsonObject { ["UserId"] = rivalId }, callback);

    /// <summary>Reports that the player has beaten this rival.</summary>
    public void EndFightUser(string rivalId, Action<EndFightUserResponse> callback) =>
        Start(CommandType.EndFightUser, new JsonObject { ["UserId"] = rivalId }, callback);

    /// <summary>Requests a series of fights against the whole room.</summary>
    public void BeginFightRoom(Action<BeginFightRoomResponse> callback) => Start(CommandType.BeginFightRoom, data: null, callback);

    /// <summary>Reports whom the player has beaten in a series.</summary>
    public void EndFightRoom(IEnumerable<string> defeated, Action<EndFightRoomResponse> callback) =>
        Start(CommandType.EndFightRoom, new JsonObject { ["Defeated"] = ServiceJson.ToNode(defeated) }, callback);

    bool RefuseIfAuthenticating<T>(CommandType command, Action<T> callback) where T : EngineWebRequestUtils.Response, new()
    {
        if (!authenticatingCommands.Contains(command))
            return false;

        Finish(new T { Error = "already executing command " + command }, callback);
        return true;
    }

    void Start<T>(CommandType command, JsonObject? data, Action<T> callback) where T : EngineWebRequestUtils.Response, new()
    {
        if (RefuseIfAuthenticating(command, callback))
            return;

        JsonObject body = data == null ? [] : new() { ["Data"] = data };
        body["Cmd"] = command.ToString();
        body["Ver"] = ServerVersion;
        authenticatingCommands.Add(command);

        Passwords.HandleCommand(command, body, error =>
        {
            authenticatingCommands.Remove(command);

            if (error == null)
                Game.Instance.RunRoutineOnSceneObject(CoSend(command, body, callback), Segment.Realtime);
            else
                Finish(new T { Error = error }, callback);
        });
    }

    IEnumerator<float> CoSend<T>(CommandType command, JsonObject body, Action<T> callback) where T : EngineWebRequestUtils.Response, new()
    {
        while (isSending)
            yield return Timing.WaitForFrame;

        isSending = true;
        body["Time"] = TimeUtils.ConvertToUnixTimestamp(ConfigAndDateLoader.BestKnownDate);

        var request = new ServiceRequest("POST", GetServerUrl()) { TimeoutSeconds = TimeoutSeconds };
        yield return Timing.WaitFor(EngineWebRequestUtils.CoSendRequest<T>(command.ToString(), request, body, response =>
        {
            isSending = false;
            Finish(response, callback);
        }));
    }

    static void Finish<T>(T response, Action<T> callback) where T : EngineWebRequestUtils.Response
    {
        if (response.HttpCode == (int)HttpStatusCode.Unauthorized)
            Passwords.Forget();

        if (response.HttpCode == (int)HttpStatusCode.UpgradeRequired)
            Alerts.ShowUpdateRequiredAlert(quitGame: false, canRepeat: true);
        else if (response.Error is { } error)
        {
            Log.Warning("PVPServer: " + error);
            // Despite its name, this text says that the arena doesn't answer.
            NativeAlert.Instance.Show(Texts.Get("gui.menu.pvp.main.roomView.closed"));
        }

        callback(response);
    }
}
