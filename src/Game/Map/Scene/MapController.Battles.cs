using Skelmoor.Services;
using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>Launches every battle. The caller has already taken the price.</summary>
public sealed partial class MapController
{
    public bool PreparingForBattleLoad { get; private set; }

    /// <summary>Marks that a battle is about to load, and stops syncing until the player has returned to the map.</summary>
    public void PrepareForBattleLoad()
    {
        PreparingForBattleLoad = true;
        SyncManager.Instance.Policy = SyncManager.SyncPolicy.SyncDisabled;
    }

    /// <summary>Fades out, waits until the bus's horn has ended, and loads the battle.</summary>
    public void FadeOutAndLoadBattle(MissionInfo mission)
    {
        PrepareForBattleLoad();
        // the horn is a sound, and mustn't fade out
        FadeController.ShowFade(
            () => this.RunRoutineOnSceneObject(CoLoadAfterSound(mission)), affectSounds: false, affectAmbient: true, FadeSeconds);
    }

    IEnumerator<float> CoLoadAfterSound(MissionInfo mission)
    {
        // the horn plays on this source
        while (SoundManager.Instance is { CommonGuiAdditPlaying: true })
            yield return Timing.WaitForFrame;

        LoadBattle(mission);
    }

    public void LoadBattle(MissionInfo mission)
    {
        PrepareForBattleLoad();
        GameController.Settings.SetCampaign(mission);
        ClaimBarrelForTutorial(mission);
        ReportEntry(mission);
        // The reward is shown at the mission's tile, so return to its set even if the map shows another one.
        SceneSwitcher.Instance.LoadScene(SceneSwitcher.Scene.Battle, () => SetManager.Instance.ActiveSet = mission.SetId);
    }

    public void LoadPvP(PVPBattleSettings settings)
    {
        PrepareForBattleLoad();
        // reopens the arena's screen when the player returns
        MapLoader.RequestMenu(MapLoader.RequestedMenu.PVPMenu);
        GameController.Settings.SetPVP(settings);
        FadeAndLoadBattle();
    }

    public void LoadEvent(EventTypes type)
    {
        PrepareForBattleLoad();
        // each event has a mode of the same name
        var mode = EnumUtils.Parse<GameController.Mode>($"{type}");
        GameController.Settings.SetWeeklyEvent(mode);
        FadeAndLoadBattle();
    }

    void FadeAndLoadBattle() => FadeController.ShowFade(
        () => SceneSwitcher.Instance.LoadScene(SceneSwitcher.Scene.Battle), affectSounds: false, affectAmbient: true, FadeSeconds);

    /// <summary>Loads a battle in which developers measure the damage of units.</summary>
    public void LoadDPS(DPSManager.BattleSettings settings)
    {
        PrepareForBattleLoad();
        GameController.Settings.SetDPS(settings);
        SceneSwitcher.Instance.LoadScene(SceneSwitcher.Scene.Battle);
    }

    /// <summary>Claims the barrel if it is next on the stars road, because the battle with its tutorial needs it.</summary>
    static void ClaimBarrelForTutorial(MissionInfo mission)
    {
        if (mission.Id == MissionsStorage.FirstMissionId
            || TutorialStorage.Instance.IsTutorialPassed(TutorialStorage.BattleTutorialNameBarrel))
            return;

        var road = StarsManager.Instance;
        if (road.NextToClaim(road.Stars ?? 0) is { } next && next.MainReward.Units.Contains(CreatureType.item_barrel))
            road.ClaimProgress(next.ConfigIndex, animate: false);
    }

    static void ReportEntry(MissionInfo mission)
    {
        string id = $"{mission.Id}";
        var analytics = TessikAnalyticsManager.Instance;
        TessikAnalyticsManager.DesignEvent("Stage", "enter", id);
        analytics.LogEventToken(EventTokens.MissionEntered);

        // the mission's id is also the name of the preference that notes that it was entered
        bool wasEntered = CryptoPrefs.GetInt(id) != 0;
        analytics.AppOperation("PlayGame", "MainPage", wasEntered ? "Replay" : "Start", "", id);
        CryptoPrefs.SetInt(id, mission.Id);

        // a push message that led to the game is only reported with the first battle after it
        if (TessikAnalyticsManager.Push2)
            analytics.AppOperation("PlayGame", "Push2", "start", "", "");

        TessikAnalyticsManager.Push2 = false;
        analytics.LogEventToken(EventTokens.EnterGame);
    }
}
