namespace Skelmoor.Tests;

public sealed class TopDecksMenuTests : OnMapTest
{
    [Fact]
    public void A_late_answer_for_another_mission_does_not_replace_the_shown_decks()
    {
        var menu = Menus.Present<TopDecksMenu>(it => it.Init(107))!;
        WaitForAnswers(1);

        // the answer for mission 108 comes when 107, which is cached, is shown again
        menu.Init(108);
        menu.Init(107);

        var shown = menu.Rows.First().Deck;
        WaitForAnswers(2);

        Assert.NotNull(shown);
        Assert.Same(shown, menu.Rows.First().Deck);
    }

    [Fact]
    public void The_deck_that_the_player_can_match_comes_first()
    {
        const int mission = 709;
        // the deck with the fewest stars, which would come last
        int[] own = Services.FoundDeck.ByMission[mission].OrderByDescending(it => it.Stars).Last().Cards;
        foreach (int card in own)
            UnitsManager.Instance.SetUnitOwned((CreatureType)card);

        var menu = Menus.Present<TopDecksMenu>(it => it.Init(mission))!;
        WaitForAnswers(1);
        Assert.Equal(own, menu.Rows.First().Deck!.Units.Select(it => (int)it.Type));
    }

    void WaitForAnswers(int count) =>
        Debugging.WholeGame.RunUntil(() => Lines.Count(line => line.Contains("StoreDecksInCache got")) == count);
}
