using Skelmoor.Engine;

namespace Skelmoor.Services;

/// <summary>
/// Says how a fight between two decks would end, without fighting it. A deck is as strong as its people together, each by worth and level,
/// and by how well they do against shooters. The workbench fits the figures to real fights.
/// </summary>
/// <param name="figures">by name; a person's is the worth for the price</param>
public sealed class Strength(IReadOnlyDictionary<string, double> figures)
{
    public const string File = "services/strength.txt";

    /// <summary>The factor on the strength of somebody who fights by hand but stands behind, or shoots but stands in front.</summary>
    const double WrongSeat = 0.85;

    /// <summary>The figures that aren't people.</summary>
    public const string PerPoint = "perPoint", ForPower = "forPower", Steepness = "steepness";

    /// <summary>
    /// After a person's name: the factor by which he is worth more against shooters alone, and less against a deck without any.
    /// </summary>
    public const string AgainstShooters = ".shooters";

    /// <summary>The share of shooters in a deck of which nothing is known.</summary>
    const double Mixed = 0.5;

    public static Strength Fitted => field ??= new Strength(Assets.ReadText(File).Split('\n')
        .Select(static line => line.Split('\t', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries))
        .Where(static words => words is [[not '#', ..], _])
        .ToDictionary(static words => words[0], static words => ContentNumber.Exact(words[1])));

    /// <summary>Returns how strong a deck is against an unknown one.</summary>
    public double Of(GridDeck deck, Roster roster) => Of(deck, roster, Mixed);

    double Of(GridDeck deck, Roster roster, double shooters) =>
        deck.GetUnits().Sum(it => roster.Find(it.Type) is { } person ? Of(it, person, shooters) : 0);

    /// <param name="shooters">their share of the others</param>
    public double Of(GridUnit unit, Roster.Person person, double shooters) =>
        person.Cost * figures.GetValueOrDefault(person.Name, 1)
        * Math.Pow(figures.GetValueOrDefault(person.Name + AgainstShooters, 1), (shooters - Mixed) / Mixed)
        * (1 + figures[PerPoint] * (unit.Health + unit.Attack))
        * (unit.HasPower ? figures[ForPower] : 1)
        * (IsInFront(unit) == person.IsMelee ? 1 : WrongSeat);

    static bool IsInFront(GridUnit unit) => unit.Cell % GridDeck.Columns >= GridDeck.Columns / 2;

    /// <summary>Returns how much of a deck's price went into people who shoot, from 0 to 1.</summary>
    public static double ShareOfShooters(GridDeck deck, Roster roster)
    {
        var people = Array.ConvertAll(deck.GetUnits(), it => roster.Find(it.Type));
        int price = people.Sum(static it => it?.Cost ?? 0);
        int priceOfShooters = people.Sum(static it => it is { IsMelee: false } ? it.Cost : 0);
        return priceOfShooters / Math.Max(1.0, price);
    }

    /// <summary>Returns the chance that one deck beats another, from 0 to 1.</summary>
    public double ChanceToWin(GridDeck own, GridDeck other, Roster roster) =>
        ChanceToWin(Of(own, roster, ShareOfShooters(other, roster)), Of(other, roster, ShareOfShooters(own, roster)));

    /// <summary>Returns the chance that one strength beats another, from 0 to 1.</summary>
    public double ChanceToWin(double own, double other) => 1 / (1 + Math.Pow(other / own, figures[Steepness]));
}
