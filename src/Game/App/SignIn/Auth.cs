using Skelmoor.Leaderboards;

namespace Skelmoor;

/// <summary>Who proves the player's identity. CognitoDeveloper is the cloud itself, which exchanges another proof for a token.</summary>
public enum AuthProvider { GameCenter, Google, CognitoDeveloper }

/// <summary>A provider's proof of the player's identity.</summary>
public sealed class Auth
{
    public AuthProvider Provider { get; init; }
    public IGameCenter.IdentityVerificationSignature? GameCenterSignature { get; init; }

    /// <summary>The proof from providers that use a token instead of a signature.</summary>
    public string? Token { get; init; }
    public string UserId { get; init; } = "";
    public string UserName { get; init; } = "";
    public DeveloperAuthenticatedCredentials.DeveloperAuthToken? CognitoDeveloperToken { get; init; }

    public static Auth FromCognitoDeveloperToken(DeveloperAuthenticatedCredentials.DeveloperAuthToken token) =>
        new() { Provider = AuthProvider.CognitoDeveloper, CognitoDeveloperToken = token };

    public static Auth FromGameCenterSignature(IGameCenter.IdentityVerificationSignature sig, string userName) =>
        new() { Provider = AuthProvider.GameCenter, GameCenterSignature = sig, UserId = sig.PlayerId, UserName = userName };
}
