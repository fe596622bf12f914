using System.Text.Json.Nodes;
using Skelmoor.Leaderboards;
using Skelmoor.SaveGame;
using static Skelmoor.PVPServer.CommandType;

namespace Skelmoor;

/// <summary>Authenticates every request: with the arena's password, or with an identity proof if a new password is needed.</summary>
public sealed class PVPServerPasswordHandler : ISaveable
{
    const string PasswordKey = "PVPServerPasswordHandler.password", UserKey = "PVPServerPasswordHandler.userId";

    string password = "";

    /// <summary>The id of the player to whom the password belongs.</summary>
    string userId = "";

    /// <summary>The password of the last fight, which must end with the password it began with.</summary>
    string savedPassword = "";

    public static PVPServerPasswordHandler Instance { get; } = new();

    public string Password
    {
        get => password;
        set
        {
            password = value;
            userId = value == "" ? "" : LeaderboardService.Instance.PlayerId;
        }
    }

    /// <summary>Forgets the password after the arena has refused it.</summary>
    public void Forget()
    {
        Password = "";
        // Otherwise the last fight could never be reported, and no new one could begin.
        savedPassword = "";
    }

    public void Init() => LeaderboardService.Instance.AuthenticationChanged += ForgetOtherPlayersPassword;

    void ForgetOtherPlayersPassword()
    {
        if (LeaderboardService.Instance is { IsAuthenticated: true } players && players.PlayerId != userId)
            Password = "";
    }

    /// <summary>Adds "Auth" to the body of a request.</summary>
    /// <param name="onCompleteCallback">receives the error; null on success</param>
    public void HandleCommand(PVPServer.CommandType cmd, JsonObject body, Action<string?> onCompleteCallback)
    {
        if (password != "")
        {
            if (cmd is BeginFightUser or BeginFightRoom)
                savedPassword = password;

            bool endsFight = cmd is EndFightUser or EndFightRoom;
            bool needsSavedPassword = endsFight && savedPassword != "";
            body["Auth"] = new JsonObject { ["Pass"] = needsSavedPassword ? savedPassword : password };
            onCompleteCallback(null);
        }
        else if (cmd == GetStatus)
        {
            AuthService.Instance.GetAuthForPVP((_, auth, error) =>
            {
                if (auth == null)
                {
                    onCompleteCallback(error ?? "No auth.");
                    return;
                }

                body["Auth"] = auth.GameCenterSignature!.ToJson();
                onCompleteCallback(null);
            });
        }
        else
        {
            onCompleteCallback("Only \"GetStatus\" command may take empty password.");
        }
    }

    public void OnSave(ISaver saverLocal, ISaver saverServer)
    {
        saverLocal.SaveItem(PasswordKey, password);
        saverLocal.SaveItem(UserKey, userId);
    }

    public void CleanupBeforeOnLoad() => Password = "";

    public void OnLoad(ILoader loaderLocal, ILoader loaderServer)
    {
        password = loaderLocal.LoadItem(PasswordKey, "") ?? "";
        userId = loaderLocal.LoadItem(UserKey, "") ?? "";
        // The player has usually signed in before the first load.
        ForgetOtherPlayersPassword();
    }
}
