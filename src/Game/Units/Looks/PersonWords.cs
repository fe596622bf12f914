using static Skelmoor.CreatureTemplate;

namespace Skelmoor;

/// <summary>Provides the words that all screens use for units.</summary>
public static class PersonWords
{
    /// <summary>The ranks of people, from the most common to the rarest. Nobody is legendary.</summary>
    static readonly CreatureRarity[] ranks = [CreatureRarity.Common, CreatureRarity.Rare, CreatureRarity.Epic];

    /// <summary>Returns what the unit does in a fight, and then who it is.</summary>
    public static string About(CreatureType unit)
    {
        string who = Texts.Get("unit.description." + unit);
        if (!UnitsManager.IsAnyHumanPerson(unit) || UnitsManager.Instance.GetCreature(unit) is not { } person)
            return who;
        string? what = AboutFighting(person.FightCategory);
        return what == null ? who : $"{what}\n{who}";
    }

    /// <returns>null for a category without a text</returns>
    public static string? AboutFighting(CreatureFightCategory category) => Find($"gui.menu.upgrade.FightCategory.{category}.about");

    public static string AboutRarity(CreatureRarity rarity) => Find($"gui.menu.upgrade.Rarity.{rarity}.about")
        ?? Texts.Fill("gui.menu.upgrade.Rarity.about", Texts.Listed(ranks.Select(static it => Texts.Get("gui.menu.upgrade.Rarity." + it))));

    /// <summary>Describes the morale that the person gives to others nearby.</summary>
    public static string AboutCourage(CreatureTemplate person) =>
        string.Format(Texts.Get("gui.menu.upgrade.courage"), person.MoraleV2.BDMoral);

    static string? Find(string key) => Texts.Contains(key) ? Texts.Get(key) : null;
}
