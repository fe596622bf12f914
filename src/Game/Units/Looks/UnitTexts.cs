using static Skelmoor.CreatureTemplate;

namespace Skelmoor;

/// <summary>Provides the texts that all screens show about units.</summary>
public static class UnitTexts
{
    /// <summary>The ranks of people, from the most common to the rarest. No unit is legendary.</summary>
    static readonly CreatureRarity[] ranks = [CreatureRarity.Common, CreatureRarity.Rare, CreatureRarity.Epic];

    /// <summary>Returns what the unit does in a fight, and then who it is.</summary>
    public static string Describe(CreatureType unit)
    {
        string description = Texts.Get("unit.description." + unit);
        if (!UnitsManager.IsAnyHumanPerson(unit) || UnitsManager.Instance.GetCreature(unit) is not { } person)
            return description;

        string? fightingText = DescribeFighting(person.FightCategory);
        if (fightingText == null)
            return description;

        // Bullets pass through a barricade, and nobody with a gun strikes it before the last wave.
        if (person.IsRanged)
            fightingText = Texts.JoinSentences(fightingText, Texts.Get("gui.menu.upgrade.gun.about"));

        return $"{fightingText}\n{description}";
    }

    /// <returns>null for a category without a text</returns>
    public static string? DescribeFighting(CreatureFightCategory category) =>
        Texts.GetLocalizationOrNull($"gui.menu.upgrade.FightCategory.{category}.about");

    /// <summary>Returns the text about this rarity, or the one about all ranks if it has none of its own.</summary>
    public static string DescribeRarity(CreatureRarity rarity)
    {
        if (Texts.GetLocalizationOrNull($"gui.menu.upgrade.Rarity.{rarity}.about") is { } description)
            return description;

        var names = ranks.Select(it => Texts.Get("gui.menu.upgrade.Rarity." + it));
        return Texts.Format("gui.menu.upgrade.Rarity.about", Texts.JoinList(names));
    }

    /// <summary>Describes the morale that the person gives to others nearby.</summary>
    public static string DescribeMorale(CreatureTemplate person)
    {
        int moraleForOthers = person.MoraleV2.BDMoral;
        return string.Format(Texts.Get("gui.menu.upgrade.courage"), moraleForOthers);
    }
}
