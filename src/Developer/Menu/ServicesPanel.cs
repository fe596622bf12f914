/*
 * Shows who the player is to the online services, and calls their sign-in, synchronization,
 * achievements and adverts by hand. AddEntries fetches the services once, and its closures keep
 * using these instances. The texts read the current state again in each OnFrame of Rows, while
 * results of the tests appear as toasts, alerts or separate pages.
 */
using Skelmoor.Leaderboards;

namespace Skelmoor.Debugging;

/// <summary>Shows the player's identity for the services, and tests their functions.</summary>
sealed class ServicesPanel : DebugPanel
{
    protected override void AddEntries()
    {
        var players = LeaderboardService.Instance;
        var sync = SyncManager.Instance;
        var achievements = AchievementService.Instance;
        Rows.Text(() => "UserID: " + sync.UserId, cells: 4);
        // Without an account, nothing follows the colon.
        Rows.Text(() => $"Identity: {sync.CurrentAccount?.IdentityIdNonEmpty}", cells: 4);

        // The caption follows IsAuthenticated, not the press, so it stays OFF until a sign-in has
        // succeeded.
        Rows.Toggle("Signed in", () => players.IsAuthenticated, isOn =>
        {
            if (isOn)
                players.AuthenticateOrShowWarning();
            else
                players.Logout();
        });

        Rows.Button("GC has login view?", () =>
            NativeAlert.Instance.Show("Game Center Has Login View = " + players.GameCenterHasLoginView));
        Rows.NewLine();
        Rows.Text(() => $"Sync: {sync.State}");
        Rows.Button("Sync Conflict", SyncScreens.ReproduceSyncConflict);
        Rows.Button("Debug Sync", () => Menu.Open("Sync"));
        Rows.Button("Top decks", () => Menu.Open("Decks"));
        Rows.Button("Reset Achs", achievements.ResetAll);

        Rows.Button("Load Achs", () =>
        {
            // Achievements are loaded only for a player who is both signed in and synced.
            // Otherwise a toast tells why nothing happens.
            if (sync.IsLoggedInAndSynced)
                achievements.Load();
            else
                Toast("Not signed in or synced");
        });

        Rows.Button("Post All Achs", achievements.PostAll);
        Rows.Button("Test advert", () =>
            TKRewardAd.Instance.ShowRV("test", () => Toast("Advert finished"), () => Toast("Advert cancelled")));
        Rows.Button("Test interstitial", () => TessikAdManager.Instance.ShowInterstitial(
            status => Toast($"{status}"), ConstStringKey.InterstitialId, "test1"));
    }
}
