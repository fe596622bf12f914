using Skelmoor.Debugging;

namespace Skelmoor.Workbench;

/// <param name="Watch">shows the place for as long as something may flash there, and adds each frame to the recorder</param>
sealed record FlashPlace(string Name, Action<FlashRecorder> Watch);

/// <summary>
/// The places in which flashes are counted: the gallery's pages and every kind of fight, with its result. A new effect that is in none of
/// them needs a page.
/// </summary>
static class FlashPlaces
{
    /// <summary>Makes each place the same each time.</summary>
    const int Seed = 1;

    /// <summary>Seconds for which a page is watched after the moment that its screenshot shows.</summary>
    const double SecondsAfterScreenshot = 4;

    /// <summary>The pages to skip, and why. If a reason is wrong, dangerous flashes go unseen.</summary>
    static readonly Dictionary<string, string> skippedPages = new()
    {
        ["stars:all"] = "the gallery scrolls this list, and faster than the game would",
        ["team:scroll"] = "the gallery scrolls this list, and faster than the game would",
    };

    public static IReadOnlyList<FlashPlace> FindAll()
    {
        // the list of fights depends on it
        FreshStart.LoadConfig();

        // single figures are much larger there than in the game
        var pages = Gallery.PageNames.Where(it => !Gallery.IsFigurePage(it) && !skippedPages.ContainsKey(it));
        var fights = GetFights(new Dice(Seed)).Select(it => it.Name).Distinct();
        return
        [
            .. pages.Select(name => new FlashPlace(name, recorder => WatchPage(name, recorder))),
            .. fights.Select(name => new FlashPlace(name, recorder => WatchFight(name, recorder))),
        ];
    }

    static IReadOnlyList<PlannedFight> GetFights(Dice dice) => new FightList(dice).GetShuffled();

    static void WatchPage(string name, FlashRecorder recorder)
    {
        Screenshot.Restart(FlashRecorder.Width, FlashRecorder.Height);
        Replay.Begin(Seed);
        GameController.Seed = Seed;
        var gallery = Gallery.Start(name, isBarHidden: true);
        RunFrames(gallery.Page.ScreenshotDelaySeconds + SecondsAfterScreenshot, recorder);
    }

    /// <summary>Plays a fight in its real scene, from the map to its result.</summary>
    static void WatchFight(string name, FlashRecorder recorder) => TempDataFolder.Use(() =>
    {
        Assets.ReleaseTextures();
        WholeGame.Start(prepare: () => Replay.Begin(Seed));
        BattleEffects.IsShown = true;
        WholeGame.RunUntil(() => Game.Instance.SceneController != null);

        var dice = new Dice(Seed);
        var fight = new WatchedFight(dice, new PlayMonitor(), seconds => RunFrames(seconds, recorder)) { IsCalm = true };
        fight.GoTo(SceneSwitcher.Scene.Map, FightList.UnlockAll);
        fight.Play(GetFights(dice).First(it => it.Name == name));
        return true;
    });

    static void RunFrames(double seconds, FlashRecorder recorder)
    {
        for (double time = 0; time < seconds - Clock.Tolerance; time += Clock.StepLength)
        {
            Frame.Run(Clock.StepLength);
            recorder.AddFrame();
        }
    }
}
