using Skelmoor.Debugging;

namespace Skelmoor.Tests;

/// <summary>A test of the whole game, which begins on the map. The player has won the first mission and passed all tutorials.</summary>
public abstract class OnMapTest : DataFolderTest
{
    /// <summary>
    /// The time at which each test begins, so that none runs past midnight, when daily quests and deals are renewed. Only tests that change
    /// the date notice if that disturbs an open screen.
    /// </summary>
    static readonly DateTime noon = DateTime.UtcNow.Date.AddHours(12);

    protected Hand Hand { get; } = new();

    protected static MenuManager Menus => MenuManager.Instance;
    protected static MoneyManager Wallet => MoneyManager.Instance;

    protected OnMapTest()
    {
        StartAtNoon();
        WholeGame.RunUntil(() => GameController.Instance.Exists());
        MissionsStorage.Instance.AddMissionWin(MissionsStorage.FirstMissionId, stars: 3);
        TutorialStorage.Instance.PassAll();
        SceneSwitcher.Instance.LoadScene(SceneSwitcher.Scene.Map);
        WaitForMap();
    }

    /// <summary>Restarts the game, with the progress saved so far.</summary>
    /// <param name="hoursAhead">how far the clock is wrong</param>
    protected static void KillAndStart(int hoursAhead = 0)
    {
        StartAtNoon(hoursAhead);
        WaitForMap();
    }

    static void StartAtNoon(int hoursAhead = 0) => WholeGame.Start(hoursAhead: hoursAhead, prepare: () => Clock.SetUtcNow(noon));

    static void WaitForMap() => WholeGame.RunUntil(() => WholeGame.IsMapIdle && Menus.FlyingMoney.IsIdle);

    protected static void Seconds(float seconds) => Frames((int)MathF.Round(seconds * 60));

    protected static void Give(string reward) =>
        QuestReward.Parse(reward).Give(animate: false, markAsGiven: true, DropManager.RandomSeed.Common);

    /// <summary>Raises the player to a rank without its screens and gifts.</summary>
    protected static void ReachRank(int rank)
    {
        var ranks = RankStorage.Instance;
        while (ranks.PlayerLevel < rank)
            ranks.AddXP(10);

        ranks.LevelToTakeReward = ranks.PlayerLevel + 1;
    }

    /// <summary>Waits until this screen is on top and takes clicks.</summary>
    protected static T WaitFor<T>() where T : CommonMenu
    {
        Frames(2);
        WholeGame.RunUntil(() => Menus.CurrentMenu is T { Locked: false, IgnoresInput: false } menu && !IsStillOpening(menu));
        return (T)Menus.CurrentMenu!;

        static bool IsStillOpening(CommonMenu menu) => menu is WindowMenu { IsShowCompleted: false };
    }

    /// <summary>Waits until a new unit has finished its greeting, and taps to close it.</summary>
    protected void CloseGreeting()
    {
        var greeting = WaitFor<UnitGreetingMenu>();
        Frames(300);
        Tap(greeting);
    }

    /// <summary>Kills a unit with one blow.</summary>
    protected static void Kill(ICommonBehaviour unit) => AttackManager.DoAttack(dealer: null, unit, 9999, DamageType.Melee, dmgDirX: 1);

    protected static Vector2 GetCenter(Component widget) =>
        widget.Object.CanvasCamera.ToScreen(widget.Object.Rect.GetWorldCenter());

    protected void Tap(Component widget) => Hand.Tap(GetCenter(widget).X, GetCenter(widget).Y);

    /// <summary>Taps the first visible button with this text, ignoring case.</summary>
    protected void Tap(Component container, string text) =>
        Tap(container.Object.GetInChildren<Button>().First(button => button.IsActiveInScene && HasText(button, text)));

    /// <summary>Whether a button shows this text, ignoring case. The texts of buttons inside it don't count.</summary>
    static bool HasText(Button button, string text) => button.Object.GetInChildren<TextV2>().Any(it =>
        it.IsActiveInScene && it.Object.GetInParents<Button>() == button && it.Text.Equals(text, StringComparison.OrdinalIgnoreCase));

    protected static string Localize(string key) => LocalizationManager.Instance.Get(key);
}
