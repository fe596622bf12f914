namespace Skelmoor.Debugging;

/// <summary>Requests the player's identity from the cloud, and its deletion.</summary>
sealed class DebugMenuSync : DebugPanel
{
    string status = "";
    string? identityId;

    protected override void AddEntries()
    {
        Rows.Button("Get ID", GetId);
        Rows.Button("Delete Identity", DeleteIdentity);
        Rows.NewLine();
        Rows.Text(() => status, cells: 4);
    }

    void GetId()
    {
        status = "GetId...";
        AuthService.Instance.GetAuthsForDebugSync((result, auths, error) =>
        {
            if (result != AuthService.AuthResult.Success)
            {
                status = "GetId Auth error: " + error;
                return;
            }

            identityId = auths!.Select(it => it.CognitoDeveloperToken?.IdentityId).FirstOrDefault();
            status = identityId ?? "none";
        });
    }

    void DeleteIdentity()
    {
        if (string.IsNullOrEmpty(identityId))
        {
            status = "identity is empty";
            return;
        }

        AuthService.Instance.GetPrimaryAuth((result, auth, error) =>
        {
            if (result != AuthService.AuthResult.Success)
            {
                status = $"GetAuth: {result} {error}";
                return;
            }

            status = $"DeleteIdentity {identityId}...";
            SyncServerRequests.DeleteIdentity(identityId, auth!, response => status = response.Error ?? response.Message ?? "Deleted");
        });
    }
}
