namespace Skelmoor.Tests;

public sealed class TopDecksMenuTests : OnMapTest
{
    [Fact]
    public void An_answer_for_a_mission_that_he_left_doesnt_replace_the_decks_of_the_next()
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
