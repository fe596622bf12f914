using Skelmoor.Skedra;

namespace Skelmoor.Debugging;

/// <summary>The map scene with its own player. Pages with screens over the map derive from this.</summary>
/// <param name="wins">the number of missions won, in order</param>
class MapPage(int wins = 4) : GalleryPage
{
    public static IEnumerable<NamedPage> Pages => [new("map", () => new MapPage())];

    public override double ScreenshotDelaySeconds => 1.5;

    protected MapController Map { get; private set; } = null!;
    protected MenuManager Menus => Map.MenuManager;

    public sealed override void Build()
    {
        LoadConfig();
        FreshStart.LoadPlayer();
        WinMissions();
        Give("Coins 12450;Prem 860;xp 640");

        // the rewards for all ranks have been taken, so the map doesn't open their window
        RankStorage.Instance.LevelToTakeReward = RankStorage.Instance.PlayerLevel + 1;
        MarkOffersSeen();
        PreparePlayer();

        // the map has its own camera
        Camera.Enabled = false;
        Map = new SceneObject("map", Root).Add<MapController>();
        Map.RunRoutineOnSceneObject(CoShow());
    }

    /// <summary>
    /// Prepares the player for <see cref="OpenOver"/>. No screen may be open, because no player changes like this under one.
    /// </summary>
    public void Prepare() => PreparePlayer();

    /// <summary>Opens the page's screen over an existing map.</summary>
    public void OpenOver(MapController map)
    {
        Map = map;
        UnlockEvent();
        Open();
    }

    /// <summary>Gives the player what the page needs, before the map is created.</summary>
    protected virtual void PreparePlayer() { }

    /// <summary>
    /// Unlocks the page's event, if it needs one. Called when the map is shown, because a new map would ask the service for the event.
    /// This may take longer than opening the screen, so <see cref="Open"/> follows in the next frame, which is the one that bench measures.
    /// </summary>
    protected virtual void UnlockEvent() { }

    /// <summary>Opens the page's screen. Called when the map is shown.</summary>
    protected virtual void Open() { }

    /// <summary>Starts the pending offer and marks it as seen, so that the map doesn't open it.</summary>
    protected static void MarkOffersSeen()
    {
        DiscountsManager.Instance.ProcessDiscounts(Discount.ProcessReasons.MapLoader);
        if (DiscountsManager.Instance.ShopBundleService.Current != null)
            DiscountsManager.Instance.ShopBundleService.MarkAsWatched();
    }

    protected static void Give(string reward) =>
        QuestReward.Parse(reward).Give(animate: false, markAsGiven: true, DropManager.RandomSeed.Common);

    void WinMissions()
    {
        var missions = MissionsStorage.Instance;
        foreach (int id in TilesStorage.Instance.GetMissions(1).Order().Take(wins))
        {
            TilesStorage.Instance.CellCollection.OpenPathTo(id);
            // every other mission lacks a star
            missions[id].AddWin(MissionsStorage.MaxStars - id % 2);
            TilesStorage.Instance.CellCollection.AddTappedTileByMissionId(id);
            TutorialStorage.Instance.UpdateTutorial(TutorialStorage.TutorialStartMissionKey, id);
        }

        // any large number ends the lesson about tiles
        if (wins > TutorialStartMission.Missions.Count)
            TutorialStorage.Instance.UpdateTutorial(TutorialStorage.TutorialStaminaTile, int.MaxValue / 2);

        StarsManager.Instance.FlushVisualStars();

        // adds the enemies of these missions to the book
        ZombiepediaManager.Instance.CheckForPlayingBeforeZombiepediaFeatureAdded();
    }

    IEnumerator<float> CoShow()
    {
        yield return Timing.WaitFor(Map.CoBuildMap());
        Map.MapLoader.Object.Active = true;
        // Players can only open something after the map has been drawn once.
        yield return Timing.WaitForSeconds(0.1f);
        UnlockEvent();
        yield return Timing.WaitForFrame;
        Open();
    }
}
