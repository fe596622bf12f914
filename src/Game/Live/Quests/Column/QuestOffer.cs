using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>One kind of entry of the quest column: when it is shown, how it looks, and what it opens.</summary>
public sealed record QuestOffer(QuestType Type, string Icon, Func<bool> IsOffered, Action Open)
{
    /// <summary>Stores whether the entry has appeared before; null for an entry that is shown as soon as the map opens.</summary>
    public Func<SpecialQuest?> Quest { get; init; } = static () => null;

    /// <summary>Whether the entry has never appeared, and still has to slide in.</summary>
    public bool HasToAppear
    {
        get
        {
            var quest = Quest();
            return quest != null && !quest.DidAppearOnQuestsPanel;
        }
    }

    /// <summary>Whether there is something to collect. The entry announces this, and again each time the map opens.</summary>
    public Func<bool> IsCompleted { get; init; } = static () => false;

    public Func<bool> HasNews { get; init; } = static () => false;
    public string BalloonKey { get; init; } = "quest.complete";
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
            IsOffered: static () => Discounts.ShopBundleService.Current != null,
            Open: static () => Menus.Present<OfferMenu>(static menu => menu.InitActiveShopBundle()))
        {
            Face = "red",
            Timer = Discount.ServiceType.ShopBundle,
        },
        new(QuestType.RateGame, "icons/award_star",
            IsOffered: static () => RateGame.Instance.NeedRate,
            Open: static () => Menus.Present<RateGameMenu>())
        {
            Quest = static () => Quests.RateGameQuest,
            IsCompleted = static () => true,
            BalloonKey = "gui.menu.rate.needfeedback",
        },
        new(QuestType.DownloadBV, "icons/menu_skull",
            IsOffered: static () => Quests.CrossPromoQuestBV.IsNeedOnPanel(),
            Open: static () => Menus.Present<CrossPromoMenu>())
        {
            Quest = static () => Quests.CrossPromoQuestBV,
            IsCompleted = static () => true,
            BalloonKey = "gui.menu.crosspromo.BV.Title.Download",
        },
        new(QuestType.DailyQuest, "icons/menu_quests",
            IsOffered: static () => Daily.HasQuest,
            Open: static () => QuestUnitMenu.Open(QuestType.DailyQuest))
        {
            Quest = static () => Quests.DailyQuest,
            IsCompleted = static () => Daily.IsComplete,
            HasNews = static () => Daily.IsUpdated,
        },
        new(QuestType.Reward, "items/item_radio",
            IsOffered: static () => UserDataServerManager.Instance.IsRewardAvailable && !IsTutorialShown,
            Open: static () => MapController.Instance.RunRoutineOnSceneObject(CoClaimUnclaimedRewards()))
        {
            IsCompleted = static () => true,
            BalloonKey = "quest.communityReward",
        },
        ForVideo(QuestType.CoinsVideo, "icons/award_coins"),
        ForVideo(QuestType.StaminaVideo, "icons/award_fuel"),
        new(QuestType.Roulette, "icons/menu_wheel",
            IsOffered: static () => RouletteManager.Instance.IsFeatureAvailable,
            Open: static () => QuestUnitMenu.Open(QuestType.Roulette))
        {
            Quest = static () => Quests.RouletteQuest,
            HasNews = static () => Quests.RouletteQuest.IsNew,
        },
        new(QuestType.ValuePack, "icons/menu_shop",
            IsOffered: static () => (Discounts.ValuePackService.Current ?? Discounts.SkinService.Current) != null,
            Open: OpenNewerOffer)
        {
            HasNews = static () => HasMark(NewIndicatorsManager.KeyValuePacks) || HasMark(NewIndicatorsManager.KeySkinOffers),
        },
        new(QuestType.CrashSupport, "items/item_radio",
            IsOffered: static () => Quests.CrashQuest.IsActive,
            Open: static () => QuestUnitMenu.Open(QuestType.CrashSupport))
        {
            Quest = static () => Quests.CrashQuest,
            HasNews = static () => Quests.CrashQuest.IsNew,
            Face = "red",
        },
    ];

    static QuestOffer ForVideo(QuestType type, string icon) =>
        new(type, icon, IsOffered: () => Quests.GetVideoQuest(type).IsQuestButtonActive, Open: () => QuestUnitMenu.Open(type))
        {
            Quest = () => Quests.GetVideoQuest(type),
            IsCompleted = () => Quests.GetVideoQuest(type).IsWaitingForClaim,
            HasNews = () => Quests.GetVideoQuest(type).IsNew,
        };

    /// <summary>Whether a tutorial is shown on the map: the first missions, or how to hire and upgrade a unit.</summary>
    static bool IsTutorialShown =>
        !TutorialStorage.Instance.StartMission.Passed || UnitUpgradeBalloonController.NeedBuyBalloonForAnyHumanPerson()
        || UnitUpgradeBalloonController.NeedUpgradeBalloonForAnyHumanPerson();

    static bool HasMark(string key) => NewIndicatorsManager.Instance.Get(key)!.IsActive;

    static void OpenNewerOffer()
    {
        var pack = Discounts.ValuePackService.Current;
        var skin = Discounts.SkinService.Current;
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
                menu => menu.InitFromDriver(reward, entry.Text, OnTaken)));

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
