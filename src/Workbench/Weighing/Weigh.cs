using System.Diagnostics;
using System.Globalization;

namespace Skelmoor.Workbench;

/// <summary>Prints what each card adds to a good deck and to random decks, with "off" after values that are too low or too high.</summary>
static class Weigh
{
    /// <summary>
    /// Percentage points that a card should add to a deck with an empty slot. The minimum is slightly negative, because hiring from a weak
    /// card leaves less for the others. With more than the maximum, every deck would need the card.
    /// </summary>
    const double MinGain = -5, MaxGain = 35;

    /// <summary>The most that an item should add: more than a person, because without items, rage is only good for the roof gun.</summary>
    const double MaxItemGain = 60;

    /// <summary>What a card should add to random decks.</summary>
    static readonly Band randomDeckGainTarget = new(-12, 20);

    /// <returns>the exit code</returns>
    public static int? Run(string[] args)
    {
        if (args is [WeighPowers.Command, .. var people])
            return WeighPowers.Run(people);

        var watch = Stopwatch.StartNew();
        var content = GameContent.Load();
        CreatureType[] cards = [.. Cards.Where(it => args.Length == 0 || args.Contains($"{it}"))];
        if (cards.Length < args.Length)
            throw new ToolException($"Not all of these are cards: {string.Join(' ', args)}");

        using var pool = new FightPool();
        var gainsInRandomDecks = args.Length == 0 ? RandomDecks.Measure(pool, randomDeckGainTarget).Result : [];
        int misses = 0;
        Console.WriteLine("percentage points of wins that each card adds:"
            + " in the missions after it is unlocked, in the last missions, and to random decks");
        Print($"{"card",-20} price  level {"unlocked",-11} {"at the end",-11} random decks");

        var weights = Task.WhenAll(cards.Select(card => Weight.Measure(pool, card, new Band(MinGain, GetMaxGain(card))))).Result;
        foreach (var weight in weights)
        {
            string random = gainsInRandomDecks.TryGetValue(weight.Card, out var gain) ? FormatAndCount(gain) : "";
            int price = UnitsManager.GetTemplate(weight.Card).Cost.Amount;
            string gains = $"{FormatAndCount(weight.AtUnlock)} {FormatAndCount(weight.AtEnd)} {random}";
            Print($"{weight.Card,-20} {price,5} {weight.Level,6} {gains}");
        }

        int errors = content.ErrorCount + pool.ErrorCount;
        Console.WriteLine($"{misses} off, {errors} errors ({pool.BattleCount} battles, {watch.Elapsed.TotalSeconds:0} s)");
        return misses + errors == 0 ? 0 : 1;

        string FormatAndCount(Metric gain)
        {
            if (gain.IsMissed)
                misses++;

            return gain.Format("+0;-0;0", 7);
        }
    }

    static double GetMaxGain(CreatureType card) => UnitsManager.IsHumanItem(card) ? MaxItemGain : MaxGain;

    /// <summary>All people whom a player can own.</summary>
    public static IEnumerable<CreatureTemplate> AvailablePeople =>
        UnitsManager.Instance.CollectableHumanPeople.OrderBy(it => it.PresentationOrderId);

    public static IEnumerable<CreatureType> Cards
    {
        get
        {
            var people = AvailablePeople.Select(it => it.UnitId);
            var items = UnitsManager.Instance.HumanUnits.Select(it => it.UnitId).Where(UnitsManager.IsHumanItem);
            return people.Concat(items).Distinct();
        }
    }

    static void Print(FormattableString line) => Console.WriteLine(line.ToString(CultureInfo.InvariantCulture));
}
