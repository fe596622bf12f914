using Skelmoor.Skedra;

namespace Skelmoor.Debugging;

/// <summary>The rewards for stars, sets and ranks.</summary>
/// <param name="claimedStars">the number of stars whose rewards the player has taken</param>
sealed class StarsPage(int stars, int claimedStars, Action<MenuManager> open) : MapPage(wins: 0)
{
    public static new IEnumerable<NamedPage> Pages =>
    [
        new("stars:bar", () => new StarsPage(stars: 29, claimedStars: 25, _ => { })),
        new("stars:road", () => new StarsPage(stars: 8, claimedStars: 1, OpenRoad)),
        new("stars:set", () => new StarsPage(stars: 23, claimedStars: 22, OpenRoad)),
        new("stars:event", () => new StarsPage(stars: 70, claimedStars: 69, OpenRoad)),
        new("stars:end", () => new StarsPage(stars: 250, claimedStars: 236, OpenRoad)),
        new("stars:all", () => new StarsPage(stars: 0, claimedStars: 0, OpenRoadAndScroll)),
        new("sets", () => new StarsPage(stars: 52, claimedStars: 25, screens => screens.Present<SetSelectMenu_v2>(menu => menu.Init()))),
        new("sets:completed", () => new StarsPage(stars: 36, claimedStars: 34, screens => screens.Present<SetCompletedMenu>())),
        .. CreatePages("rank", [7, 10, 12], rank => new StarsPage(stars: 0, claimedStars: 0, _ => { }) { Rank = rank }),
        new("compensation", () => new StarsPage(stars: 0, claimedStars: 0, screens =>
        {
            CompensationManager.Instance.CompensateMaxUnitRanksDecrease(
                downgradedRanks: [15], totalDowngradedItemValues: [7, 3, 0, 0, 2]);
            OpenCompensation(screens);
        })),
        // a feature has moved forward on the road, and the player has passed its new position
        new("compensation:feature", () => new StarsPage(stars: 0, claimedStars: 0, screens =>
        {
            CompensationManager.Instance.Add(CompensationManager.CompensationReason.StarsRoad, QuestReward.Parse("Feature.Seller"));
            OpenCompensation(screens);
        })),
    ];

    /// <summary>The rank that the player has just reached, if any.</summary>
    int? Rank { get; init; }

    public override double ScreenshotDelaySeconds => 3.5;

    protected override void PreparePlayer()
    {
        WinStars(stars, claimedStars);

        // otherwise the map would open the windows for completed and new sets itself
        foreach (int set in SetManager.AllVisibleSetsIds)
            SetManager.Instance.MarkSetCompletedMenuAsShowed(set);

        SetManager.Instance.MarkSetAsShowed(1);

        if (Rank is { } rank)
            ReachRank(rank);
    }

    protected override void Open() => open(Menus);

    /// <summary>Gives the player stars for the first missions, three each, and claims the rewards for some of them.</summary>
    internal static void WinStars(int stars, int claimedStars)
    {
        var missions = SetManager.AllVisibleSetsIds.SelectMany(set => TilesStorage.Instance.GetMissions(set).Order());
        int remaining = stars;
        foreach (int id in missions.TakeWhile(_ => remaining > 0))
        {
            int missionStars = Math.Min(remaining, MissionsStorage.MaxStars);
            MissionsStorage.Instance[id].AddWin(missionStars);
            remaining -= missionStars;
        }

        var starsManager = StarsManager.Instance;
        starsManager.FlushVisualStars();

        while (starsManager.NextToClaim(claimedStars) is { } next)
            starsManager.ClaimProgress(next.ConfigIndex, animate: false);

        MarkOffersSeen();
    }

    static void OpenRoad(MenuManager screens) => screens.Present<StarsRewardMenu>(menu => menu.Init(starsRoadConfigForScroll: null));

    static void OpenRoadAndScroll(MenuManager screens)
    {
        OpenRoad(screens);
        var scroll = screens.GetMenu<StarsRewardMenu>().Object.GetInChildren<ScrollRect>().Single();
        var content = scroll.Content;
        content.TweenAnchoredPosition(new Vector2(scroll.GetCenteredX(content.Size.X), 0), 3).WithEase(Ease.Linear);
    }

    static void ReachRank(int rank)
    {
        var ranks = RankStorage.Instance;
        while (ranks.PlayerLevel < rank)
            ranks.AddXP(ranks.RequiredXP - ranks.XP);

        // the reward for this rank is still to be collected, so the map opens its window
        ranks.LevelToTakeReward = rank;
    }

    static void OpenCompensation(MenuManager screens)
    {
        var (reason, reward) = CompensationManager.Instance.Get();
        screens.RunRoutineOnSceneObject(CompensationMenu.CoShowCompensationWindow(reason, reward!));
    }
}
