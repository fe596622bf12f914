using Skelmoor.Debugging;

namespace Skelmoor.Tests;

/// <summary>Plays series in the arena with its screens, its battles and the local service.</summary>
public sealed class LeagueJourneyTests : OnMapTest
{
    static GameController Battle => GameController.Instance;

    [Fact]
    public void The_first_visit_opens_the_editor_and_a_series_pays_for_new_wins_only()
    {
        PVPMenu.Open();

        var menu = WaitFor<PVPMenu>();
        WholeGame.RunUntil(() => !menu.Locked && menu.Object.GetInChildren<EditDeckView>().Any(it => it.IsActiveInScene));
        Seconds(1);
        // saves the defence
        Press(Key.Enter);

        int tagCoins = PVPRewards.Instance.GetReward(PVPRewards.RewardType.EndBattleReward, league: 1).Currencies[InGameCurrencies.Coins];
        Assert.Equal(0, PlaySeries(wins: 0));
        Assert.Equal(2 * tagCoins, PlaySeries(wins: 2));
        // the same rivals come first, so only the third win is new
        Assert.Equal(tagCoins, PlaySeries(wins: 3));
        Assert.Equal(3, PVPManager.Instance.RoomCache!.CurUserMedals.Count);
    }

    /// <summary>Another screen may come before the arena's, and lead to a fight. The player may also change to another journey.</summary>
    [Fact]
    public void Coins_that_have_not_flown_to_the_bar_when_the_player_leaves_the_map_are_not_missing_on_the_next_one()
    {
        PVPManager.Instance.SetEndBattleCoins(endBattleCoins: 20, coinsForSafe: 20);
        PVPManager.Instance.ReturnBattleCoinsToStash();
        Assert.Equal(Wallet.Coins - 20, Wallet.CoinsVisual);

        SceneSwitcher.Instance.LoadScene(SceneSwitcher.Scene.Map);
        Seconds(1);
        WholeGame.RunUntil(() => WholeGame.IsMapIdle);
        Assert.Equal((Wallet.Coins, SafeManager.Instance.Coins), (Wallet.CoinsVisual, SafeManager.Instance.VisualCoins));
    }

    static bool IsSeriesOver => MenuManager.Instance is { CurrentMenu: EndPVPBattleMenu };

    /// <summary>Plays a series in which the player wins this many fights, and returns the coins earned.</summary>
    int PlaySeries(int wins)
    {
        WholeGame.RunUntil(() => MapController.Instance.Exists()
            && Menus.CurrentMenu is PVPMenu { Locked: false, RoomView.IsShown: true });
        Seconds(4);

        int coins = Wallet.Coins;
        Tap(Menus.CurrentMenu!, Localize("gui.menu.pvp.main.roomView.fightAll"));

        GameController? last = null;
        bool HasNextBattleBegun() => Battle.Exists() && Battle != last && Battle.Tick > 0;

        for (int rival = 0; ; rival++)
        {
            WholeGame.RunUntil(() => IsSeriesOver || HasNextBattleBegun());
            if (IsSeriesOver)
                break;

            last = Battle;

            // begins the fight
            Battle.Hud.Canvas.GetInChildren<PVPBattleGui>()[0].OnTapToStart();
            WholeGame.RunUntil(() => !Battle.Blocked);

            var loser = rival < wins ? Battle.RightTeam : Battle.LeftTeam;
            foreach (var unit in loser.TeamUnits.ToArray())
                Kill(unit);
        }

        WholeGame.RunUntil(() => Menus.CurrentMenu is EndPVPBattleMenu end && end.Object.GetInChildren<GreenButton>().Any());
        Seconds(0.5f);
        Tap(Menus.CurrentMenu!, Localize("gui.btn.ok"));

        return Wallet.Coins - coins;
    }
}
