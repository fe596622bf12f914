using System.Globalization;

namespace Skelmoor.Workbench;

/// <summary>How far a player has usually come when he first meets a mission. Battles are balanced against this.</summary>
/// <param name="Level">of everybody on his bus</param>
sealed record MissionPlan(int Level, int BusLevel, IReadOnlyList<CreatureType> Deck)
{
    public const int LastLevel = 13;

    const int Missions = 80;

    /// <summary>In the first county each mission brings something new: level of the people, level of the bus, deck.</summary>
    static readonly Dictionary<int, string> first = new()
    {
        [1] = "0 1 h_naked",
        [102] = "0 1 h_naked item_barrel",
        [103] = "0 1 h_naked h_farmer item_barrel",
        [104] = "1 2 h_naked h_farmer h_cop item_barrel",
        [105] = "1 2 h_naked h_farmer h_cop item_barrel",
        [106] = "1 3 h_naked h_farmer h_cop h_builder item_barrel",
        [107] = "2 3 h_naked h_farmer h_cop h_builder item_barrel",
        [108] = "2 3 h_naked h_farmer h_cop h_builder item_barrel",
        [109] = "2 4 h_naked h_farmer h_cop h_builder item_barrel",
        [110] = "3 4 h_naked h_farmer h_cop h_builder item_barrel",
        [111] = "2 3 h_naked h_farmer h_cop h_builder item_barrel",
        [112] = "3 4 h_naked h_farmer h_cop h_builder item_barrel",
    };

    /// <summary>Whom he takes along in each of the later ones.</summary>
    static readonly string[] decks =
    [
        "h_naked h_farmer h_cop h_builder h_judi item_barrel",
        "h_naked h_jailer h_cop h_builder h_judi item_barrel",
        "h_naked h_jailer h_cop h_chopper h_judi item_barrel",
        "h_naked h_jailer h_charlotte h_chopper h_judi item_barrel",
        "h_naked h_welder h_charlotte h_chopper h_judi item_barrel",
        "h_naked h_welder h_charlotte h_berserker h_judi item_barrel",
        "h_naked h_welder h_sniper h_berserker h_charlotte item_barrel",
    ];

    public static MissionPlan Of(MissionInfo mission)
    {
        if (first.TryGetValue(mission.Id, out string? plan))
        {
            string[] words = plan.Split(' ');
            return new MissionPlan(Number(words[0]), Number(words[1]), ParseDeck(words[2..]));
        }
        int level = (int)Math.Round(UsualLevel(mission));
        return new MissionPlan(level, Math.Min(LastLevel, level + 1), ParseDeck(decks[mission.SetId - 2].Split(' ')));
    }

    /// <summary>Where the people of a usual player stand there, mostly between two levels. It rises faster at first.</summary>
    public static double UsualLevel(MissionInfo mission)
    {
        // the side missions lie beside the fifth and the ninth
        int place = (mission.Id % 100) switch { 11 => 5, 12 => 9, var main => main };
        int number = (mission.SetId - 1) * 10 + place;
        return LastLevel * Math.Pow(number / (double)Missions, 0.72);
    }

    /// <summary>The same deck, on another level. The bus keeps its lead of one.</summary>
    public MissionPlan At(int level) => this with { Level = level, BusLevel = Math.Clamp(level + 1, 1, LastLevel) };

    static CreatureType[] ParseDeck(IEnumerable<string> names) => [.. names.Select(Enum.Parse<CreatureType>)];

    static int Number(string word) => int.Parse(word, CultureInfo.InvariantCulture);
}
