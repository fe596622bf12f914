using System.Globalization;
using Skelmoor.Services;

namespace Skelmoor.Workbench;

/// <summary>Runs fights between random decks, and fits the coefficients with which <see cref="Strength"/> predicts them.</summary>
static class StrengthFit
{
    /// <summary>Each share of the fights runs in its own child process.</summary>
    const int Shares = 6, FightsPerShare = 2000;

    /// <summary>How often each coefficient is adjusted.</summary>
    const int Rounds = 30;

    /// <summary>Weight of the assumption that a unit is worth its price, against the evidence of the fights.</summary>
    const double PriceWeight = 4;

    /// <param name="IsWon">whether the left deck won; null if the fight didn't end</param>
    sealed record Bout(GridDeck Left, GridDeck Right, bool? IsWon);

    sealed record Share(Bout[] Bouts, int Errors);

    sealed record Side((GridUnit Unit, Roster.Person Person)[] Units, double ShooterShare);

    /// <returns>the exit code; null if the arguments are invalid</returns>
    public static int? Run(string[] args)
    {
        if (args is ["told"])
            return StrengthCheck.Run();

        var content = GameContent.Load();
        var roster = RivalServices.CreateRoster();
        if (args is ["--share", var number])
        {
            var random = new Random(int.Parse(number, CultureInfo.InvariantCulture));
            ChildProcess.SendResult(new Share([.. FightMany(roster, random)], content.ErrorCount));
            return 0;
        }

        if (args.Length > 0)
            return null;

        Share[] shares = [.. Enumerable.Range(1, Shares).AsParallel().AsOrdered()
            .Select(it => ChildProcess.GetResult<Share>("strength", "--share", $"{it}"))];
        // the first share is held back for testing
        var testBouts = shares[0].Bouts;
        var trainingBouts = shares[1..].SelectMany(it => it.Bouts);
        var coefficients = Fit([.. trainingBouts.Where(it => it.IsWon != null)], roster);
        Write(coefficients);

        var strength = new Strength(coefficients);
        int correctCount = testBouts.Count(IsPredicted);
        int errors = shares.Sum(it => it.Errors);
        Console.WriteLine($"predicts {correctCount} of {testBouts.Length} fights that it wasn't fitted to; {errors} errors");

        return errors == 0 ? 0 : 1;

        bool IsPredicted(Bout bout)
        {
            bool isWinLikely = strength.GetWinChance(bout.Left, bout.Right, roster) > 0.5;
            return bout.IsWon == isWinLikely;
        }
    }

    static void Write(Dictionary<string, double> coefficients) => File.WriteAllLines(Path.Combine(Check.ContentFolder, Strength.File),
    [
        "# Values that predict arena fights; for a person, his worth for his price. Written by \"./workbench strength\".",
        .. coefficients.Select(it => string.Create(CultureInfo.InvariantCulture, $"{it.Key}\t{it.Value:0.000}")),
    ]);

    /// <summary>Runs fights between decks of the same league, so that either may win.</summary>
    static IEnumerable<Bout> FightMany(Roster roster, Random random)
    {
        for (int fight = 0; fight < FightsPerShare; fight++)
        {
            int league = random.Next(LeagueRoom.TopLeague) + 1;
            var left = CreateDeck(league);
            var right = CreateDeck(league);
            yield return new Bout(left, right, Duel.Run(left, right, random.Next()));
        }

        GridDeck CreateDeck(int league) =>
            new DeckGenerator(roster, league, random).Create(water: roster.Water - random.Next(60), level: league + random.Next(1, 7));
    }

    /// <summary>Scales one coefficient at a time, in ever smaller steps, and keeps what helps.</summary>
    static Dictionary<string, double> Fit(Bout[] bouts, Roster roster)
    {
        // guesses to start from
        Dictionary<string, double> coefficients = new() { [Strength.PerPoint] = 0.03, [Strength.ForPower] = 1.1, [Strength.Steepness] = 8 };
        foreach (var person in roster.People)
        {
            coefficients[person.Name] = 1;
            coefficients[person.Name + Strength.AgainstShootersSuffix] = 1;
        }

        var strength = new Strength(coefficients);
        var sides = Array.ConvertAll(bouts, it => it.IsWon == true
            ? (Winner: CreateSide(it.Left), Loser: CreateSide(it.Right))
            : (Winner: CreateSide(it.Right), Loser: CreateSide(it.Left)));
        double minLoss = GetLoss();
        for (int round = 0; round < Rounds; round++)
        {
            double step = 1 + 0.2 * Math.Pow(0.88, round);
            foreach (string name in coefficients.Keys.ToArray())
            {
                if (!TryScale(name, step))
                    TryScale(name, 1 / step);
            }
        }

        return coefficients;

        Side CreateSide(GridDeck deck) =>
            new([.. deck.GetUnits().Select(it => (it, roster.Find(it.Type)!))], Strength.GetShooterShare(deck, roster));

        double GetSideStrength(Side side, Side other) => side.Units.Sum(it => strength.GetStrength(it.Unit, it.Person, other.ShooterShare));

        double GetLoss()
        {
            double distance = roster.People.Sum(it =>
                GetDistanceFromPrice(it.Name) + GetDistanceFromPrice(it.Name + Strength.AgainstShootersSuffix));
            double logLikelihood = sides.Sum(it => Math.Log(GetWinChance(it.Winner, it.Loser)));
            return PriceWeight * distance - logLikelihood;
        }

        double GetWinChance(Side side, Side other) =>
            strength.GetWinChance(GetSideStrength(side, other), GetSideStrength(other, side));

        double GetDistanceFromPrice(string name) => Math.Pow(Math.Log(coefficients[name]), 2);

        bool TryScale(string name, double factor)
        {
            coefficients[name] *= factor;

            double loss = GetLoss();
            if (loss >= minLoss)
            {
                coefficients[name] /= factor;
                return false;
            }

            minLoss = loss;
            return true;
        }
    }
}
