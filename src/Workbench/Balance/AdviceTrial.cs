using Skelmoor.Debugging;

namespace Skelmoor.Workbench;

/// <summary>
/// A deck and the one that its player brings after a defeat if he follows the advice. All cards have the levels of the campaign's player on
/// first arrival, because an untrained newcomer may be worse than the card that he replaces.
/// </summary>
/// <param name="Idea">the deck before: <see cref="DeckTrial.Mixed"/>, <see cref="DeckTrial.Melee"/> or <see cref="DeckTrial.Guns"/></param>
sealed record AdviceTrial(string Idea, DefeatAdvice.Advice Advice, WinShare Before, WinShare After)
{
    /// <summary>Percentage points by which the deck may win more often than the advised one.</summary>
    static readonly Band leadTarget = new(double.NegativeInfinity, 5);

    const int Seeds = 40;

    public Metric Lead => Before.GetLead(After, leadTarget);

    /// <summary>Tries the advice for each of these decks, if it is about people.</summary>
    public static async Task<AdviceTrial[]> Measure(
        FightPool pool, MissionInfo mission, IEnumerable<DeckTrial> decks, int firstSeed, int factor)
    {
        var player = new AdvisedPlayer(mission);
        var advised = decks.Where(it => it.Idea is DeckTrial.Mixed or DeckTrial.Melee or DeckTrial.Guns)
            .Select(it => (it.Idea, it.Cards, Advice: player.GetAdvice(it.Cards)))
            .Where(it => AdvisedPlayer.GetWantedDamage(it.Advice) != null);
        return await Task.WhenAll(advised.Select(async it =>
        {
            var before = Fight(it.Cards);
            var after = Fight(player.FollowAdvice(it.Cards));
            return new AdviceTrial(it.Idea, it.Advice, await before, await after);
        }));

        async Task<WinShare> Fight(CreatureType[] cards)
        {
            var plan = player.CreatePlan(cards);
            return WinShare.From([await Score.Measure(pool, mission, plan, CardPlayer.Policy.Quick, firstSeed, Seeds * factor)]);
        }
    }
}
