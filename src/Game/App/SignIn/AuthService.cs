/*
 * Supplies proofs of the player's identity through callbacks, based on the sign-in state that
 * LeaderboardService reports. GetAuth serves a single provider: it checks the sign-in, then asks
 * the game center for a signature or SyncManager for a token. Arena and weekly events use it for a
 * signature, while sync goes through GetMultipleAuths, which calls it for one provider after
 * another. No request leaves state behind here, so each one sees the sign-in as it is at that
 * moment.
 */
using Skelmoor.Leaderboards;

namespace Skelmoor;

/// <summary>Gets identity proofs for sync, arena and events. The callback of each request is always called exactly once.</summary>
public sealed class AuthService
{
    public enum AuthResult { None, NotLoggedIn, Success, Error }

    public delegate void AuthCallback(AuthResult result, Auth? auth, string? error);

    public delegate void MultipleAuthCallback(AuthResult result, List<Auth>? auths, string? error);

    public static AuthService Instance { get; } = new();

    static LeaderboardService Leaderboard => LeaderboardService.Instance;

    /// <summary>
    /// An undefined enum value throws even while nobody is signed in.
    /// </summary>
    public bool HasLoggedInProvider(AuthProvider provider)
    {
        if (!Enum.IsDefined(provider))
            throw new InvalidOperationException(provider.ToString());

        // one sign-in serves all providers
        return Leaderboard.IsAuthenticated;
    }

    public void GetAuth(AuthProvider provider, AuthCallback cb)
    {
        bool isLoggedIn = HasLoggedInProvider(provider);
        // Google is a valid provider but has no branch here, so it ends in NotLoggedIn even while
        // a player is signed in.
        if (isLoggedIn && provider == AuthProvider.GameCenter && Leaderboard.GameCenter is { } gameCenter)
            GetSignature(gameCenter, cb);
        else if (isLoggedIn && provider == AuthProvider.CognitoDeveloper)
            GetToken(cb);
        else
            cb(AuthResult.NotLoggedIn, auth: null, error: null);
    }

    static void GetToken(AuthCallback cb) => SyncManager.Instance.GetCognitoDeveloperToken((result, token, error) =>
    {
        // The result passes through unchanged, so a missing token can arrive with any result and
        // callers have to check for a null auth.
        var auth = token == null ? null : Auth.FromCognitoDeveloperToken(token);
        cb(result, auth, error);
    });

    static void GetSignature(IGameCenter gameCenter, AuthCallback cb)
    {
        // Read before the request, because the signature can arrive later, and the alias is empty
        // once the player has signed out.
        string name = Leaderboard.PlayerAlias;
        gameCenter.GenerateIdentityVerificationSignature((error, proof) =>
        {
            if (string.IsNullOrEmpty(error))
                cb(AuthResult.Success, Auth.FromGameCenterSignature(proof!, name), error: null);
            else
                cb(AuthResult.Error, auth: null, error);
        });
    }

    public void GetPrimaryAuth(AuthCallback cb) => GetAuth(AuthProvider.GameCenter, cb);

    public void GetAuthForPVP(AuthCallback cb) => GetPrimaryAuth(cb);

    public void GetAuthForWeeklyEvent(AuthCallback cb) => GetPrimaryAuth(cb);

    /// <summary>
    /// Without a Game Center the list is empty, which makes GetAuthsForSync report NotLoggedIn at
    /// once.
    /// </summary>
    public List<AuthProvider> GetPossibleAuthProvidersForSync() => Leaderboard.IsGameCenter ? [AuthProvider.CognitoDeveloper] : [];

    public bool HasAnyLoggedInAuthForSync() => GetPossibleAuthProvidersForSync().Any(HasLoggedInProvider);

    public void GetAuthsForSync(MultipleAuthCallback cb) => GetMultipleAuths(GetPossibleAuthProvidersForSync(), [], cb);

    public void GetAuthsForDebugSync(MultipleAuthCallback cb) => GetAuthsForSync(cb);

    /// <summary>
    /// Collects proofs from all providers to which the player is signed in; NotLoggedIn if there are none. Stops at the first error.
    /// </summary>
    public void GetMultipleAuths(List<AuthProvider> remainingProviders, List<Auth> completedAuths, MultipleAuthCallback cb)
    {
        if (remainingProviders.Count == 0)
        {
            if (completedAuths.Count > 0)
                cb(AuthResult.Success, completedAuths, error: null);
            else
                cb(AuthResult.NotLoggedIn, auths: null, error: null);

            return;
        }

        GetAuth(remainingProviders[0], (result, auth, error) =>
        {
            if (result == AuthResult.Error)
            {
                cb(result, auths: null, error);
                return;
            }

            // A provider without a proof is skipped, not treated as a failure. The proofs go into
            // a new list, so the caller's list stays as it was.
            List<Auth> completed = auth == null ? completedAuths : [.. completedAuths, auth];
            // The list is one shorter on each call, which ends the recursion: [CognitoDeveloper]
            // becomes [], and then the collected proofs are reported.
            GetMultipleAuths(remainingProviders[1..], completed, cb);
        });
    }
}
