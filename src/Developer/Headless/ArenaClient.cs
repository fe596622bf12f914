using System.Text.Json.Nodes;
using Skelmoor.Services;

namespace Skelmoor.Debugging;

/// <summary>Calls the arena's service like the game, but synchronously. For tests and the workbench.</summary>
sealed class ArenaClient
{
    /// <summary>The password from the service; null signs in with the player's signature.</summary>
    public string? Password { get; set; }

    /// <summary>The status code of the last answer.</summary>
    public int Code { get; private set; }

    /// <summary>The last room that the service described.</summary>
    public JsonNode Room { get; private set; } = new JsonObject();

    public int League => (int)Room["League"]!;

    /// <summary>The player's place in the room, from 0.</summary>
    public int Place => (int)Room["CurUserIdx"]!;
    public int TagCount => (int)Room["Medals"]![Place]!;
    public int LostTagCount => Room["CurUserLostTo"]!.AsArray().Count;
    public string[] RivalIds =>
        [.. Room["UserIds"]!.AsArray().Select(it => (string)it!).Where(it => it != LocalPlayer.Instance.Id)];

    /// <summary>The number of the last result that has been paid. Set it back to receive a result again.</summary>
    public int LastPaidResultNumber { get; set; }

    /// <summary>Requests the player's room. A result in the answer counts as paid.</summary>
    /// <param name="defence">the player's new defence, if any</param>
    public JsonNode? GetStatus(GridDeck? defence = null)
    {
        var data = ServiceJson.ToNode(defence ?? new object());
        data["Paid"] = LastPaidResultNumber;

        var response = SendRequest("GetStatus", data);
        LastPaidResultNumber = (int?)response?["StatusData"]?["Number"] ?? LastPaidResultNumber;
        return response;
    }

    public JsonNode? EndSeries(IEnumerable<string> defeatedIds) => SendRequest("EndFightRoom", new { Defeated = defeatedIds });

    /// <returns>null if the service refused</returns>
    public JsonNode? SendRequest(string command, object? data = null)
    {
        var player = LocalPlayer.Instance;
        object auth = Password == null ? new { player.Id, Sig = player.Signature, Slt = player.Salt } : new { Pass = Password };
        using var request = new ServiceRequest("POST", $"https://{ArenaService.Host}/");
        request.SetJson(ServiceJson.ToNode(new { Data = data, Cmd = command, Auth = auth }).ToJsonString());

        var response = RivalServices.Arena.Handle(request);
        Code = response.Code;
        if (Code != 200)
            return null;

        var json = JsonNode.Parse(response.Body)!;
        Password = (string?)json["Pass"] ?? Password;
        Room = json["Room"] ?? Room;

        return json;
    }
}
