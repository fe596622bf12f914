using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>One kind of entry of the quest column: when it is shown, how it looks, and what it opens.</summary>
public sealed record QuestOffer(QuestType Type, string Icon, Func<bool> IsOffered, Action Open)
{
    /// <summary>Stores whether the entry has appeared before; null for an entry that is shown as soon as the map opens.</summary>
    public Func<SpecialQuest?> Quest { get; init; } = () => null;

    /// <summary>Whether the entry has never appeared, and still has to slide in.</summary>
    public bool HasToAppear
    {
        get
        {
            var quest = Quest();
            // A watched advert counts as a new offer, but the player knows that its reward is waiting.
            bool isEarned = quest is VideoQuest { IsWaitingForClaim: true };
            return quest != null && !quest.DidAppearOnQuestsPanel && !isEarned;
        }
    }

    /// <summary>Whether there is something to collect. The entry announces this, and again each time the map opens.</summary>
    public Func<bool> IsCompleted { get; init; } = () => false;

    /// <summary>
    /// Whether the player is only asked for something, and gets nothing. Then the entry doesn't change its colour, and its mark disappears
    /// when he opens it.
    /// </summary>
    public bool IsRequest { get; init; }

    public Func<bool> IsNew { get; init; } = () => false;
    public string BalloonKey { get; init; } = "quest.complete";

    /// <summary>The colour of the button, as in the names of its pictures.</summary>
    public string Face { get; init; } = "green";

    /// <summary>The offer whose remaining time is shown.</summary>
    public Discount.ServiceType Timer { get; init; }

    static SpecialQuestManager Quests => SpecialQuestManager.Instance;
    static DailyQuestManager Daily => DailyQuestManager.Instance;
    static DiscountsManager Discounts => DiscountsManager.Instance;
    static MenuManager Menus => MenuManager.Instance;

    /// <summary>Creates all offers, in their initial order.</summary>
    public static IReadOnlyList<QuestOffer> All =>
    [
        new(QuestType.ShopSale, "icons/menu_gift",
            IsOffered: () => Discounts.ShopBundleService.Current != null,
            Open: () => Menus.Present<OfferMenu>(menu => menu.InitActiveShopBundle()))
        {
            Face = "red",
            Timer = Discount.ServiceType.ShopBundle,
        },
        new(QuestType.RateGame, "icons/award_star",
            IsOffered: () => RateGame.Instance.NeedRate,
            Open: () => Menus.Present<RateGameMenu>())
        {
            Quest = () => Quests.RateGameQuest,
            IsCompleted = () => true,
            IsRequest = true,
            BalloonKey = "gui.menu.rate.needfeedback",
        },
        new(QuestType.DownloadBV, "icons/menu_skull",
            IsOffered: () => Quests.CrossPromoQuestBV.IsNeedOnPanel(),
            Open: () => Menus.Present<CrossPromoMenu>())
        {
            Quest = () => Quests.CrossPromoQuestBV,
            IsCompleted = () => true,
            IsRequest = true,
            BalloonKey = "gui.menu.crosspromo.BV.Title.Download",
        },
        new(QuestType.DailyQuest, "icons/menu_quests",
            IsOffered: () => Daily.HasQuest,
            Open: () => QuestUnitMenu.Open(QuestType.DailyQuest))
        {
            Quest = () => Quests.DailyQuest,
            IsCompleted = () => Daily.IsComplete,
            IsNew = () => Daily.IsUpdated,
        },
        new(QuestType.Reward, "items/item_radio",
            IsOffered: () => UserDataServerManager.Instance.IsRewardAvailable && !IsTutorialActive,
            Open: () => MapController.Instance.RunRoutineOnSceneObject(CoClaimUnclaimedRewards()))
        {
            IsCompleted = () => true,
            BalloonKey = "quest.communityReward",
        },
        ForVideo(QuestType.CoinsVideo, "icons/award_coins"),
        ForVideo(QuestType.StaminaVideo, "icons/award_fuel"),
        new(QuestType.Roulette, "icons/menu_wheel",
            IsOffered: () => RouletteManager.Instance.IsFeatureAvailable,
            Open: () => QuestUnitMenu.Open(QuestType.Roulette))
        {
            Quest = () => Quests.RouletteQuest,
            IsCompleted = () => RouletteManager.Instance.IsRewardPending,
            IsNew = () => Quests.RouletteQuest.IsNew,
        },
        new(QuestType.ValuePack, "icons/menu_shop",
            IsOffered: () => Discounts.ValuePackService.Current != null || Discounts.SkinService.Current != null,
            Open: OpenNewerOffer)
        {
            IsNew = () => HasMark(NewIndicatorsManager.KeyValuePacks) || HasMark(NewIndicatorsManager.KeySkinOffers),
        },
        new(QuestType.CrashSupport, "items/item_radio",
            IsOffered: () => Quests.CrashQuest.IsActive,
            Open: () => QuestUnitMenu.Open(QuestType.CrashSupport))
        {
            Quest = () => Quests.CrashQuest,
            IsNew = () => Quests.CrashQuest.IsNew,
            Face = "red",
        },
    ];

