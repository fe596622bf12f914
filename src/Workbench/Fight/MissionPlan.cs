using System.Text.Json.Serialization;
using Skelmoor.Debugging;

namespace Skelmoor.Workbench;

/// <summary>The deck, levels and boosts that a player brings to a battle.</summary>
/// <param name="Level">the level of all units that aren't in <see cref="Cards"/></param>
sealed record MissionPlan(int Level, int BusLevel, IReadOnlyList<CreatureType> Deck)
{
    /// <summary>The highest level of units, which is that of the bus.</summary>
    public static int MaxLevel => BusManager.MaxLevel;

    /// <summary>Cards with their own level. All others have <see cref="Level"/>.</summary>
    public IReadOnlyList<CampaignHistory.Card> Cards { get; init; } = [];

    /// <summary>Units that have learnt their special powers.</summary>
    public IReadOnlyList<CreatureType> Powers { get; init; } = [];

    /// <summary>The share of fights in which the player has a buff.</summary>
    public double BuffShare { get; init; }

    /// <summary>The buff for every fight; null for a random one.</summary>
    public BuffManager.Type? Buff { get; init; }

    /// <summary>Whether the buff is used in the first second, and not when the fight gets hard.</summary>
    public bool UsesBuffImmediately { get; init; }

    /// <summary>When the player buys full rage in each fight.</summary>
    public CardPlayer.Refill RageRefill { get; init; }

    /// <summary>The levels and bonuses of the player's units. Not sent to child processes, which derive them from the rest.</summary>
    [JsonIgnore]
    public CreatureUpgradesProvider Upgrades => new PlannedUpgrades(Level, Cards) { Powers = Powers };

    /// <summary>What the campaign's player brings on first arrival at this mission.</summary>
    public static MissionPlan ForMission(MissionInfo mission)
    {
        var arrival = CampaignHistory.Default.Arrivals[mission.Id];
        return Create(arrival, arrival.Deck);
    }

    /// <summary>What the campaign's player brings to this mission after seeing its enemies.</summary>
    public static MissionPlan ForKnownMission(MissionInfo mission)
    {
        var arrival = CampaignHistory.Default.Arrivals[mission.Id];
        return Create(arrival, arrival.MissionDeck) with { Deck = [.. arrival.MissionDeck.Select(it => it.Type)] };
    }

    /// <summary>
    /// What the campaign's player brings with this many stars, or at the last mission if he never gets them. Includes the levels of cards
    /// outside the deck.
    /// </summary>
    public static MissionPlan ForStars(int stars)
    {
        var arrivals = CampaignHistory.Default.Arrivals.Values.OrderBy(it => it.Stars).ToList();
        var arrival = arrivals.Find(it => it.Stars >= stars) ?? arrivals[^1];
        return Create(arrival, arrival.Owned);
    }

    static MissionPlan Create(CampaignHistory.Arrival arrival, IReadOnlyList<CampaignHistory.Card> cards)
    {
        int level = (int)Math.Round(arrival.Deck.Average(it => it.Level));
        return new MissionPlan(level, arrival.BusLevel, [.. arrival.Deck.Select(it => it.Type)])
        {
            Cards = cards,
            Powers = arrival.Powers,
            BuffShare = arrival.BuffShare,
        };
    }

    /// <summary>Throws if the level is higher than that of any unit.</summary>
    public static void CheckLevel(int level)
    {
        if (level > MaxLevel)
            throw new ToolException($"No unit has a higher level than {MaxLevel}.");
    }

    /// <summary>Returns a plan with only this deck, at this level. The bus is one level higher, since players upgrade it first.</summary>
    public MissionPlan WithLevel(int level) => new(level, Math.Clamp(level + 1, 1, BusManager.MaxLevel), Deck);

    /// <summary>Returns this plan with lower levels of the cards and the bus, and therefore without special powers.</summary>
    public MissionPlan Weaken(int levels) => this with
    {
        Level = Math.Max(0, Level - levels),
        BusLevel = Math.Max(1, BusLevel - levels),
        // only units at the highest level have special powers
        Powers = levels > 0 ? [] : Powers,
        Cards = [.. Cards.Select(it => it with { Level = Math.Max(0, it.Level - levels) })],
    };

    /// <summary>
    /// Returns a plan with only these cards, all at the <see cref="Level"/> of this plan. They have special powers if the player has bought
    /// any.
    /// </summary>
    public MissionPlan WithDeck(IReadOnlyList<CreatureType> deck) => new(Level, BusLevel, deck) { Powers = Powers.Count > 0 ? deck : [] };

    /// <summary>
    /// Returns <see cref="Buff"/>. Without one, returns a random kind in <see cref="BuffShare"/> of the fights, and otherwise None.
    /// </summary>
    public BuffManager.Type ChooseBuff(int seed)
    {
        if (Buff is { } buff)
            return buff;

        var random = new Random(seed);
        bool hasBuff = random.NextDouble() < BuffShare;
        // the kinds are numbered from 0, and None is -1
        return hasBuff ? (BuffManager.Type)random.Next((int)BuffManager.Type.Count) : BuffManager.Type.None;
    }

    /// <summary>Lists the levels of the bus and of each card, with a star after cards with special powers.</summary>
    public override string ToString()
    {
        return $"bus of level {BusLevel}, {string.Join(' ', Deck.Select(Describe))}";

        string Describe(CreatureType card)
        {
            string mark = Powers.Contains(card) ? "*" : "";
            return $"{card}^{Upgrades.GetLevel(card)}{mark}";
        }
    }
}
