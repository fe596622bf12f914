/*
 * Simulates arena duels between two random decks of one league and returns an exit code. Each
 * fight is filed under the label that its predicted chance gets, so that a label can later be
 * compared with the share of wins it collected. Defeats for which advice is found lead to three
 * rematches against the unchanged rival, each with its own tally. All randomness comes from one
 * seeded generator, so an added or reordered draw changes the decks and duels after it.
 */
using Skelmoor.Services;

namespace Skelmoor.Workbench;

/// <summary>
/// Checks the arena's predictions in real fights: the chance of winning, and the person advised after a defeat. The rival is fought
/// again with that person, with a random one, and with the same people.
/// </summary>
static class StrengthCheck
{
    const int Fights = 2500;

    /// <summary>Percentage points by which advised people must win more often than random ones.</summary>
    const int MinGain = 10;

    public static int Run()
    {
        var content = GameContent.Load();
        var roster = RivalServices.CreateRoster();
        var random = new Random(1);
        Dictionary<string, Tally> tallyByLabel = [];
        var withAdvised = new Tally();
        var withRandom = new Tally();
        var withSame = new Tally();
        for (int fight = 0; fight < Fights; fight++)
        {
            int league = random.Next(LeagueRoom.TopLeague) + 1;
            var generator = new DeckGenerator(roster, league, random);
            var own = CreateDeck(generator, league);
            var rival = CreateDeck(generator, league);
            int chance = (int)Math.Round(100 * Strength.Fitted.GetWinChance(own, rival, roster));
            string label = PVPUserPanel.GetChanceKey(chance);
            tallyByLabel.TryAdd(label, new Tally());

            bool isWon = Wins(own, rival);
            tallyByLabel[label].Add(isWon);

            // the player's other people, at the level of those who lost
            var example = own.GetUnits()[0] with { HasPower = false };
            GridUnit[] others = [.. generator.OwnedPeople.Select(it => example with { Type = it.Type })];
            // Skipped fights add to none of the three rematch tallies, which therefore cover the
            // same defeats and stay comparable.
            if (isWon || CrewAdvice.Find(own, rival, others, roster) is not { } advice)
                continue;

            withAdvised.Add(Wins(CrewAdvice.Apply(own, advice, roster), rival));

            var changes = CrewAdvice.All(own, others, roster).ToArray();
            var randomChange = changes[random.Next(changes.Length)];
            withRandom.Add(Wins(CrewAdvice.Apply(own, randomChange, roster), rival));
            withSame.Add(Wins(own, rival));
        }

        foreach (var (label, tally) in tallyByLabel.OrderByDescending(it => it.Value.WinPercent))
            Console.WriteLine($"{Texts.Get(label),-8} {tally.WinPercent,3:0} % won of {tally.Count}");

        Console.WriteLine($"after a defeat: {withAdvised.WinPercent:0} % won with the advised person, "
            + $"{withRandom.WinPercent:0} % with a random one, {withSame.WinPercent:0} % with the same people");

        // If random changes win 30 %, advised ones need at least 40 %.
        bool doesAdviceHelp = withAdvised.WinPercent >= withRandom.WinPercent + MinGain;
        // A label holds if its own win rate maps back to it: 63.7 % won is looked up as 63 and
        // must give the same key.
        bool areLabelsTrue = tallyByLabel.All(it => PVPUserPanel.GetChanceKey((int)it.Value.WinPercent) == it.Key);
        return doesAdviceHelp && areLabelsTrue && content.ErrorCount == 0 ? 0 : 1;

        // A duel without a winner yields null, which counts as not won.
        bool Wins(GridDeck own, GridDeck rival) => Duel.Run(own, rival, random.Next()) == true;

        // Both draws are made anew per deck: up to 59 less water than the roster's, and in league
        // 3 a level from 4 to 9.
        GridDeck CreateDeck(DeckGenerator generator, int league) =>
            generator.Create(water: roster.Water - random.Next(60), level: league + random.Next(1, 7));
    }

    sealed class Tally
    {
        int wins;

        public int Count { get; private set; }
        /// <summary>
        /// Without fights this is 0 rather than NaN.
        /// </summary>
        public double WinPercent => 100.0 * wins / Math.Max(1, Count);

        public void Add(bool isWon)
        {
            Count++;
            if (isWon)
                wins++;
        }
    }
}
