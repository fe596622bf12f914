/*
 * Keeps its own copy of the sign-in state and compares it with LeaderboardService in two places.
 * The event handler expects a difference and updates the copy, while a routine that runs each
 * frame expects none. Code that changes the state must therefore raise the event before the
 * routine's next check.
 */
using Skelmoor.Leaderboards;
using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// In developers' games, throws if the sign-in state changes without its event, or the event is raised without a change.
/// </summary>
public sealed class AuthenticationChecker
{
    static AuthenticationChecker? instance;

    bool isAuthenticated = LeaderboardService.Instance.IsAuthenticated;

    bool HasChanged => isAuthenticated != LeaderboardService.Instance.IsAuthenticated;

    public static void Init()
    {
        if (Game.IsProduction || instance != null || !Game.Instance.Exists())
            return;

        instance = new AuthenticationChecker();
        LeaderboardService.Instance.AuthenticationChanged += instance.OnAuthenticationChanged;
        Game.Instance.RunRoutineOnSceneObject(instance.CoCheck(), Segment.Realtime);
    }

    void OnAuthenticationChanged()
    {
        if (!HasChanged)
            throw Failure();

        // The state is known to differ here, so flipping the copy makes it equal again.
        isAuthenticated = !isAuthenticated;
    }

    IEnumerator<float> CoCheck()
    {
        while (!HasChanged)
            yield return Timing.WaitForFrame;

        throw Failure();
    }

    static InvalidOperationException Failure() => new("AuthenticationChecker failed");
}
