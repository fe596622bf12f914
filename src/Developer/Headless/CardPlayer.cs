namespace Skelmoor.Debugging;

/// <summary>Plays a battle automatically, like one of several kinds of players. This part hires people.</summary>
sealed partial class CardPlayer
{
    public enum Policy
    {
        Idle,

        /// <summary>Hires and drops anything affordable at random, anywhere.</summary>
        Random,

        /// <summary>Hires affordable people in turn, as slowly and inattentively as most players (<see cref="OrdinaryHand"/>).</summary>
        Ordinary,

        /// <summary>Hires groups and people who suit the fight, just as slowly and inattentively.</summary>
        Thinking,

        /// <summary>
        /// Hires in turn, as soon as possible, and spends rage on items. If there is full rage and a crowd, fires the roof gun.
        /// </summary>
        Quick,

        /// <summary>Like <see cref="Quick"/>, but never fires the roof gun.</summary>
        Gunless,

        /// <summary>Like <see cref="Quick"/>, but drops no items and saves all rage for the roof gun.</summary>
        Gunner,

        /// <summary>Like <see cref="Quick"/>, but never spends rage.</summary>
        Rageless,
    }

    /// <summary>The policies used in simulations. The others are only for comparison.</summary>
    public static IReadOnlyList<Policy> DefaultPolicies { get; } = [Policy.Idle, Policy.Ordinary, Policy.Thinking, Policy.Quick];

    /// <summary>Players look at the road four times a second at most.</summary>
    const int CheckIntervalSteps = 15;

    const int MinPeopleForVan = 3;

    /// <summary>Enemies left of this are about to reach the bus.</summary>
    const float DangerX = -100;

    readonly GameController battle;
    readonly Policy policy;
    readonly HireDesk desk;
    readonly CardHand hand;
    readonly Random random;
    readonly CreatureType[] people, items;
    readonly Dictionary<CreatureType, int> hires = [];
    readonly Dictionary<CreatureType, int> lastHireTicks = [];
    readonly List<ICommonBehaviour> friends = [], enemies = [];

    /// <summary>How often each person was hired.</summary>
    public IReadOnlyDictionary<CreatureType, int> Hires => hires;
    public int HiredCount => hires.Values.Sum();

    /// <summary>The number of items dropped, plus bursts of the roof gun.</summary>
    public int DroppedCount { get; private set; }

    /// <summary>The buff that the player has brought, if any.</summary>
    public BuffManager.Type Buff { get; init; } = BuffManager.Type.None;

    /// <summary>Whether the player uses the buff at the start, not when the battle gets hard.</summary>
    public bool UsesBuffImmediately { get; init; }

    /// <summary>When the player pays for full rage.</summary>
    public enum Refill
    {
        Never,

        /// <summary>As soon as it is available and there is a crowd to shoot at.</summary>
        AtOnce,

        /// <summary>During the last wave, or earlier if the bus is in danger.</summary>
        WhenHard,
    }

    public Refill RageRefill { get; init; }

    WaterManager Resources => battle.LeftTeam.WaterManager;

    /// <param name="hand">null uses the policy's default</param>
    public CardPlayer(GameController battle, Policy policy, IReadOnlyList<CreatureType> deck, int seed, CardHand? hand = null)
    {
        this.battle = battle;
        this.policy = policy;
        random = new Random(seed);
        desk = battle.HireDesk;
        this.hand = hand ?? CreateDefaultHand(seed);
        items = [.. deck.Where(UnitsManager.IsSpawnedByDropArea)];
        people = [.. deck.Except(items)];
    }

    /// <summary>Plays from now on until the battle ends.</summary>
    public void Start()
    {
        if (policy != Policy.Idle)
            battle.FixedStepEvent += Play;
    }

    CardHand CreateDefaultHand(int seed) =>
        policy is Policy.Ordinary or Policy.Thinking ? new OrdinaryHand(battle, seed) : new CardHand(battle);

    void Play()
    {
        if (battle.Tick % CheckIntervalSteps != 0 || !battle.IsInProgress)
            return;

        // first, because an OrdinaryHand also carries out its last action here, such as hiring somebody
        hand.CollectLoot();
        UpdateUnits();
        UseBuff();
        BuyRage();

        if (people.Length > 0 && ChooseCard() is { } unit && hand.Hire(unit))
            CountHire(unit);

        UseItems();
        UseSpecials();

        // open the van only when there are enough people to fight the zombies inside
        if (friends.Count >= MinPeopleForVan && battle.ExtraCarsManager?.Van is { IsClosed: true } van)
            hand.ClickVan(van);
    }

    void CountHire(CreatureType unit)
    {
        hires[unit] = hires.GetValueOrDefault(unit) + 1;
        lastHireTicks[unit] = battle.Tick;
    }

    void UpdateUnits()
    {
        friends.Clear();
        friends.AddRange(battle.LeftTeam.TeamUnits.Where(it => it.Type == UnitType.Human));
        enemies.Clear();
        enemies.AddRange(battle.UnitRegister.RightUnits.Concat(battle.UnitRegister.NeutralUnits).Where(IsEnemyInSight));
    }

    static bool IsEnemyInSight(ICommonBehaviour unit)
    {
        bool isCreature = unit.Type is UnitType.Zombie or UnitType.Human;
        return isCreature && unit.XZ.X < GameController.DefaultBarricadeBorderX;
    }

    bool IsBusInDanger => enemies.Exists(it => it.XZ.X < DangerX);

    CreatureType? ChooseCard() => policy switch
    {
        Policy.Thinking => ChooseForGroup(),
        Policy.Random => GetFirst(people.Where(desk.CanBuy).OrderBy(_ => random.Next())),
        Policy.Ordinary => ChooseInTurn(people.Where(desk.CanBuy)),
        _ when IsBusInDanger => ChooseInTurn(people.Where(desk.CanBuy)),
        // the next card may be too expensive yet, so the player saves up for it
        _ => ChooseInTurn(people.Where(battle.CooldownManager.IsCooldownOver)),
    };

    /// <summary>Chooses the card that has waited longest.</summary>
    CreatureType? ChooseInTurn(IEnumerable<CreatureType> readyCards) => GetFirst(readyCards.OrderBy(lastHireTicks.GetValueOrDefault));

    /// <summary>Returns the first of these cards; null if there is none.</summary>
    static CreatureType? GetFirst(IEnumerable<CreatureType> cards) => cards.Cast<CreatureType?>().FirstOrDefault();
}
