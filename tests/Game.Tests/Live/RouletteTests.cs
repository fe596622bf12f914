using Skelmoor.Debugging;
using Skelmoor.SaveGame;

namespace Skelmoor.Tests;

/// <summary>The roulette, which the player may spin once a day by pulling a lever.</summary>
public sealed class RouletteTests : OnMapTest
{
    static RouletteManager Roulette => RouletteManager.Instance;

    /// <summary>Opens the screen. If the player has left before a prize appeared, he gets that prize now.</summary>
    static RouletteMenu Open()
    {
        Menus.Present<RouletteMenu>();
        var menu = WaitFor<RouletteMenu>();
        Seconds(0.7f);
        return menu;
    }

    /// <summary>Pulls the lever by this distance, and then back by another before releasing it, both in interface units.</summary>
    void Pull(RouletteMenu menu, float units, float back = 0)
    {
        var ball = GetCenter(menu.Lever.Ball);
        float down = MathF.Sign(GetCenter(menu.Lever).Y - ball.Y);
        Hand.Press(ball.X, ball.Y).MoveBy(0, down * units * ScreenUtils.GetZoomForHUD(), frames: 20)
            .MoveBy(0, -down * back * ScreenUtils.GetZoomForHUD(), frames: 20).Release();
        Seconds(0.3f);
    }

    static void Unlock()
    {
        Assert.False(Roulette.IsFeatureAvailable);
        FeaturesLocker.Instance.ClaimFeature(RouletteManager.FeatureID);
    }

    [Fact]
    public void The_roulette_turns_once_a_day_for_a_complete_pull_of_its_lever()
    {
        Unlock();

        var menu = Open();
        const float leverAtRest = 1;

        // a lever that is pushed back up before it is released doesn't spin the wheel
        Pull(menu, 80, back: 120);
        Assert.Equal((leverAtRest, false), (menu.Lever.LeverRelativePosition, Roulette.IsRewardPending));

        // nor does one that is held when the player switches to another window
        var ball = GetCenter(menu.Lever.Ball);
        Hand.Press(ball.X, ball.Y).SwitchWindow();
        Seconds(0.3f);
        Assert.False(Roulette.IsRewardPending);
        Pull(menu, 40);

        float angle = Roulette.GetDestinationAngleForNextReward(fullRotationsCount: 0);
        WholeGame.RunUntil(() => !Roulette.IsRewardPending);
        Assert.Equal(angle % 360, menu.Controller.SegmentsRotation, 0.01);
        menu.OnBackKeyPressed();
        WholeGame.RunUntil(() => WholeGame.IsMapIdle && Menus.FlyingMoney.IsIdle);
        Assert.Equal((Wallet.Coins, Wallet.Prem), (Wallet.CoinsVisual, Wallet.PremVisual));

        // a click would be enough, but the player has had today's spin
        Pull(Open(), units: 0);
        Assert.False(Roulette.IsRewardPending || Roulette.IsFeatureAvailable);

        // three seconds before midnight
        var now = TimeManager.Instance.LocalDate;
        ConfigAndDateLoader.Instance.SkipAhead(now.Date.AddDays(1) - now - TimeSpan.FromSeconds(3));
        Seconds(1);
        Assert.False(Roulette.IsFeatureAvailable);
        Seconds(3);
        Assert.True(Roulette.IsFeatureAvailable);
    }

    [Fact]
    public void The_player_sees_the_prize_even_if_he_taps_a_bar_or_is_asked_something_while_the_wheel_turns()
    {
        Unlock();

        var menu = Open();
        Pull(menu, 220);
        Tap(Menus.CoinsBar!);
        Seconds(1);
        Assert.Same(menu, Menus.CurrentMenu);

        // a sync can ask at any time which progress to keep
        new SyncScreens().AskToReplace(SaveGameService.Instance.CollectProfile(), _ => { });
        WholeGame.RunUntil(() => !Roulette.IsRewardPending);
        Seconds(2);
        Press(Key.Enter);
        Seconds(1);
        Assert.Same(menu, Menus.CurrentMenu);
    }

    [Fact]
    public void A_wheel_that_turned_while_the_clock_was_ahead_turns_again_the_next_day()
    {
        Unlock();
        ConfigAndDateLoader.Instance.SkipAhead(TimeSpan.FromDays(100));
        Roulette.SetLastLaunchNow();
        ConfigAndDateLoader.Instance.SkipAhead(TimeSpan.FromDays(-100));
        Seconds(1);
        Assert.False(Roulette.IsFeatureAvailable);
        ConfigAndDateLoader.Instance.SkipAhead(TimeSpan.FromDays(1));
        Seconds(1);
        Assert.True(Roulette.IsFeatureAvailable);
    }

    [Fact]
    public void The_pointer_shows_the_drawn_prize_for_all_twelve_segments()
    {
        var wheel = Open().Controller;
        var prizes = wheel.Object.GetInChildren<RewardPanel>();
        var seen = new HashSet<int>();
        while (seen.Count < RouletteManager.SegmentsCount)
        {
            Roulette.SelectNextReward();
            seen.Add(Roulette.NextWinRewardID);
            wheel.SetRotation(Roulette.GetDestinationAngleForNextReward(fullRotationsCount: 5));

            var prizeAtPointer = prizes.MaxBy(prize => prize.Object.Parent.WorldPosition.X);
            Assert.Same(prizes[Roulette.NextWinRewardID - 1], prizeAtPointer);
        }
    }

    [Fact]
    public void If_the_game_is_killed_during_the_spin_the_same_prize_is_paid_once_later()
    {
        Unlock();
        Pull(Open(), 220);

        int prize = Roulette.NextWinRewardID;
        string before = GetPossessions();
        KillAndStart();
        Assert.Equal((prize, before, true), (Roulette.NextWinRewardID, GetPossessions(), Roulette.IsFeatureAvailable));

        // opening the screen pays the pending prize
        Open().OnBackKeyPressed();

        string after = GetPossessions();
        Assert.NotEqual(before, after);

        // the map saves a change within two seconds
        Seconds(5);
        KillAndStart();
        Open();
        Assert.Equal((after, false), (GetPossessions(), Roulette.IsFeatureAvailable));

        static string GetPossessions()
        {
            var saver = new SaveGameJsonSaver();
            ISaveable[] owners =
                [ItemStorage.Instance, CarPartsManager.Instance, MoneyManager.Instance, BuffManager.Instance, Shop.Instance];
            foreach (var owner in owners)
                owner.OnSave(SaveGameSavers.Default, saver);

            return saver.JsonObject.ToJsonString() + StaminaManager.Instance.Stamina;
        }
    }
}
