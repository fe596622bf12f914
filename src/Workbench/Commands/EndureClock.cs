using Skelmoor.Debugging;
using Skelmoor.SaveGame;
using Skelmoor.Services;
using static Skelmoor.DailyQuestManager;

namespace Skelmoor.Workbench;

/// <summary>
/// Uses everything that has a cooldown, first with the correct time and then with a wrong clock. Back at the correct time, nothing that was
/// used may be ready immediately, and everything must be ready after its normal cooldown.
/// </summary>
sealed class EndureClock
{
    /// <param name="Period">the maximum time until it is ready again</param>
    sealed record Cooldown(string Name, Func<TimeSpan> Period, Func<bool> IsReady, Action Use);

    // in hours
    const int Hour = 1, Day = 24, Year = 365 * Day;

    /// <summary>The correct time, in hours ahead of the machine's. This leaves room for clocks that are behind.</summary>
    const int CorrectHoursAhead = 2 * Year;

    /// <summary>Enough to unlock everything with a cooldown.</summary>
    const int MissionsWon = 60;

    static readonly TimeSpan oneDay = TimeSpan.FromDays(1);

    static readonly Cooldown[] cooldowns =
    [
        new("wheel", () => oneDay, () => RouletteManager.Instance.IsFeatureAvailable, SpinWheel),
        new("stall", () => oneDay, () => SellerManager.Instance.HasFreeDeal, () =>
            SellerManager.Instance.RegisterDealBought(SellerManager.FreeSlotIndex)),
        new("daily quest", () => oneDay, () => DailyQuests.HasQuest, FinishDailyQuest),
        .. Enumerable.Range(0, 3).Select(GetBoxCooldown),
        new("coins for an advert", () => Params.VideoCoinsCooldown,
            () => SpecialQuests.CoinsVideo.IsQuestButtonActive, WatchAdvertForCoins),
        new("advert for a box", () => Params.VideoBoxCooldown,
            () => SpecialQuests.SkipTimeBoxCoinsVideo.IsQuestButtonActive, WatchAdvertForBox),
        new("fuel", () => TimeSpan.FromMinutes(Params.StaminaMinutesToGain * StaminaManager.MaxStamina),
            () => StaminaManager.Instance.IsFull, () => StaminaManager.Instance.Remove(StaminaManager.Instance.Stamina)),
        new("event's welcome", () => 8 * oneDay, () => WeeklyEventManager.Instance.CanClaimWelcomeReward, () =>
            WeeklyEventManager.Instance.TryClaimWelcomeReward(animate: false)),
        new("league", () => 2 * oneDay, () => unpaidLeagueResult != null, TakeLeaguePrize),
        .. DiscountsManager.Instance.Services.Keys.Select(kind =>
            new Cooldown($"offer ({kind})", () => 5 * oneDay, () => IsOffered(kind), () => EndOffer(kind))),
    ];

    /// <summary>The arena's last result until its prize is paid; otherwise null.</summary>
    static (int Status, StatusData? Details)? unpaidLeagueResult;

    readonly string folder = Directory.CreateTempSubdirectory("skelmoor-clock").FullName;
    int faults;

    static WebConfigParams Params => WebConfigParams.Instance;
    static DailyQuestManager DailyQuests => DailyQuestManager.Instance;
    static SpecialQuestManager SpecialQuests => SpecialQuestManager.Instance;

    public static int Run()
    {
        int faults = 0;
        foreach (var (name, hours) in new[] { ("a year", Year), ("a day", Day), ("an hour", Hour) })
        {
            foreach (int direction in (int[])[1, -1])
            {
                var trial = new EndureClock();
                trial.Play($"{name} {(direction > 0 ? "ahead" : "behind")}", direction * hours);
                Directory.Delete(trial.folder, recursive: true);
                faults += trial.faults;
            }
        }

        Console.WriteLine($"{faults} faults");
        return faults == 0 ? 0 : 1;
    }

    static Cooldown GetBoxCooldown(int number)
    {
        return new Cooldown($"timed box {number + 1}",
            () => Box().Duration, () => Box().IsReady, () => TimeBoxes.Instance.Claim(Box(), animate: false));

        TimeBoxInfo Box() => TimeBoxes.Instance.BoxInfos[number];
    }

    static void SpinWheel()
    {
        RouletteManager.Instance.SetLastLaunchNow();
        RouletteManager.Instance.ClearNextReward();
    }

    static void FinishDailyQuest()
    {
        foreach (var type in Enum.GetValues<DailyQuestType>())
            // more than any quest asks for
            DailyQuests.Count(type, 100_000);

        DailyQuests.ClaimReward(animate: false);
    }

    static void WatchAdvertForCoins()
    {
        SpecialQuests.CoinsVideo.PlayVideo();
        SpecialQuests.CoinsVideo.ClaimReward(animate: false);
    }

    static void WatchAdvertForBox()
    {
        SpecialQuests.SkipTimeBoxCoinsVideo.PlayVideo();
        SpecialQuests.SkipTimeBoxCoinsVideo.ClaimReward(animate: false);
        TimeBoxes.Instance.Claim(TimeBoxes.Instance.BoxInfoWithSpeedUp!, animate: false);
    }

