using Skelmoor.Engine;

namespace Skelmoor.Services;

/// <summary>
/// Predicts the result of a fight between two decks. A deck's strength is the sum of its people's, which depends on their worth, points,
/// special power and row, and on the share of shooters they face. The workbench fits the coefficients to real fights.
/// </summary>
/// <param name="coefficients">by name; a person's coefficient is his worth relative to his price</param>
public sealed class Strength(IReadOnlyDictionary<string, double> coefficients)
{
    public const string File = "services/strength.txt";

    /// <summary>The factor for a melee fighter in the back, or a shooter in the front.</summary>
    const double WrongRowFactor = 0.85;

    /// <summary>Names of the coefficients that don't belong to a person.</summary>
    public const string PerPoint = "perPoint", ForPower = "forPower", Steepness = "steepness";

    /// <summary>
    /// Suffix for a person's second coefficient: the factor on his worth against shooters only, and its inverse against none.
    /// </summary>
    public const string AgainstShootersSuffix = ".shooters";

    /// <summary>The assumed share of shooters in an unknown deck.</summary>
    const double DefaultShooterShare = 0.5;

    /// <summary>The coefficients that the workbench has fitted.</summary>
    public static Strength Fitted => field ??= new Strength(ReadCoefficients());

    static Dictionary<string, double> ReadCoefficients() => Assets.ReadAllText(File).Split('\n')
        .Select(line => line.Split('\t', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries))
        .Where(parts => parts.Length == 2 && !parts[0].StartsWith('#'))
        .ToDictionary(parts => parts[0], parts => ContentNumber.ParseDouble(parts[1]));

    /// <summary>Returns a deck's strength against an unknown one.</summary>
    public double GetStrength(GridDeck deck, Roster roster) => GetStrength(deck, roster, DefaultShooterShare);

    double GetStrength(GridDeck deck, Roster roster, double shooterShare) =>
        deck.GetUnits().Sum(it => roster.Find(it.Type) is { } person ? GetStrength(it, person, shooterShare) : 0);

    /// <param name="shooterShare">the share of shooters in the other deck</param>
    public double GetStrength(GridUnit unit, Roster.Person person, double shooterShare)
    {
        double worth = person.Cost * coefficients.GetValueOrDefault(person.Name, 1);
        // From -1 against no shooters to 1 against shooters only.
        double exponent = (shooterShare - DefaultShooterShare) / DefaultShooterShare;
        double shootersFactor = Math.Pow(coefficients.GetValueOrDefault(person.Name + AgainstShootersSuffix, 1), exponent);
        double pointsFactor = 1 + coefficients[PerPoint] * (unit.Health + unit.Attack);
        double powerFactor = unit.HasPower ? coefficients[ForPower] : 1;
        double rowFactor = IsInFront(unit) == person.IsMelee ? 1 : WrongRowFactor;
        return worth * shootersFactor * pointsFactor * powerFactor * rowFactor;
    }

    static bool IsInFront(GridUnit unit) => unit.Cell % GridDeck.Columns >= GridDeck.Columns / 2;

    /// <summary>Returns the share of a deck's price that was spent on shooters, from 0 to 1.</summary>
    public static double GetShooterShare(GridDeck deck, Roster roster)
    {
        var people = Array.ConvertAll(deck.GetUnits(), it => roster.Find(it.Type));
        int totalCost = people.Sum(it => it?.Cost ?? 0);
        int shooterCost = people.Sum(it => it is { IsMelee: false } ? it.Cost : 0);
        return shooterCost / Math.Max(1.0, totalCost);
    }

    /// <summary>Returns the chance that one deck beats another, from 0 to 1.</summary>
    public double GetWinChance(GridDeck own, GridDeck other, Roster roster)
    {
        double ownStrength = GetStrength(own, roster, GetShooterShare(other, roster));
        double otherStrength = GetStrength(other, roster, GetShooterShare(own, roster));
        return GetWinChance(ownStrength, otherStrength);
    }

    /// <summary>Returns the chance that one strength beats another, from 0 to 1.</summary>
    public double GetWinChance(double own, double other) => 1 / (1 + Math.Pow(other / own, coefficients[Steepness]));
}
