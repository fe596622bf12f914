using static Skelmoor.CreatureTemplate;

namespace Skelmoor;

/// <summary>The game's descriptions of people, the same on all screens.</summary>
public static class PersonWords
{
    static readonly CreatureRarity[] ranks = [CreatureRarity.Common, CreatureRarity.Rare, CreatureRarity.Epic, CreatureRarity.Legendary];

    /// <summary>What the unit does in a fight, and then who it is.</summary>
    public static string About(CreatureType unit)
    {
        string who = Texts.Get("unit.description." + unit);
        return UnitsManager.IsAnyHumanPerson(unit) && UnitsManager.Instance.GetCreature(unit) is { } person
            && AboutFighting(person.FightCategory) is { } what ? $"{what}\n{who}" : who;
    }

    /// <summary>None for what isn't a way to fight.</summary>
    public static string? AboutFighting(CreatureFightCategory category) => Find($"gui.menu.upgrade.FightCategory.{category}.about");

    public static string AboutRarity(CreatureRarity rarity) => Find($"gui.menu.upgrade.Rarity.{rarity}.about")
        ?? Texts.Fill("gui.menu.upgrade.Rarity.about", Texts.Listed(ranks.Select(static it => Texts.Get("gui.menu.upgrade.Rarity." + it))));

    /// <summary>What the person's company is worth to others: nobody faces enemies alone without losing heart.</summary>
    public static string AboutCourage(CreatureTemplate person) =>
        string.Format(Texts.Get("gui.menu.upgrade.courage"), person.MoraleV2.BDMoral);

    static string? Find(string key) => Texts.Contains(key) ? Texts.Get(key) : null;
}
