using System.Text.Json.Nodes;

namespace Skelmoor.Leaderboards;

/// <summary>A player service that can also prove to other services who plays.</summary>
public abstract class IGameCenter : ILeaderboard
{
    /// <param name="error">null or empty on success</param>
    public delegate void IdentityVerificationSignatureGeneratedCallback(string? error, IdentityVerificationSignature? signature);

    /// <summary>The proof that the game's services take in place of a password.</summary>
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

        /// <summary>Returns a text without the secrets, in case it gets into a log.</summary>
        public override string ToString() => "Proof of " + PlayerId;
    }

    readonly List<IdentityVerificationSignatureGeneratedCallback> signatureListeners = [];

    public abstract string LocalPlayerDisplayName { get; }

    /// <summary>Whether the service has a window in which a player could sign in now.</summary>
    public abstract bool HasLoginView { get; }

    /// <summary>Asks for a proof. All requests that come while one is being made get the same.</summary>
    public void GenerateIdentityVerificationSignature(IdentityVerificationSignatureGeneratedCallback cb)
    {
        signatureListeners.Add(cb);
        if (signatureListeners.Count == 1)
            GenerateIdentityVerificationSignatureInternal();
    }

    /// <summary>Makes the proof. Must end in one call of <see cref="OnIdentityVerificationSignatureGenerated"/>.</summary>
    protected abstract void GenerateIdentityVerificationSignatureInternal();

    protected void OnIdentityVerificationSignatureGenerated(string? error, IdentityVerificationSignature? signature)
    {
        var waiting = signatureListeners.ToArray();
        signatureListeners.Clear();
        foreach (var listener in waiting)
            Log.Guard(() => listener(error, signature));
    }
}
