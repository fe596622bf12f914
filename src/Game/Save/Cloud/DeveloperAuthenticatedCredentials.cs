using System.Text.Json;
using System.Text.Json.Nodes;
using Skelmoor.Services;
using Skelmoor.Services.Datasets;
using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>Exchanges the player's identity proof for a cloud id and a token that authorises later requests.</summary>
public static class DeveloperAuthenticatedCredentials
{
    public sealed record DeveloperAuthToken(string Token, DateTime Expiration,
        string GameCenterId, string GameCenterAlias, string IdentityId)
    {
        public bool IsExpired(DateTime now) => now >= Expiration;

        /// <summary>Leaves out the token, because this is logged.</summary>
        public override string ToString() =>
            $"GcId:{GameCenterId} UserName:{GameCenterAlias} IdentityId:{IdentityId} Expiration:{Expiration}";
    }

    sealed class Reply : EngineWebRequestUtils.Response
    {
        public string? IdentityId { get; set; }
        public string? Token { get; set; }
        public int? Expiration { get; set; }
    }

    const int ProtocolVersion = 290, TimeoutSeconds = 30;

    /// <summary>Tokens count as expired this long before they are, so that none expires in transit.</summary>
    static readonly TimeSpan DeveloperTokenPreemptExpiryTime = TimeSpan.FromMinutes(1);

    internal static ServiceRequest CreateRequest(string path) =>
        new("POST", $"https://{CloudService.Host}/{(Game.IsProduction ? "prod" : "dev")}/{path}") { TimeoutSeconds = TimeoutSeconds };

    /// <summary>Warms up JSON and secret masking on another thread, because their first use is too slow for a single frame.</summary>
    public static void WarmUp() => Worker.Run(() =>
    {
        ServiceJson.TryRead<Reply>(Secrets.Mask("""{ "IdentityId": "", "Token": "", "Expiration": 0 }"""), out _, out _);
        return JsonSerializer.SerializeToNode(new DeveloperAuthToken("", default, "", "", ""));
    });

    /// <param name="cb">called once, with a token or an error</param>
    public static void RequestDeveloperAuthToken(Auth gameCenterAuth, Action<DeveloperAuthToken?, string?> cb)
    {
        var proof = gameCenterAuth.GameCenterSignature!;
        Log.Info($"CoContactProvider GCID:{proof.PlayerId}...");

        // The service on this machine only reads the proof. A real one also expects the other members.
        var body = new JsonObject
        {
            ["PlayerId"] = proof.PlayerId,
            ["BundleId"] = Game.BundleId,
            ["PublicKeyUrl"] = proof.PublicKeyUrl,
            ["Signature"] = proof.SignatureBase64,
            ["Salt"] = proof.SaltBase64,
            ["Timestamp"] = proof.Timestamp,
            ["Logins"] = new JsonObject(),
            ["TokenDuration"] = 0,
            ["version"] = ProtocolVersion,
            ["userId"] = SyncManager.Instance.UserId,
        };

        Game.Instance.RunRoutineOnSceneObject(
            EngineWebRequestUtils.CoSendRequest<Reply>("CoContactProvider", CreateRequest("gamecenter/login"), body, Read),
            Segment.Realtime);

        static string FindMissingMember(Reply reply)
        {
            if (reply.IdentityId is null or "")
                return "IdentityId";

            return reply.Token == null ? "Token" : "Expiration";
        }

        void Read(Reply reply)
        {
            if (reply is { Error: null, IdentityId: { Length: > 0 } identityId, Token: { } token, Expiration: { } seconds })
            {
                var expiration = TimeUtils.ConvertToDateTime(seconds) - DeveloperTokenPreemptExpiryTime;
                var authToken = new DeveloperAuthToken(token, expiration, gameCenterAuth.UserId, gameCenterAuth.UserName, identityId);
                Log.Info($"CoContactProvider ok, {authToken}");
                cb(authToken, null);
                return;
            }

            if (reply.Error != null)
            {
                cb(null, reply.Error);
                return;
            }

            string missingMember = FindMissingMember(reply);
            Log.Warning("CoContactProvider, failed to parse json, " + missingMember);
            cb(null, "Missing " + missingMember);
        }
    }
}
