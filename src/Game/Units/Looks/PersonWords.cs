using static Skelmoor.CreatureTemplate;

namespace Skelmoor;

/// <summary>What the game says about a person, wherever somebody asks.</summary>
public static class PersonWords
{
    static readonly CreatureRarity[] ranks = [CreatureRarity.Common, CreatureRarity.Rare, CreatureRarity.Epic, CreatureRarity.Legendary];

    static LocalizationManager Texts => LocalizationManager.Instance;

    /// <summary>What he does in a fight, and then who he is.</summary>
    public static string About(CreatureType unit)
    {
        string who = Texts.Get("unit.description." + unit);
        return UnitsManager.IsAnyHumanPerson(unit) && UnitsManager.Instance.GetCreature(unit) is { } person
            && AboutFighting(person.FightCategory) is { } what ? $"{what}\n{who}" : who;
    }

    /// <summary>None for what isn't a way to fight.</summary>
    public static string? AboutFighting(CreatureFightCategory category) => Find($"gui.menu.upgrade.FightCategory.{category}.about");

    public static string AboutRarity(CreatureRarity rarity) => Find($"gui.menu.upgrade.Rarity.{rarity}.about")
        ?? string.Format(Texts.Get("gui.menu.upgrade.Rarity.about"), string.Join(", ", ranks.Select(static it => Texts.Get("gui.menu.upgrade.Rarity." + it))));

    static string? Find(string key) => Texts.Contains(key) ? Texts.Get(key) : null;
}
