namespace Skelmoor;

/// <summary>Beside the rank: the stars on their way to the next gift, and the case into which go all things that no bar counts.</summary>
sealed class StopCounters : Component
{
    const float Left = 162, Top = -24, StarsWidth = 68, CaseWidth = 46, Gap = 10;

    FillBar stars = null!;
    CountingText items = null!;

    public Image StarIcon => stars.Icon!;

    /// <param name="itemsInTheAir">the player has them, but hasn't seen them land</param>
    public static StopCounters Add(MenuManager menus, int itemsInTheAir)
    {
        var row = menus.BackBars.AddRect("stop counters", TextAnchor.UpperLeft, Left, Top, 0, 0).Object;
        var purse = row.AddEmptyPurse(TextAnchor.MiddleLeft, StarsWidth + Gap, 0, CaseWidth);
        var luggage = purse.AddIcon("rewards/loot_items", TextAnchor.MiddleLeft, 8, 1, 0.95f);
        var items = purse.AddBold("", 10, TextAnchor.MiddleCenter, 8, 0.5f).Object.Add<CountingText>();
        items.Set(ItemStorage.Instance.AvailableItemsCount - itemsInTheAir);
        foreach (var goal in Enum.GetValues<FlyingMoney.Goal>().Where(static goal => goal != FlyingMoney.Goal.SafeCoins))
            menus.FlyingMoney.SetGoal(goal, luggage);
        menus.SetBar(MenuManager.Bar.StarBar, row);
        var stars = row.AddBar("star", "", TextAnchor.MiddleLeft, 0, 0, StarsWidth, 15).WithIcon("icons/award_star", 1.4f);
        return row.Add(new StopCounters { stars = stars, items = items });
    }

    protected override void OnCreate()
    {
        StarsManager.Instance.VisualStarsChanged += ShowStars;
        StarsManager.Instance.ProgressClaimed += ShowStars;
        ItemStorage.Instance.ItemAdded += ShowItems;
        ShowStars();
    }

    protected override void OnDestroy()
    {
        StarsManager.Instance.VisualStarsChanged -= ShowStars;
        StarsManager.Instance.ProgressClaimed -= ShowStars;
        ItemStorage.Instance.ItemAdded -= ShowItems;
    }

    /// <summary>The bar stays full until its gift is taken.</summary>
    void ShowStars()
    {
        var road = StarsManager.Instance;
        int? goal = road.NextToReach(road.ClaimedProgress)?.Stars;
        stars.Label!.Text = road.VisualStars <= goal ? $"{road.VisualStars}/{goal}" : $"{road.VisualStars}";
        stars.Value = (float)road.VisualStars / goal ?? 1;
    }

    void ShowItems() => items.Amount = ItemStorage.Instance.AvailableItemsCount;
}
