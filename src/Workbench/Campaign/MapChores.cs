namespace Skelmoor.Workbench;

/// <summary>
/// Does what the campaign's player does on the map between battles: claims the daily quest, time boxes and online rewards, spins the wheel,
/// and buys free deals. He watches no adverts.
/// </summary>
sealed class MapChores
{
    /// <summary>Kills counted per battle, since the campaign's player doesn't fight.</summary>
    const int KillsPerBattle = 25;

    readonly Func<DateTime> now;
    DateTime lastSpin;

    public MapChores(Func<DateTime> now)
    {
        this.now = now;
        TimeBoxes.Instance.Now = now;
    }

    public void Run()
    {
        ClaimDailyQuest();
        ClaimTimeBoxes();
        Spin();
        BuyFreeDeals();

        while (OnLineRewardManager.Instance.ClaimProgress(animate: false) != null) { }
    }

    void ClaimDailyQuest()
    {
        var quests = DailyQuestManager.Instance;
        quests.Count(DailyQuestManager.DailyQuestType.Kill, KillsPerBattle);
        quests.ClaimReward(animate: false);
        quests.RenewIfExpired(now());
    }

    static void ClaimTimeBoxes()
    {
        var boxes = TimeBoxes.Instance;
        if (!boxes.IsFeatureAvailable)
            return;

        // the first visit starts the first box
        boxes.TimeBoxesMenuShowed();
        foreach (var box in boxes.BoxInfos.Where(it => it.IsReady))
            boxes.Claim(box, animate: false);

        boxes.ProcessClockReward(animate: false);
    }

    void Spin()
    {
        if (lastSpin == now().Date || FeaturesLocker.Instance.IsLocked(RouletteManager.FeatureID))
            return;

        lastSpin = now().Date;
        CampaignPlayer.Take(RouletteManager.Instance.RewardsConfig.GenerateOne(RouletteManager.RandomSeed).Reward);
    }

    void BuyFreeDeals()
    {
        var seller = SellerManager.Instance;
        seller.CheckDateForGenerateSlots(now());
        while (seller.IsSellerUnlocked && seller.HasFreeDeal)
            Shopper.BuyDeal(SellerManager.FreeSlotIndex);
    }
}
