using System.Text.Json.Nodes;

namespace Skelmoor.Leaderboards;

/// <summary>A player service that can also prove the player's identity to other services. A class, despite its name.</summary>
public abstract class IGameCenter : ILeaderboard
{
    /// <param name="error">null or empty on success</param>
    public delegate void IdentityVerificationSignatureGeneratedCallback(string? error, IdentityVerificationSignature? signature);

    /// <summary>The proof that the game's services accept instead of a password.</summary>
    public sealed record IdentityVerificationSignature(string PlayerId,
        string PublicKeyUrl, string SignatureBase64, string SaltBase64, ulong Timestamp)
    {
        public JsonObject ToJson() => new()
        {
            ["Bid"] = Game.BundleId,
            ["Url"] = PublicKeyUrl,
            ["Sig"] = SignatureBase64,
            ["Slt"] = SaltBase64,
            ["Ts"] = Timestamp,
            ["Id"] = PlayerId,
        };

        /// <summary>Leaves out the secrets, in case this is logged.</summary>
        public override string ToString() => "Proof of " + PlayerId;
    }

    readonly List<IdentityVerificationSignatureGeneratedCallback> signatureListeners = [];

    public abstract string LocalPlayerDisplayName { get; }

    /// <summary>Whether the service has a window in which the player can sign in now.</summary>
    public abstract bool HasLoginView { get; }

    /// <summary>Requests a proof. Requests made while one is being created share its result.</summary>
    public void GenerateIdentityVerificationSignature(IdentityVerificationSignatureGeneratedCallback cb)
    {
        signatureListeners.Add(cb);
        if (signatureListeners.Count == 1)
            GenerateIdentityVerificationSignatureInternal();
    }

    /// <summary>Creates the proof. Must call <see cref="OnIdentityVerificationSignatureGenerated"/> exactly once.</summary>
    protected abstract void GenerateIdentityVerificationSignatureInternal();

    protected void OnIdentityVerificationSignatureGenerated(string? error, IdentityVerificationSignature? signature)
    {
        var waitingListeners = signatureListeners.ToArray();
        signatureListeners.Clear();
        foreach (var listener in waitingListeners)
            Log.SafeInvoke(() => listener(error, signature));
    }
}
