using System.Text.Json.Nodes;
using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>Shows the dialogs and scene changes of a sync, on the map or in the first battle.</summary>
public sealed class SyncScreens : ISyncScreens
{
    public bool HasProgress(JsonObject profile) => new SaveData(profile).HasProgress;

    public void AskToReplace(JsonObject profile, Action<bool?> onAnswer)
    {
        if (!MenuManager.Instance.Exists())
        {
            onAnswer(null);
            return;
        }

        MenuManager.Instance.Present<SwitchAccountMenu>(
            menu => menu.InitConflict(SaveData.FromThisMachine(), new SaveData(profile), OnDecided),
            MenuManager.PresentMenuOptions.HighPriority | MenuManager.PresentMenuOptions.RealtimeUpdate);

        void OnDecided(SwitchAccountMenu menu, SwitchAccountMenu.Result result)
        {
            if (result == SwitchAccountMenu.Result.Accepted)
                LockDuringSync(menu);
            else if (!menu.Destroyed)
                menu.RaiseMenuClosed(warnIfAlreadyClosed: false);

            onAnswer(result switch
            {
                SwitchAccountMenu.Result.Cancel => null,
                SwitchAccountMenu.Result.Accepted => true,
                _ => false,
            });
        }
    }

    /// <summary>
    /// Locks the menu until the sync is over, and then closes it, unless the sync has already replaced the scene.
    /// </summary>
    static void LockDuringSync(SwitchAccountMenu menu)
    {
        menu.LockButtonsAndMenu();
        SyncManager.Instance.SyncFinished += Release;

        void Release(SyncManager.SyncState state)
        {
            SyncManager.Instance.SyncFinished -= Release;
            if (menu.Destroyed)
                return;

            menu.Unlock();
            menu.RaiseMenuClosed(warnIfAlreadyClosed: false);
        }
    }

    public void ReloadMap(Action load) => Game.Instance.RunRoutineOnSceneObject(CoReloadMap(load), Segment.Realtime);

    static IEnumerator<float> CoReloadMap(Action load)
    {
        while (SceneSwitcher.Instance.IsLoading)
            yield return Timing.WaitForFrame;

        SceneSwitcher.Instance.LoadScene(SceneSwitcher.Scene.Map, load);
    }

    /// <summary>Quits the game in the middle of a sync, for developers. The next start must recognise that sync as its own.</summary>
    public static void ReproduceSyncConflict()
    {
        if (SyncManager.Instance.PushPaused != null)
            return;

        MoneyManager.Instance.AddCurrency(InGameCurrencies.Coins, 1);
        WarningMessageManager.ShowMessage("Coin added, wait for sync...");
        SyncManager.Instance.PushPaused = seconds =>
            WarningMessageManager.ShowMessage(seconds > 0 ? $"You have {seconds}s to quit the game!" : "Too late!");
        SyncManager.Instance.Synchronize(force: true);
    }
}
