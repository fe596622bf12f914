using System.Diagnostics;
using System.Globalization;

namespace Skelmoor.Workbench;

/// <summary>Prints what each card adds to a good deck and to random decks, with "off" after values that are too low or too high.</summary>
static class Weigh
{
    /// <summary>Percentage points. With less a card is useless, with more every deck would need it.</summary>
    const double Least = -5, Most = 35;

    /// <summary>The most that an item should add. In a deck without items, rage is only good for the roof gun.</summary>
    const double MostForItem = 60;

    /// <summary>What a card should add to random decks.</summary>
    static readonly Band worthInRandom = new(-12, 20);

    public static int? Run(string[] words)
    {
        if (words is [WeighPowers.Word, .. var people])
            return WeighPowers.Run(people);
        var watch = Stopwatch.StartNew();
        var content = GameContent.Load();
        CreatureType[] cards = [.. Cards.Where(it => words.Length == 0 || words.Contains($"{it}"))];
        if (cards.Length < words.Length)
            return null;
        using var crew = new FightCrew();
        var inRandom = words.Length == 0 ? RandomDecks.Measure(crew, worthInRandom).Result : [];
        int misses = 0;
        Print($"{"adds",-20} price  level   opens    at the end   to random decks");
        var weights = Task.WhenAll(cards.Select(card => Weight.Measure(crew, card, new Band(Least, MostFor(card))))).Result;
        foreach (var weight in weights)
        {
            string random = inRandom.TryGetValue(weight.Card, out var gain) ? Judge(gain) : "";
            int price = UnitsManager.TemplateOf(weight.Card).Cost.Amount;
            Print($"{weight.Card,-20} {price,5} {weight.Level,6} {Judge(weight.AtOpening)} {Judge(weight.AtEnd)} {random}");
        }
        int errors = content.Errors + crew.Errors;
        Console.WriteLine($"{misses} off, {errors} errors ({crew.Fought} battles, {watch.Elapsed.TotalSeconds:0} s)");
        return misses + errors == 0 ? 0 : 1;

        string Judge(Measured gain)
        {
            if (gain.IsOff)
                misses++;
            return gain.Print("+0;-0;0", 7);
        }
    }

    static double MostFor(CreatureType card) => UnitsManager.IsHumanItem(card) ? MostForItem : Most;

    public static IEnumerable<CreatureTemplate> Passengers => UnitsManager.Instance.CollectableHumanPeople
        .Where(static it => it.UnitId != CreatureType.h_toadstool).OrderBy(static it => it.PresentationOrderId);

    public static IEnumerable<CreatureType> Cards
    {
        get
        {
            var people = Passengers.Select(static it => it.UnitId);
            var items = UnitsManager.Instance.HumanUnits.Select(static it => it.UnitId).Where(UnitsManager.IsHumanItem);
            return people.Concat(items).Distinct();
        }
    }

    static void Print(FormattableString line) => Console.WriteLine(line.ToString(CultureInfo.InvariantCulture));
}
