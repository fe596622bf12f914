namespace Skelmoor.Tests;

public sealed class TopDecksMenuTests : OnMapTest
{
    [Fact]
    public void A_late_answer_for_another_mission_does_not_replace_the_shown_decks()
    {
        var menu = Menus.Present<TopDecksMenu>(static it => it.Init(107))!;
        WaitForAnswers(1);
        menu.Init(108);
        menu.Init(107);
        var shown = menu.Rows.First().Deck;
        WaitForAnswers(2);

        Assert.NotNull(shown);
        Assert.Same(shown, menu.Rows.First().Deck);
    }

    void WaitForAnswers(int count) =>
        Debugging.WholeGame.PlayUntil(() => Lines.Count(static line => line.Contains("StoreDecksInCache got")) == count);
}
