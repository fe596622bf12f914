using Skelmoor.Debugging;
using Prize = Skelmoor.PVPRewards.RewardType;

namespace Skelmoor.Tests;

/// <summary>What the Depot League's screen makes of the service's answers.</summary>
public sealed class LeagueScreenTests : OnMapTest
{
    static (int Coins, int Plain, int Better) Owned =>
        (Wallet.Coins, Shop.Instance.GetUnopenedAssistantPacksCount(Shop.Box.Shop_Box1),
            Shop.Instance.GetUnopenedAssistantPacksCount(Shop.Box.LegBox));

    static (int, int, int) OwnedWith(int league, params Prize[] prizes)
    {
        var rewards = prizes.Select(prize => PVPRewards.Instance.GetReward(prize, league)).ToList();
        return (Owned.Coins + rewards.Sum(static it => it.Currencies.GetValueOrDefault(InGameCurrencies.Coins)),
            Owned.Plain + Boxes(Shop.Box.Shop_Box1), Owned.Better + Boxes(Shop.Box.LegBox));

        int Boxes(Shop.Box box) => rewards.Sum(it => it.Packs.GetValueOrDefault(box));
    }

    static PVPMenu Answer(int status, StatusData? details = null, params List<PromotedUser> risen)
    {
        var menu = Menus.Present<PVPMenu>()!;
        Seconds(0.7f);
        var room = LeaguePage.MakeRoom();
        room.PromotedUsers = risen;
        menu.ApplyStatus(room, PVPManager.Instance.ActiveDeck, status, details);
        return menu;
    }

    static void AssertBarsComeToRest((int, int, int) due)
    {
        Seconds(1);
        WholeGame.PlayUntil(static () => Menus.FlyingMoney.IsIdle);
        Assert.Equal((due, Wallet.Coins, Wallet.Prem), (Owned, Wallet.CoinsVisual, Wallet.PremVisual));
    }

    static StatusData WithSeason() =>
        new() { Nicks = ["Dot"], Medals = [2], TopPlace = 4, SeasonEndedData = new() { OldLeague = 4, NewLeague = 2 } };

    [Fact]
    public void A_promotion_pays_for_the_league_left_and_cannot_be_backed_out_of()
    {
        var due = OwnedWith(3, Prize.CoolReward);
        var menu = Answer(StatusData.Promoted, new StatusData());
        menu.OnBackKeyPressed();
        Seconds(3);
        Assert.True(menu.IsShowing);
        Tap(menu.RewardView.ButtonOk);
        menu.RewardView.Claim();
        AssertBarsComeToRest(due);
        Assert.True(menu.RoomView.IsShown);
    }

    [Fact]
    public void The_season_follows_the_end_of_the_period()
    {
        var due = OwnedWith(4, Prize.SimpleReward, Prize.SeasonReward);
        Answer(StatusData.NotPromoted, WithSeason());
        WaitFor<PVPLeagueEndedMenu>().OnBackKeyPressed();
        WaitFor<PVPSeasonEndedMenu>().OnBackKeyPressed();
        AssertBarsComeToRest(due);
    }

    [Fact]
    public void Prizes_outlast_a_kill_before_they_are_seen()
    {
        var due = OwnedWith(4, Prize.CoolReward, Prize.SeasonReward);
        Answer(StatusData.WonTopLeague, WithSeason());
        KillAndStart();
        AssertBarsComeToRest(due);
    }

    [Fact]
    public void A_tag_just_won_counts_when_it_lands()
    {
        var rows = Answer(StatusData.Nothing).Object.GetInChildren<PlaceRow>();
        var own = rows.Single(static row => row.Shown.IsMe);
        Assert.Equal((12, 5, 3), (rows.Count(), own.Shown.Place, own.Score));
        Seconds(4);
        Assert.Equal(4, own.Score);
        // A beaten rival who has won the player's tag meanwhile can't be challenged again.
        Assert.False(rows.Single(static row => row.Shown.Place == 4).Object.Require<PVPUserPanel>().AttackButton.Object.Active);
    }

    [Fact]
    public void On_the_podium_no_hat_rises_over_the_edge_of_the_list()
    {
        var podium = Answer(StatusData.Nothing).Object.AddRect("podium", TextAnchor.MiddleCenter, 0, 0, 300, 200).Object;
        foreach (var person in UnitsManager.Instance.CollectableHumanPeople)
        {
            var champion = new SkinnedCreature(person.UnitId, 0);
            var place = Podium.AddPlace(podium, new PlaceRow.Entry(1, "Dot", 7), champion, PVPUserPanel.TagPicture, 20).Row.Object;
            var figure = place.GetInChildren<FigureRenderer>().Single();
            float top = figure.Object.Rect.AnchoredPosition.Y + figure.Object.Scale.Y * figure.Measure().Top;
            Assert.True(top <= place.Rect.Size.Y, $"{champion} reaches up to {top}");
        }
    }

    [Fact]
    public void A_promotion_is_announced_before_a_fight_can_begin()
    {
        Answer(StatusData.Nothing, null, new PromotedUser("Dot", 2));
        Seconds(0.1f);
        Assert.IsType<PVPInstaPromotedPlayers>(Menus.CurrentMenu);
    }

    [Fact]
    public void Without_rivals_the_grey_button_says_why_and_begins_no_fight()
    {
        var view = Answer(StatusData.Nothing).RoomView;
        view.FightAllButtonClicked += static () => Assert.Fail("a fight against nobody");
        var alone = new Room { League = 4, MaxLeague = 10, Size = 12, UserIds = ["me"], Nicks = ["me"], Ranks = [0], Medals = [0] };
        foreach (var (room, reason) in new (Room?, string)[] { (null, "closed"), (alone, "userPanel.findUser") })
        {
            view.ApplyRoom(room);
            Tap(view.FightAllButton);
            Seconds(0.3f);
            var said = Scene.Roots.SelectMany(static it => it.GetInChildren<WarningMessage>()).Single(static it => it.Running);
            Assert.Equal(LocalizationManager.Instance.Get("gui.menu.pvp.main.roomView." + reason), said.Message.Text);
        }
    }
}
