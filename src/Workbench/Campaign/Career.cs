namespace Skelmoor.Workbench;

/// <summary>What the campaign's player owned at the first arrival at each mission. Battles are balanced against this.</summary>
sealed class Career
{
    public sealed record Card(CreatureType Type, int Level);

    /// <param name="RoadDeck">the deck that suits this mission: mostly the usual one</param>
    /// <param name="Open">all cards for which the player had the rank or the stars, bought or not</param>
    /// <param name="Owned">all cards that the player had, in the deck or not</param>
    /// <param name="Powers">people who have learnt their special power</param>
    /// <param name="FlaskShare">the share of all fights for which the player's flasks suffice, 0 to 1</param>
    public sealed record Arrival(
        int Stars, int BusLevel, Card[] Deck, Card[] RoadDeck, CreatureType[] Open, Card[] Owned, CreatureType[] Powers, double FlaskShare);

    static Career? usual;

    /// <summary>The career that <c>./workbench campaign</c> plays, played when it is first asked for.</summary>
    public static Career Usual
    {
        get => usual ??= ChildProcess.Ask<Career>("campaign", Campaign.CareerOption);
        set => usual = value;
    }

    public Dictionary<int, Arrival> Arrivals { get; init; } = [];

    /// <summary>What each person's items added up to, at each level from 0 that the person reached.</summary>
    public Dictionary<CreatureType, List<UnitUpgradeManager.BonusBattle>> Bonuses { get; init; } = [];

    /// <summary>The mission before which the player first had the rank or the stars for each person.</summary>
    public Dictionary<CreatureType, int> Openings { get; init; } = [];

    /// <summary>
    /// Returns all cards that a player can have at this mission: those that are open, and from the third set on also those that only
    /// bundles and events bring.
    /// </summary>
    public CreatureType[] GetChoice(MissionInfo mission)
    {
        const int firstSetWithGuests = 3;
        CreatureType[] open = [.. Arrivals[mission.Id].Open];
        if (mission.SetId < firstSetWithGuests)
            return open;
        var guests = Weigh.Passengers.Select(static it => it.UnitId).Where(it => !Openings.ContainsKey(it));
        return [.. open.Union(guests)];
    }

    /// <summary>Returns the cards that the player owns at this mission, without those whose level is too low to help.</summary>
    public CreatureType[] GetUsable(MissionInfo mission)
    {
        var arrival = Arrivals[mission.Id];
        double level = arrival.Deck.Average(static it => it.Level);
        return [.. arrival.Owned.Where(it => it.Level >= level - RoadWish.MostLevelsBehind).Select(static it => it.Type)];
    }

    /// <param name="battles">battles that the player has fought so far</param>
    public void NoteArrival(MissionInfo mission, IReadOnlyList<CreatureType> deck, int battles)
    {
        CreatureType[] open = [.. UnitsManager.Instance.HumanUnits.Where(IsOpen).Select(static it => it.UnitId)];
        CreatureType[] owned = [.. open.Where(UnitsManager.Instance.IsUnitOwned)];
        Arrivals[mission.Id] = new Arrival(
            Stars: StarsManager.Instance.Stars ?? 0,
            BusLevel: BusManager.Instance.Level,
            Deck: LevelsOf(deck),
            RoadDeck: LevelsOf(RoadDeck.Choose(mission, deck, owned, UnitsManager.GetPersonOrItemLevel)),
            Open: open,
            Owned: LevelsOf(owned),
            Powers: [.. owned.Where(SpecialPowerManager.Instance.IsSpecialPowerAvailableAndBought)],
            FlaskShare: Math.Min(1, (double)BuffManager.Instance.TotalBuffCount / Math.Max(1, battles)));
        foreach (var person in open.Where(UnitsManager.IsCollectableHumanPerson))
            Openings.TryAdd(person, mission.Id);
    }

    static Card[] LevelsOf(IEnumerable<CreatureType> cards) =>
        [.. cards.Select(static it => new Card(it, UnitsManager.GetPersonOrItemLevel(it)))];

    static bool IsOpen(CreatureTemplate card) =>
        UnitsManager.Instance.GetUnitLockedFlags(card) is UnitsManager.UnitLockedFlags.Zero
            or UnitsManager.UnitLockedFlags.NeedSpendInGameCurrency;

    public void NoteLevel(CreatureType person)
    {
        Bonuses.TryAdd(person, [UnitUpgradeManager.BonusBattle.None]);
        Bonuses[person].Add(UnitUpgradeManager.Instance.GetBonusBattle(person));
    }
}
