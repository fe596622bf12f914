/*
 * Sends the request that removes a player's cloud identity, proven by a Game Center signature.
 * DeleteCurrentIdentity takes the id from the current account, obtains the auth and passes both to
 * DeleteIdentity, which builds the JSON body and sends it. Failures found before sending reach the
 * same callback as the server's response, as a response with Error set.
 */
using System.Text.Json.Nodes;
using Skelmoor.Services;
using Skelmoor.Services.Datasets;

namespace Skelmoor;

/// <summary>Asks the cloud to delete a player and all his data.</summary>
public static class SyncServerRequests
{
    public sealed class DeleteIdentityResponse : AWSLambdaUtils.Response
    {
        public string? IdentityId { get; set; }
        public string? Message { get; set; }
    }

    public static void DeleteCurrentIdentity(Action<DeleteIdentityResponse> cb)
    {
        // Read before authentication starts, so a later account change can't redirect the
        // deletion.
        string identityId = SyncManager.Instance.CurrentAccount.IdentityIdOrEmpty;
        if (identityId == "")
        {
            cb(new DeleteIdentityResponse { Error = "Never synced" });
            return;
        }

        AuthService.Instance.GetAuth(AuthProvider.GameCenter, (_, auth, error) =>
        {
            if (auth == null)
                cb(new DeleteIdentityResponse { Error = "get auth failed: " + error });
            else
                DeleteIdentity(identityId, auth, cb);
        });
    }

    public static void DeleteIdentity(string identityId, Auth auth, Action<DeleteIdentityResponse> cb)
    {
        // Checked again because callers can come here directly with their own id and auth.
        if (identityId == "")
        {
            cb(new DeleteIdentityResponse { Error = "Empty IdentityId" });
            return;
        }

        // Cmd carries this method's name, so renaming the method changes the request.
        var body = new JsonObject
        {
            ["Cmd"] = nameof(DeleteIdentity),
            ["Ver"] = Game.ApplicationVersionInt,
            ["Data"] = new JsonObject { ["IdentityId"] = identityId },
            ["Auth"] = new JsonObject { ["GC"] = auth.GameCenterSignature!.ToJson() },
        };
        AWSLambdaUtils.SendRequest(logTag: "KorvSync", new CloudFunctionClient(), CloudService.DeletionFunction,
            versionOrAlias: Game.IsProduction ? "prod" : "test", body, cb);
    }
}
