namespace Skelmoor.Services;

/// <summary>One person of a <see cref="GridDeck"/>.</summary>
/// <param name="Health">the total that the unit's levels have added, as for attack and luck</param>
public sealed record GridUnit(int Type, int Level, int Health, int Attack, int Luck, int Cell, int Skin, bool HasPower);

/// <summary>Units on a grid of four by four cells, as sent.</summary>
/// <param name="Deck">six numbers for each unit: type, level, health, attack, luck and cell</param>
/// <param name="SpecPowers">a bit for each unit: whether it has its special power</param>
public sealed record GridDeck(int[] Deck, int[] Skins, uint SpecPowers)
{
    public const int Columns = 4, Cells = 16;

    const int NumbersPerUnit = 6;

    /// <summary>Whether the deck can be read, and each unit has its own cell.</summary>
    public bool IsWellFormed() =>
        Deck.Length > 0
        && Deck.Length == Skins.Length * NumbersPerUnit
        && Deck.Concat(Skins).All(it => it is >= 0 and <= byte.MaxValue)
        && CountUsedCells() == Skins.Length;

    int CountUsedCells() => GetUnits().Select(it => it.Cell).Where(cell => cell < Cells).Distinct().Count();

    /// <summary>Whether the deck follows the arena's rules: no duplicates, no unknown people or levels, and not too expensive.</summary>
    public bool IsAllowed(Roster roster)
    {
        if (!IsWellFormed())
            return false;

        var units = GetUnits();
        return units.DistinctBy(it => it.Type).Count() == units.Length
            && units.All(it => roster.Find(it.Type) != null && it.Level <= roster.MaxLevel)
            && units.Sum(it => roster.Find(it.Type)!.Cost) <= roster.Water;
    }

    public GridUnit[] GetUnits() =>
    [
        .. Deck.Chunk(NumbersPerUnit).Select((it, place) =>
            new GridUnit(it[0], it[1], it[2], it[3], it[4], it[5], Skins[place], HasPower: (SpecPowers >> place & 1) == 1)),
    ];

    public static GridDeck From(IReadOnlyList<GridUnit> units) => new(
        [.. units.SelectMany(it => new[] { it.Type, it.Level, it.Health, it.Attack, it.Luck, it.Cell })],
        [.. units.Select(it => it.Skin)],
        (uint)units.Select((it, place) => it.HasPower ? 1 << place : 0).Sum());
}
