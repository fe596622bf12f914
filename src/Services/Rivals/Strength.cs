using Skelmoor.Engine;

namespace Skelmoor.Services;

/// <summary>
/// Says how a fight between two decks would end, without fighting it. A deck is as strong as its people together, each by its worth and
/// level. The workbench fits the figures to real fights.
/// </summary>
/// <param name="figures">by name; a person's is the worth for the price</param>
public sealed class Strength(IReadOnlyDictionary<string, double> figures)
{
    public const string File = "services/strength.txt";

    /// <summary>Of whoever fights at arm's length from the last seats, or shoots from the first.</summary>
    const double WrongSeat = 0.85;

    /// <summary>The figures that aren't people.</summary>
    public const string PerPoint = "perPoint", ForPower = "forPower", Steepness = "steepness";

    public static Strength Fitted => field ??= new Strength(Assets.ReadText(File).Split('\n')
        .Select(static line => line.Split('\t', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries))
        .Where(static words => words is [[not '#', ..], _])
        .ToDictionary(static words => words[0], static words => ContentNumber.Exact(words[1])));

    public double Of(GridDeck deck, Roster roster) => deck.GetUnits().Sum(it => roster.Find(it.Type) is { } person ? Of(it, person) : 0);

    public double Of(GridUnit unit, Roster.Person person) =>
        person.Cost * figures.GetValueOrDefault(person.Name, 1)
        * (1 + figures[PerPoint] * (unit.Health + unit.Attack))
        * (unit.HasPower ? figures[ForPower] : 1)
        * (IsInFront(unit) == person.IsMelee ? 1 : WrongSeat);

    static bool IsInFront(GridUnit unit) => unit.Cell % GridDeck.Columns >= GridDeck.Columns / 2;

    /// <summary>The chance that one strength beats another, from 0 to 1.</summary>
    public double ChanceToWin(double own, double other) => 1 / (1 + Math.Pow(other / own, figures[Steepness]));
}
