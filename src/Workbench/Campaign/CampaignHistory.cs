namespace Skelmoor.Workbench;

/// <summary>What the campaign's player owned on first arrival at each mission. Battles are balanced against this.</summary>
sealed class CampaignHistory
{
    public sealed record Card(CreatureType Type, int Level);

    /// <param name="MissionDeck">the deck that suits this mission; in most cases the same as <c>Deck</c></param>
    /// <param name="Unlocked">all cards that the player's rank and stars allowed, bought or not</param>
    /// <param name="Owned">all cards that the player had, in the deck or not</param>
    /// <param name="Powers">people who have learnt their special power</param>
    /// <param name="BuffShare">the share of fights for which the player had enough buffs, 0 to 1</param>
    public sealed record Arrival(
        int Stars, int BusLevel, Card[] Deck, Card[] MissionDeck, CreatureType[] Unlocked, Card[] Owned, CreatureType[] Powers,
        double BuffShare);

    static CampaignHistory? cached;

    /// <summary>
    /// The history of <c>./workbench campaign</c>, which runs on first use. The child processes of a <see cref="FightPool"/> receive it
    /// from their parent.
    /// </summary>
    public static CampaignHistory Default
    {
        get => cached ??= ChildProcess.GetResult<CampaignHistory>("campaign", Campaign.HistoryOption);
        set => cached = value;
    }

    public Dictionary<int, Arrival> Arrivals { get; init; } = [];

    /// <summary>The total bonus of each person's items at every level reached, starting from 0.</summary>
    public Dictionary<CreatureType, List<UnitUpgradeManager.BonusBattle>> Bonuses { get; init; } = [];

    /// <summary>The first mission at which the player's rank and stars allowed each person.</summary>
    public Dictionary<CreatureType, int> UnlockMissions { get; init; } = [];

    /// <summary>
    /// Returns all cards available at this mission: the unlocked ones, and from the third set on those from bundles and events.
    /// </summary>
    public CreatureType[] GetObtainableCards(MissionInfo mission)
    {
        const int firstSetWithExtras = 3;
        CreatureType[] unlocked = [.. Arrivals[mission.Id].Unlocked];
        if (mission.SetId < firstSetWithExtras)
            return unlocked;

        var extras = Weigh.AvailablePeople.Select(it => it.UnitId).Where(it => !UnlockMissions.ContainsKey(it));
        return [.. unlocked.Union(extras)];
    }

    /// <summary>Returns the cards that the player owns at this mission, except those whose level is too low to help.</summary>
    public CreatureType[] GetUsableOwnedCards(MissionInfo mission)
    {
        var arrival = Arrivals[mission.Id];
        double level = arrival.Deck.Average(it => it.Level);
        return [.. arrival.Owned.Where(it => it.Level >= level - DefeatAdvice.MaxLevelsBehind).Select(it => it.Type)];
    }

    /// <param name="battles">battles fought so far</param>
    public void RecordArrival(MissionInfo mission, IReadOnlyList<CreatureType> deck, int battles)
    {
        CreatureType[] unlocked = [.. UnitsManager.Instance.HumanUnits.Where(IsUnlocked).Select(it => it.UnitId)];
        CreatureType[] owned = [.. unlocked.Where(UnitsManager.Instance.IsUnitOwned)];
        Arrivals[mission.Id] = new Arrival(
            Stars: StarsManager.Instance.Stars ?? 0,
            BusLevel: BusManager.Instance.Level,
            Deck: GetCards(deck),
            MissionDeck: GetCards(MissionDeck.Choose(mission, deck, owned, UnitsManager.GetPersonOrItemLevel)),
            Unlocked: unlocked,
            Owned: GetCards(owned),
            Powers: [.. owned.Where(SpecialPowerManager.Instance.IsSpecialPowerAvailableAndBought)],
            BuffShare: Math.Min(1, (double)BuffManager.Instance.TotalBuffCount / Math.Max(1, battles)));

        foreach (var person in unlocked.Where(UnitsManager.IsCollectableHumanPerson))
            UnlockMissions.TryAdd(person, mission.Id);
    }

    static Card[] GetCards(IEnumerable<CreatureType> cards) =>
        [.. cards.Select(it => new Card(it, UnitsManager.GetPersonOrItemLevel(it)))];

    /// <summary>Whether nothing is missing to own this card, or only its price.</summary>
    static bool IsUnlocked(CreatureTemplate card) =>
        UnitsManager.Instance.GetUnitLockedFlags(card) is UnitsManager.UnitLockedFlags.Zero
            or UnitsManager.UnitLockedFlags.NeedSpendInGameCurrency;

    public void RecordLevel(CreatureType person)
    {
        Bonuses.TryAdd(person, [UnitUpgradeManager.BonusBattle.EmptyBonusBattle]);
        Bonuses[person].Add(UnitUpgradeManager.Instance.GetBonusBattle(person));
    }
}