    static void TakeLeaguePrize()
    {
        PVPManager.Instance.MarkAsPaid(unpaidLeagueResult!.Value.Status, unpaidLeagueResult.Value.Details!);
        unpaidLeagueResult = null;
    }

    void Play(string name, int hoursWrong)
    {
        Start(CorrectHoursAhead);
        UnlockAll();

        // offers and services only know at the next start what is unlocked
        Start(CorrectHoursAhead);

        var used = UseAll();
        Start(CorrectHoursAhead + hoursWrong);
        used.UnionWith(UseAll());
        Start(CorrectHoursAhead);

        foreach (var cooldown in cooldowns.Where(it => it.IsReady() && used.Contains(it.Name)))
            Report($"{cooldown.Name} is ready again immediately");

        ServiceHosts.WaitUntilIdle();

        string copy = Path.Combine(folder, "back");
        Folders.Copy(DataFolder.Path, copy);

        foreach (var samePeriod in cooldowns.GroupBy(it => it.Period()).OrderBy(it => it.Key).ToList())
        {
            // The player stays away for the whole period.
            var period = samePeriod.Key;
            ServiceHosts.WaitUntilIdle();
            Folders.Copy(copy, DataFolder.Path);
            Start(CorrectHoursAhead + (int)Math.Ceiling(period.TotalHours));

            foreach (var cooldown in samePeriod.Where(it => !it.IsReady()))
                Report($"{cooldown.Name} still isn't ready after {period.TotalHours:0.#} hours");
        }

        Console.WriteLine($"{name}: used {used.Count} of {cooldowns.Length} things with a cooldown");

        void Report(string fault)
        {
            faults++;
            Console.WriteLine($"{name}: {fault}");
        }
    }

    /// <summary>Advances the player until everything with a cooldown is unlocked.</summary>
    internal static void UnlockAll()
    {
        foreach (var mission in Shortcuts.MissionsNotWon.Take(MissionsWon).ToList())
        {
            Shortcuts.Win(mission, stars: 3);
            while (StarsManager.Instance.NextToClaim(StarsManager.Instance.Stars ?? 0) is { } gift)
                StarsManager.Instance.ClaimProgress(gift.ConfigIndex, animate: false);
        }

        TutorialStorage.Instance.PassAll();
        RankStorage.Instance.AddXP(20_000);

        // the first visit starts the box of the lesson, and opening that starts the others
        TimeBoxes.Instance.TimeBoxesMenuShowed();
        TimeBoxes.Instance.BoxInfos[0].ForceEnd();
        TimeBoxes.Instance.Claim(TimeBoxes.Instance.BoxInfos[0], animate: false);

        foreach (var box in TimeBoxes.Instance.BoxInfos)
            box.ForceEnd();

        PVPManager.Instance.PVPStudied = true;
        PVPManager.Instance.NeedSendDeck = true;
        SaveGameService.Instance.SaveUserData("unlocked all");
    }

    /// <summary>Uses everything that is ready, as often as possible. Returns the names.</summary>
    static HashSet<string> UseAll()
    {
        HashSet<string> used = [];
        foreach (var cooldown in cooldowns)
        {
            for (int uses = 0; cooldown.IsReady() && uses < 50; uses++)
            {
                cooldown.Use();
                used.Add(cooldown.Name);
            }
        }

        SaveGameService.Instance.SaveUserData("used all");
        return used;
    }

    void Start(int hoursAhead)
    {
        DataFolder.Path = Path.Combine(folder, "game");
        WholeGame.Start(hoursAhead: hoursAhead);
        // a new player starts in the first fight, and not on the map
        WholeGame.RunUntil(() => MapController.Instance.Exists() || GameController.Instance.Exists());

        SellerManager.Instance.CheckDateForGenerateSlots();
        DiscountsManager.Instance.ProcessDiscounts(Discount.ProcessReasons.MapLoader);
        WeeklyEventManager.Instance.Communication.RequestState(isLightRequest: true, isUserActionRequest: false);
        AskArena();

        // long enough for the game to save
        for (int frame = 0; frame < 180; frame++)
            Frame.Run(Clock.StepLength);
    }

    static void AskArena()
    {
        unpaidLeagueResult = null;
        PVPManager.Instance.GetStatus(force: true, (_, _, status, details) =>
        {
            bool isToBePaid = status is >= StatusData.Promoted and <= StatusData.WonTopLeague;
            unpaidLeagueResult = isToBePaid ? (status, details ?? new StatusData()) : null;
        });
    }

    static bool IsOffered(Discount.ServiceType kind) => DiscountsManager.Instance.Services[kind].Current != null;

    /// <summary>Ends an offer now, as if it had expired while the game was running.</summary>
    static void EndOffer(Discount.ServiceType kind)
    {
        var service = DiscountsManager.Instance.Services[kind];
        service.Current!.ExpectedEnd = DiscountsManager.Now;
        service.Process(Discount.ProcessReasons.CheckTimer, DiscountsManager.Now);
    }
}