    static QuestOffer ForVideo(QuestType type, string icon) =>
        new(type, icon, IsOffered: () => Quests.GetVideoQuest(type).IsQuestButtonActive, Open: () => QuestUnitMenu.Open(type))
        {
            Quest = () => Quests.GetVideoQuest(type),
            IsCompleted = () => Quests.GetVideoQuest(type).IsWaitingForClaim,
            IsNew = () => Quests.GetVideoQuest(type).IsNew,
        };

    /// <summary>Whether a tutorial is shown on the map: the first missions, or how to hire and upgrade a unit.</summary>
    static bool IsTutorialActive =>
        !TutorialStorage.Instance.StartMission.Passed || UnitUpgradeBalloonController.NeedBuyBalloonForAnyHumanPerson()
        || UnitUpgradeBalloonController.NeedUpgradeBalloonForAnyHumanPerson();

    static bool HasMark(string key) => NewIndicatorsManager.Instance.Get(key)!.IsActive;

    static void OpenNewerOffer()
    {
        var pack = Discounts.ValuePackService.Current;
        var skin = Discounts.SkinService.Current;
        // An offer doesn't store when it began, so the one that ends later counts as the newer.
        bool isSkinNewer = pack == null || skin?.ExpectedEnd > pack.ExpectedEnd;
        ShopMenu.Open(isSkinNewer ? ShopMenu.OpenState.Skins : ShopMenu.OpenState.ValuePack);
    }

    /// <summary>Shows the player's unclaimed rewards, each in its own window.</summary>
    static IEnumerator<float> CoClaimUnclaimedRewards()
    {
        var server = UserDataServerManager.Instance;
        foreach (var entry in server.GetUnclaimedRewards())
        {
            if (TryParse(entry.Reward) is not { } reward)
                continue;

            bool isTaken = false;
            yield return Timing.WaitFor(Menus.CoPresentMenuAndWaitUntilFinished<CompensationMenu>(
                menu => menu.InitAsDriverMessage(reward, entry.Text, OnTaken)));

            if (isTaken)
                continue;

            // Claiming a later reward also marks earlier ones as claimed, so stop here and show the rest again later.
            server.ResetCooldown();
            server.QueryRewards();
            yield break;

            void OnTaken()
            {
                server.TakenReward(entry.Id);
                isTaken = true;
            }
        }
    }

    static QuestReward? TryParse(string text)
    {
        bool isValid = true;
        try
        {
            var reward = QuestReward.Parse(text, _ => isValid = false);
            if (isValid)
                return reward;
        }
        catch (Exception error) when (error is FormatException or ArgumentException or InvalidOperationException or OverflowException)
        {
            Log.Info(error.Message);
        }

        Log.Warning("Invalid QuestReward: " + text);
        return null;
    }
}
