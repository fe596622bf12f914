using Skelmoor.SaveGame;

namespace Skelmoor.Debugging;

/// <summary>The gifts of the stars road and of a rank, each as it is handed over and as it flies. Nobody is given anything.</summary>
/// <param name="first">the stars that the first one takes; 0 is the gift for a rank</param>
sealed class GiftsPage(int first) : GalleryPage
{
    /// <summary>One of each kind.</summary>
    static readonly int[] shows = [0, 1, 4, 7, 13, 16, 25, 44, 54, 69, 94];

    MenuManager menus = null!;

    public static IEnumerable<NamedPage> Pages => Family("gifts", shows, stars => new GiftsPage(stars));

    public override double SecondsBeforeShot => 1.5;

    public override IReadOnlyList<IReadOnlyList<Choice>> Rows => [[.. shows.Select(stars => new Choice($"{stars}", () => Show(stars)))]];

    public override void Build()
    {
        ReadConfig();
        StaminaManager.Instance.OnLoad(SaveGameLoaders.Default, SaveGameLoaders.Default);
        var stop = new SceneObject("dusk stop", Root).Add(new StartBackdrop { Camera = Camera });
        menus = stop.Object.AddStretched("screens").Object.Add(new MenuManager { Cameras = [Camera] });
        menus.AddBars(MenuManager.Bar.RankBar | MenuManager.Bar.CoinsBar | MenuManager.Bar.PremBar | MenuManager.Bar.FuelBar);
        StopCounters.Add(menus, itemsInTheAir: 0);
        Show(first);
    }

    void Show(int stars)
    {
        var gift = StarsManager.Instance.RoadElements.FirstOrDefault(it => it.Stars == stars) is { } element
            ? new Homecoming.Gift(element.MainReward, element.ExtraReward, () => element.Reward) { Stars = stars }
            : new Homecoming.Gift(RankStorage.Instance.Reward, new QuestReward(), () => RankStorage.Instance.Reward) { Rank = 2 };
        if (menus.AllMenusAreClosedAndNotBusy)
            menus.Present<GiftMenu>(menu => menu.Init(gift, from => Fly(gift.Give(), from)));
    }

    static void Fly(QuestReward reward, FlyingMoney.AnimPosition from) =>
        Game.FlyingRewardAnimator.AnimateReward(reward, (_, positions) => positions.StartPosition = from);
}
