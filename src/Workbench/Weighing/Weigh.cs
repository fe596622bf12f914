using System.Diagnostics;
using System.Globalization;

namespace Skelmoor.Workbench;

/// <summary>Weighs all people, on every processor, and says which add too little or too much for their price.</summary>
static class Weigh
{
    const double Least = 0.75, Most = 1.35;

    /// <summary>How a <see cref="Twin"/> is told its people.</summary>
    const string ShareOption = "--share";

    sealed record Share(Weight[] Weights, int Errors);

    public static int? Run(string[] words)
    {
        bool isTwin = words is [ShareOption, ..];
        string[] names = isTwin ? words[1..] : words;
        var watch = Stopwatch.StartNew();
        var content = GameContent.Load();
        CreatureType[] people = [.. Passengers.Select(static it => it.UnitId).Where(it => names.Length == 0 || names.Contains($"{it}"))];
        if (people.Length < names.Length)
            return null;
        if (isTwin)
        {
            Twin.Answer(new Share([.. people.Select(Weight.Measure)], content.Errors));
            return 0;
        }
        var shares = MeasureSideBySide(people);
        Weight[] weights = [.. shares.SelectMany(static it => it.Weights).OrderBy(it => Array.IndexOf(people, it.Person))];
        // a few alone have no middle to be held against
        int misses = names.Length == 0 ? PrintJudged(weights) : PrintPlain(weights);
        int errors = shares.Sum(static it => it.Errors);
        Console.WriteLine($"{misses} off, {errors} errors ({watch.Elapsed.TotalSeconds:0} s)");
        return misses + errors == 0 ? 0 : 1;
    }

    /// <summary>The units that a player can have.</summary>
    public static IEnumerable<CreatureTemplate> Passengers => UnitsManager.Instance.CollectableHumanPeople
        .Where(static it => it.UnitId != CreatureType.h_toadstool).OrderBy(static it => it.PresentationOrderId);

    static Share[] MeasureSideBySide(CreatureType[] people)
    {
        int twins = Math.Min(people.Length, Environment.ProcessorCount);
        var asked = people.Index().GroupBy(it => it.Index % twins, static it => $"{it.Item}")
            .Select(names => Task.Factory.StartNew(() => Twin.Ask<Share>(["weigh", ShareOption, .. names]), TaskCreationOptions.LongRunning));
        return Task.WhenAll(asked).Result;
    }

    static int PrintPlain(Weight[] weights)
    {
        Console.WriteLine("beside the others of his deck");
        foreach (var it in weights)
            Print($"{it.Person,-20} level {it.Level,2} {it.AtOpening,5:0.00}   level {MissionPlan.LastLevel} {it.AtLastLevel,5:0.00}");
        return 0;
    }

    static int PrintJudged(Weight[] weights)
    {
        int misses = 0;
        double opening = Middle(weights.Select(static it => it.AtOpening)), last = Middle(weights.Select(static it => it.AtLastLevel));
        Print($"{"of the middle",-20} price  level   opens     at {MissionPlan.LastLevel}");
        foreach (var it in weights)
        {
            int price = UnitsManager.Instance.GetCreature(it.Person)!.Cost.Amount;
            Print($"{it.Person,-20} {price,5} {it.Level,6} {Judge(it.AtOpening / opening, Least, Most)} {Judge(it.AtLastLevel / last, Least, Most)}");
        }
        Print($"{"the middle itself",-33} {opening,7:0.00} {last,11:0.00}");
        var groups = weights.ToLookup(static it => Weight.FirstFour.Contains(it.Person));
        Print($"{"later people over the first four",-33} {JudgeLater(static it => it.AtOpening)} {JudgeLater(static it => it.AtLastLevel)}");
        return misses;

        string JudgeLater(Func<Weight, double> worth) => Judge(groups[false].Average(worth) / groups[true].Average(worth), 1, double.MaxValue);

        string Judge(double figure, double least, double most)
        {
            bool isOff = figure < least || figure > most;
            misses += isOff ? 1 : 0;
            return string.Create(CultureInfo.InvariantCulture, $"{figure,7:0.00}{(isOff ? " off" : "    ")}");
        }
    }

    static double Middle(IEnumerable<double> figures)
    {
        double[] sorted = [.. figures.Order()];
        return (sorted[sorted.Length / 2] + sorted[(sorted.Length - 1) / 2]) / 2;
    }

    static void Print(FormattableString line) => Console.WriteLine(line.ToString(CultureInfo.InvariantCulture));
}
