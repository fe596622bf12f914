using Skelmoor.Debugging;
using static Skelmoor.CreatureType;

namespace Skelmoor.Workbench;

/// <summary>
/// How often a deck with a single idea wins a mission. All its cards are owned on first arrival and have the same level, so that only the
/// choice matters.
/// </summary>
sealed record DeckTrial(string Idea, CreatureType[] Cards, WinShare Won)
{
    /// <summary>A bit of everything, as the campaign's player has.</summary>
    public const string Mixed = "mixed";

    public const string Guns = "guns", Hands = "hands";

    const int Seeds = 20, Seats = 5, SlowSpeed = 6;

    /// <summary>The first mission where a player has enough cards to choose from.</summary>
    const int FirstMission = 103;

    static readonly CreatureType[] fire = [item_red_barrel, item_molotov];

    static readonly (string Idea, Func<Choice, IEnumerable<CreatureType>> Cards)[] ideas =
    [
        (Mixed, static it => it.Usual),
        // only melee fighters break a barricade, so one is included
        (Guns, static it =>
            [.. it.People.Where(IsFighter).Take(1), .. it.People.Where(UnitsManager.IsShooter).TakeLast(Seats - 1), item_barrel]),
        (Hands, static it => [.. it.People.Where(IsFighter).TakeLast(Seats), item_barrel]),
        ("slow people", static it => [.. it.People.Where(IsSlow).TakeLast(Seats), item_barrel]),
        ("no items", static it => it.Usual.Intersect(it.People)),
        ("fire in rain", static it =>
            it.IsRaining && !fire.Except(it.Owned).Any() ? it.Usual.Intersect(it.People).Take(Seats - 1).Concat(fire) : []),
    ];

    /// <param name="Usual">the deck that the campaign's player brings</param>
    sealed record Choice(CreatureType[] Owned, IReadOnlyList<CreatureType> Usual, bool IsRaining)
    {
        public IEnumerable<CreatureType> People => Owned.Where(UnitsManager.IsCollectableHumanPerson);
    }

    public static async Task<DeckTrial[]> Measure(FightCrew crew, MissionInfo mission, int firstSeed, int times)
    {
        if (mission.Id < FirstMission)
            return [];
        CreatureType[] owned = [.. Career.Usual.Arrivals[mission.Id].Owned.Select(static it => it.Type)];
        bool isRaining = mission.WeatherType == MissionInfo.WeatherTypes.Rain;
        var choice = new Choice(owned, MissionPlan.Of(mission).Deck, isRaining);
        var decks = ideas.Select(it => (it.Idea, Cards: it.Cards(choice).ToArray())).Where(static it => it.Cards.Length > 0);
        return await Task.WhenAll(decks.Select(it => Try(it.Idea, it.Cards)));

        async Task<DeckTrial> Try(string idea, CreatureType[] cards)
        {
            var score = await Score.Measure(crew, mission, PlanFor(mission, cards), CardPlayer.Policy.Plain, firstSeed, Seeds * times);
            return new DeckTrial(idea, cards, WinShare.Of([score]));
        }
    }

    public static MissionPlan PlanFor(MissionInfo mission, CreatureType[] cards)
    {
        var usual = MissionPlan.Of(mission);
        return new MissionPlan(usual.Level, usual.BusLevel, cards);
    }

    static bool IsFighter(CreatureType person)
    {
        var card = UnitsManager.Instance.GetCreature(person);
        return card is { IsMeleeUnit: true, FightCategory: not CreatureTemplate.CreatureFightCategory.Support };
    }

    static bool IsSlow(CreatureType person) => UnitsManager.TemplateOf(person).MoveSpeedVisual <= SlowSpeed;
}
