using Skelmoor.Services;

namespace Skelmoor.Workbench;

/// <summary>
/// Compares what the arena tells a player with real fights: how strong a rival is, and after a defeat who would have helped. The same rival
/// is then fought again with that person, with any other, and with the same people.
/// </summary>
static class ToldStrength
{
    const int Fights = 2500;

    /// <summary>Percent points by which the advised people must win more often than random ones.</summary>
    const int LeastGain = 10;

    public static int Run()
    {
        var content = GameContent.Load();
        var roster = RivalServices.MakeRoster();
        var dice = new Random(1);
        Dictionary<string, Tally> told = [];
        var advised = new Tally();
        var any = new Tally();
        var same = new Tally();
        for (int fight = 0; fight < Fights; fight++)
        {
            int league = dice.Next(LeagueRoom.TopLeague) + 1;
            var maker = new DeckMaker(roster, league, dice);
            var own = MakeDeck(maker, league);
            var rival = MakeDeck(maker, league);
            int chance = (int)Math.Round(100 * Strength.Fitted.ChanceToWin(own, rival, roster));
            string label = PVPUserPanel.DescribeChance(chance);
            told.TryAdd(label, new Tally());
            bool isWon = Wins(own, rival);
            told[label].Add(isWon);
            // as well trained as those who lost
            var lost = own.GetUnits()[0] with { HasPower = false };
            GridUnit[] others = [.. maker.Owned.Select(it => lost with { Type = it.Type })];
            if (isWon || CrewAdvice.Find(own, rival, others, roster) is not { } change)
                continue;
            advised.Add(Wins(CrewAdvice.Apply(own, change, roster), rival));
            var changes = CrewAdvice.All(own, others, roster).ToArray();
            any.Add(Wins(CrewAdvice.Apply(own, changes[dice.Next(changes.Length)], roster), rival));
            same.Add(Wins(own, rival));
        }
        foreach (var (label, tally) in told.OrderByDescending(static it => it.Value.Share))
            Console.WriteLine($"{Texts.Get(label),-8} {tally.Share,3:0} % won of {tally.Count}");
        Console.WriteLine($"after a defeat: {advised.Share:0} % won with whom the advice names, {any.Share:0} % with somebody else, "
            + $"{same.Share:0} % with the same people");
        bool isRight = advised.Share >= any.Share + LeastGain
            && told.All(static it => PVPUserPanel.DescribeChance((int)it.Value.Share) == it.Key);
        return isRight && content.Errors == 0 ? 0 : 1;

        bool Wins(GridDeck own, GridDeck rival) => Duel.Run(own, rival, dice.Next()) == true;

        GridDeck MakeDeck(DeckMaker maker, int league) => maker.Make(roster.Water - dice.Next(60), league + dice.Next(1, 7));
    }

    sealed class Tally
    {
        int won;

        public int Count { get; private set; }
        public double Share => 100.0 * won / Math.Max(1, Count);

        public void Add(bool isWon)
        {
            Count++;
            if (isWon)
                won++;
        }
    }
}
