namespace Skelmoor.Leaderboards;

/// <summary>A service that knows the player's identity. Despite its name it is a class, and stores no scores.</summary>
public abstract class ILeaderboard
{
    public event Action AuthenticationChanged = delegate { };

    public abstract bool IsAuthenticated { get; }

    /// <summary>The player's id; like the alias, empty while nobody is signed in.</summary>
    public abstract string LocalPlayerId { get; }
    public abstract string LocalPlayerAlias { get; }

    public virtual void Dispose() { }

    public abstract void AuthenticateWithoutUI();

    /// <param name="onCompleted">called at the end, whether or not the player signed in</param>
    public abstract void AuthenticateWithUI(Action? onCompleted);

    public abstract void Logout();

    protected void RaiseAuthenticationChanged() => AuthenticationChanged();
}

/// <summary>A service without any sign-in.</summary>
public sealed class StubLeaderboard : ILeaderboard
{
    public override bool IsAuthenticated => false;
    public override string LocalPlayerId => "";
    public override string LocalPlayerAlias => "";

    public override void AuthenticateWithoutUI() { }

    public override void AuthenticateWithUI(Action? onCompleted) => onCompleted?.Invoke();

    public override void Logout() { }
}
