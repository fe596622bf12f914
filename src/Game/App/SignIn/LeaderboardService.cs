using Skelmoor.Services;

namespace Skelmoor.Leaderboards;

/// <summary>Knows whether a player is signed in, and who it is. Nobody is signed in before <see cref="Init()"/>.</summary>
public sealed class LeaderboardService
{
    public static LeaderboardService Instance { get; } = new();

    public event Action AuthenticationChanged = delegate { };

    public ILeaderboard? Leaderboard { get; private set; }

    /// <summary>The service if it can prove the player's identity; else null.</summary>
    public IGameCenter? GameCenter => Leaderboard as IGameCenter;
    public bool IsGameCenter => GameCenter != null;
    public bool GameCenterHasLoginView => GameCenter is { HasLoginView: true };

    /// <summary>Whether the player can be asked to sign in now. A Game Center may have no window for that.</summary>
    bool CanShowLogin => !IsGameCenter || GameCenterHasLoginView;

    public bool IsAuthenticated => Leaderboard is { IsAuthenticated: true };
    public string PlayerId => GameCenter?.LocalPlayerId ?? "";
    public string PlayerAlias => GameCenter?.LocalPlayerAlias ?? "";

    public void Init()
    {
        if (Leaderboard == null)
            Init(SettingsFile.IsOn("services.signIn") ? new GameCenterStub() : new StubLeaderboard());
    }

    internal void Init(ILeaderboard leaderboard)
    {
        Leaderboard = leaderboard;
        AuthenticationChecker.Init();
        leaderboard.AuthenticationChanged += OnAuthenticationChanged;

        if (Game.Instance.Exists())
            Game.Instance.ApplicationQuitting += Dispose;

        AuthenticateWithoutUI();
    }

    void OnAuthenticationChanged() => Log.SafeInvoke(AuthenticationChanged);

    void Dispose()
    {
        Leaderboard!.AuthenticationChanged -= OnAuthenticationChanged;
        Leaderboard.Dispose();
    }

    public void AuthenticateWithUI(Action? onCompleted) => Leaderboard?.AuthenticateWithUI(onCompleted);

    public void AuthenticateWithoutUI() => Leaderboard?.AuthenticateWithoutUI();

    public void Logout() => Leaderboard?.Logout();

    /// <summary>Lets the player sign in, if he isn't signed in yet. In spite of the name, there is no warning.</summary>
    public void AuthenticateOrShowWarning() => AuthenticateAndExecuteActionOrShowWarning(owner: null, action: null);

    /// <summary>Runs the action if the player is signed in, or after he has signed in. Does nothing if he can't.</summary>
    /// <param name="owner">the screen that asks; if it has been removed by then, nothing happens</param>
    public void AuthenticateAndExecuteActionOrShowWarning(Component? owner, Action? action)
    {
        if (IsAuthenticated)
            RunIfSignedIn();
        else if (CanShowLogin)
            AuthenticateWithUI(RunIfSignedIn);

        void RunIfSignedIn()
        {
            if (IsAuthenticated && owner.Exists())
                action?.Invoke();
        }
    }
}
