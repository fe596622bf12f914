using Skelmoor.Debugging;
using static Skelmoor.CreatureType;

namespace Skelmoor.Workbench;

/// <summary>
/// How often a deck with a single idea wins a mission. The player owns all its cards on first arrival, and they have the same level, so
/// that only the choice matters.
/// </summary>
sealed record DeckTrial(string Idea, CreatureType[] Cards, WinShare Wins)
{
    /// <summary>A bit of everything, as the campaign's player has.</summary>
    public const string Mixed = "mixed";

    public const string Guns = "guns", Melee = "melee";

    const int Seeds = 20, MaxPeople = 5;

    /// <summary>The highest speed, as shown to players, that counts as slow.</summary>
    const int SlowSpeed = 6;

    /// <summary>The first mission where a player has enough cards to choose from.</summary>
    const int FirstMission = 103;

    static readonly CreatureType[] fireItems = [item_red_barrel, item_molotov];

    static readonly (string Idea, Func<Choice, IEnumerable<CreatureType>> Cards)[] ideas =
    [
        (Mixed, it => it.DefaultDeck),
        // before the last wave, only melee fighters break a barricade, so one is included
        (Guns, it =>
            [.. it.People.Where(IsMeleeFighter).Take(1), .. it.People.Where(UnitsManager.IsShooter).TakeLast(MaxPeople - 1), item_barrel]),
        (Melee, it => [.. it.People.Where(IsMeleeFighter).TakeLast(MaxPeople), item_barrel]),
        ("slow people", it => [.. it.People.Where(IsSlow).TakeLast(MaxPeople), item_barrel]),
        ("no items", it => it.DefaultPeople),
        ("fire in rain", it => it.IsRaining && it.OwnsFire ? [.. it.DefaultPeople.Take(MaxPeople - 1), .. fireItems] : []),
    ];

    /// <param name="DefaultDeck">the deck that the campaign's player brings</param>
    sealed record Choice(CreatureType[] Owned, IReadOnlyList<CreatureType> DefaultDeck, bool IsRaining)
    {
        public IEnumerable<CreatureType> People => Owned.Where(UnitsManager.IsCollectableHumanPerson);
        public IEnumerable<CreatureType> DefaultPeople => DefaultDeck.Intersect(People);
        public bool OwnsFire => Array.TrueForAll(fireItems, Owned.Contains);
    }

    /// <param name="factor">multiplies the number of battles</param>
    public static async Task<DeckTrial[]> Measure(FightPool pool, MissionInfo mission, int firstSeed, int factor)
    {
        if (mission.Id < FirstMission)
            return [];

        CreatureType[] owned = [.. CampaignHistory.Default.Arrivals[mission.Id].Owned.Select(it => it.Type)];
        bool isRaining = mission.WeatherType == MissionInfo.WeatherTypes.Rain;
        var choice = new Choice(owned, MissionPlan.ForMission(mission).Deck, isRaining);
        var decks = ideas.Select(it => (it.Idea, Cards: it.Cards(choice).ToArray())).Where(it => it.Cards.Length > 0);
        return await Task.WhenAll(decks.Select(it => Evaluate(it.Idea, it.Cards)));

        async Task<DeckTrial> Evaluate(string idea, CreatureType[] cards)
        {
            var score = await Score.Measure(pool, mission, CreatePlan(mission, cards), CardPlayer.Policy.Quick, firstSeed, Seeds * factor);
            return new DeckTrial(idea, cards, WinShare.From([score]));
        }
    }

    public static MissionPlan CreatePlan(MissionInfo mission, CreatureType[] cards)
    {
        var defaultPlan = MissionPlan.ForMission(mission);
        return new MissionPlan(defaultPlan.Level, defaultPlan.BusLevel, cards);
    }

    static bool IsMeleeFighter(CreatureType person)
    {
        var card = UnitsManager.GetTemplate(person);
        return card.IsMeleeUnit && card.FightCategory != CreatureTemplate.CreatureFightCategory.Support;
    }

    static bool IsSlow(CreatureType person) => UnitsManager.GetTemplate(person).MoveSpeedVisual <= SlowSpeed;
}
