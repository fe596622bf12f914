/*
 * Validates line-based data files and collects the problems in sources.Faults instead of stopping
 * at the first. Run takes the files in turn: CheckLines reads one, strips its comments and hands
 * each remaining line to a function that returns a fault or null. Some of these functions also
 * fill a set as they go, so the checks for missing entries must come after CheckLines. People,
 * missions and levels are looked up in the loaded game content.
 */
using Skelmoor.Bake;
using Skelmoor.Services;

namespace Skelmoor.Workbench;

/// <summary>Checks the files in which the local services find other players: their names, teams, decks and strength.</summary>
static class ServicesCheck
{
    const int MaxNameLength = 18, MinNames = 100;

    /// <summary>The upper limit for every value. No person is worth this many times his price.</summary>
    const int MaxStrength = 100;

    /// <summary>
    /// These may stand in the strength file in place of a person, and each of them must occur
    /// there.
    /// </summary>
    static readonly string[] strengthKeys = [Strength.PerPoint, Strength.ForPower, Strength.Steepness];

    /// <summary>Checks all these files. The configuration must be applied first.</summary>
    public static void Run(Sources sources)
    {
        var nicknames = new HashSet<string>();
        CheckLines(sources, Nicknames.File, FindFaultInNickname);

        // CheckLines has already reported a missing file, so its absent names aren't reported as
        // well. Names that are too long were never added and don't count.
        if (sources.Has(Nicknames.File) && nicknames.Count < MinNames)
            sources.Faults.Add(Nicknames.File, $"only {nicknames.Count} names instead of at least {MinNames}");
        if (!CheckLines(sources, ProvenDecks.File, line => FindFaultInTeam(line.Split(' '))))
            sources.Faults.Add(ProvenDecks.File, "this file is empty: \"./workbench arena find\" writes it");

        CheckTopDecks(sources);
        CheckStrength(sources);

        string? FindFaultInNickname(string name)
        {
            if (name.Length > MaxNameLength)
                return $"{name} has more than {MaxNameLength} characters";

            return nicknames.Add(name) ? null : "duplicate name " + name;
        }
    }

    /// <summary>Checks the winning decks that are shown to players, and that each mission has some.</summary>
    static void CheckTopDecks(Sources sources)
    {
        var missionsWithDecks = new HashSet<string>();
        CheckLines(sources, FoundDeck.File, line =>
        {
            string[] parts = line.Split(' ');
            // Noted before the line is checked, so that a mission whose only deck is faulty gets
            // the fault of that line but isn't also listed as having no decks.
            missionsWithDecks.Add(parts[0]);
            return FindFaultInDeck(parts);
        });

        var missions = Campaign.SortMissions(GameContent.Missions).Select(it => $"{it.Id}");
        string[] missingMissions = [.. missions.Where(it => !missionsWithDecks.Contains(it))];
        if (sources.Has(FoundDeck.File) && missingMissions.Length > 0)
            sources.Faults.Add(FoundDeck.File,
                $"no top decks for mission {string.Join(", ", missingMissions)}: \"./workbench decks find\" finds them");
    }

    static void CheckStrength(Sources sources)
    {
        var known = new HashSet<string>();
        // Empty entries are removed so that several tabs in a row, used to align the columns,
        // count as one.
        CheckLines(sources, Strength.File, line => FindFaultInStrength(line.Split('\t', StringSplitOptions.RemoveEmptyEntries), known));

        if (!sources.Has(Strength.File))
            return;

        // A key with a bad number is in the set too, and so is reported once, not also as missing.
        foreach (string missingKey in strengthKeys.Except(known))
            sources.Faults.Add(Strength.File, missingKey + " is missing");
    }

    /// <returns>false if the file exists but is empty</returns>
    static bool CheckLines(Sources sources, string file, Func<string, string?> findFault)
    {
        if (!sources.Has(file))
        {
            sources.Faults.Add(file, "this file is missing");
            return true;
        }

        bool isEmpty = true;
        foreach (var (index, text) in sources.ReadText(file).Split('\n').Index())
        {
            // "Ann # new" becomes "Ann", and a line with only a comment becomes empty and is
            // skipped. It still counts in the index, so reported line numbers match the file. Trim
            // also removes the \r of Windows line ends.
            string line = text.Split('#')[0].Trim();
            isEmpty &= line == "";
            if (line != "" && findFault(line) is { } fault)
                sources.Faults.Add(file, $"line {index + 1}: {fault}");
        }

        return !isEmpty;
    }

    static string? FindFaultInTeam(string[] names)
    {
        if (names.FirstOrDefault(name => !IsPerson(name)) is { } unknownName)
            return $"unknown person \"{unknownName}\"";

        return names.Distinct().Count() < names.Length ? "duplicate person" : null;
    }

    static string? FindFaultInDeck(string[] parts)
    {
        // Five numbers come before the cards, so six parts mean at least one card. This must pass
        // before the line is parsed.
        if (parts.Length < 6 || Array.Exists(parts, word => !ContentNumber.TryParseInt(word, out _)))
            return "expected whole numbers: mission, seed, stars, levels of bus and cards, then the cards";

        var deck = FoundDeck.Parse(string.Join(' ', parts));
        if (!MissionsStorage.Instance.Missions.ContainsKey(deck.Mission))
            return $"there is no mission {deck.Mission}";
        if (deck.Stars is < 1 or > MissionsStorage.MaxStars)
            return $"{deck.Stars} stars should be 1 to {MissionsStorage.MaxStars}";
        if (deck.BusLevel < BusManager.StartLevel || deck.BusLevel > WebConfigParams.Instance.MaxBusLevel)
            return $"the bus can't have level {deck.BusLevel}";
        // The level of the bus is already known to be valid here, so it can serve as the limit:
        // with a bus of level 5, cards may have 0 to 5.
        if (deck.Level < 0 || deck.Level > deck.BusLevel)
            return $"cards can't have level {deck.Level} with a bus of level {deck.BusLevel}";
        // The cast accepts any number, so only the lookup shows whether there is such a card.
        if (Array.Exists(deck.Cards, card => UnitsManager.Instance.GetCreature((CreatureType)card) == null))
            return "one of its cards doesn't exist";

        return deck.Cards.Distinct().Count() < deck.Cards.Length ? "duplicate card" : null;
    }

    static string? FindFaultInStrength(string[] cells, HashSet<string> known)
    {
        if (cells is not [var name, var text])
            return "expected a name, a tab and a number";
        // The suffix is removed only for this lookup. The set keeps the full name, so a person may
        // have one line with the suffix and one without.
        if (!strengthKeys.Contains(name) && !IsPerson(name.Replace(Strength.AgainstShootersSuffix, "")))
            return $"unknown person \"{name}\"";
        if (!known.Add(name))
            return "duplicate name " + name;

        // Both limits are excluded: 0 and 100 fail, 99.5 passes.
        bool isGood = ContentNumber.TryParseDouble(text, out double number) && number is > 0 and < MaxStrength;
        return isGood ? null : $"\"{text}\" isn't a number between 0 and {MaxStrength}";
    }

    static bool IsPerson(string name) => EnumUtils.TryParse(name, out CreatureType type) && UnitsManager.IsAnyHumanPerson(type)
        && UnitsManager.Instance.GetCreature(type) != null;
}
