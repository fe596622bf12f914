namespace Skelmoor.Debugging;

/// <summary>Plays the cards of a battle as some kinds of players do. This part hires units; the others use all else.</summary>
sealed partial class CardPlayer
{
    public enum Policy
    {
        /// <summary>Does nothing.</summary>
        Idle,

        /// <summary>Hires only the cheapest person, and drops barrels.</summary>
        Cheap,

        /// <summary>Hires any unit that it can pay, every few seconds, and drops barrels.</summary>
        Slow,

        /// <summary>Saves for the card it wants, keeps melee fighters in front of shooters, uses items and the roof gun.</summary>
        Plain,
    }

    /// <summary>No player looks at the road more than four times a second.</summary>
    const int StepsBetweenLooks = 15;
    const float ShortestPause = 4, LongestPause = 9;

    /// <summary>Shooters don't break a barricade, so more of them would only stand about.</summary>
    const int MostShooters = 3;
    const int PeopleForVan = 3;

    /// <summary>An enemy left of it is about to reach the bus.</summary>
    const float DangerX = -100;

    readonly GameController battle;
    readonly Policy policy;
    readonly HireDesk desk;
    readonly CardHand hand;
    readonly Dice dice;
    readonly CreatureType[] people, items;
    readonly Dictionary<CreatureType, int> hires = [];
    readonly Dictionary<CreatureType, int> lastHireTicks = [];
    readonly List<ICommonBehaviour> friends = [], enemies = [];
    double pauseEnd = ShortestPause;

    /// <summary>How often each person was hired.</summary>
    public IReadOnlyDictionary<CreatureType, int> Hires => hires;
    public int Hired => hires.Values.Sum();

    /// <summary>Items, and bursts of the roof gun.</summary>
    public int Dropped { get; private set; }

    WaterManager Resources => battle.LeftTeam.WaterManager!;

    /// <param name="hand">none acts at once</param>
    public CardPlayer(GameController battle, Policy policy, IReadOnlyList<CreatureType> deck, int seed, CardHand? hand = null)
    {
        this.battle = battle;
        this.policy = policy;
        // separate dice, so that the player's choices don't change the fight's
        dice = new Dice(seed);
        desk = battle.HireDesk!;
        this.hand = hand ?? new CardHand(battle);
        items = [.. deck.Where(UnitsManager.IsSpawnedByDropArea)];
        people = [.. deck.Except(items)];
        if (policy != Policy.Idle)
            battle.FixedStepEvent += Play;
    }

    void Play()
    {
        if (battle.Tick % StepsBetweenLooks != 0 || battle.BattleState != GameController.BattleStateEnum.InProgress)
            return;
        hand.PickUp();
        LookAtRoad();
        if (people.Length > 0 && Choose() is { } unit && hand.Hire(unit))
            CountHire(unit);
        UseItems();
        if (policy != Policy.Plain)
            return;
        UseSpecials();
        // the van is opened when enough people are out to meet the zombies in it
        if (friends.Count >= PeopleForVan && battle.ExtraCarsManager?.Van is { IsClosed: true } van)
            hand.KnockAt(van);
    }

    void CountHire(CreatureType unit)
    {
        hires[unit] = hires.GetValueOrDefault(unit) + 1;
        lastHireTicks[unit] = battle.Tick;
        pauseEnd = battle.BattleDuration + dice.Range(ShortestPause, LongestPause);
    }

    void LookAtRoad()
    {
        friends.Clear();
        friends.AddRange(battle.LeftTeam.TeamUnits.Where(static it => it.Type == UnitType.Human));
        enemies.Clear();
        enemies.AddRange(battle.UnitRegister.RightUnits.Concat(battle.UnitRegister.NeutralUnits).Where(IsEnemyInSight));
    }

    static bool IsEnemyInSight(ICommonBehaviour unit) =>
        unit.Type is UnitType.Zombie or UnitType.Human && unit.XZ.X < GameController.DefaultBarricadeBorderX;

    bool IsBusInDanger => enemies.Exists(static it => it.XZ.X < DangerX);

    CreatureType? Choose() => policy switch
    {
        Policy.Cheap => people.MinBy(it => desk.GetCost(it).Amount),
        Policy.Slow => ChooseAnybody(),
        _ => ChooseForLine(),
    };

    CreatureType? ChooseAnybody()
    {
        CreatureType[] affordable = [.. people.Where(desk.CanBuy)];
        return battle.BattleDuration >= pauseEnd && affordable.Length > 0 ? dice.Any(affordable) : null;
    }

    /// <summary>Of the kind that the line lacks, the unit that has waited longest. The player saves for it, if the bus can wait.</summary>
    CreatureType? ChooseForLine()
    {
        int shooters = friends.Count(static it => it is HumanRangeBehaviour);
        int fighters = friends.Count - shooters;
        bool wantsShooter = shooters < Math.Min(fighters, MostShooters);
        var inTurn = people.Where(battle.CooldownManager!.IsCooldownOver)
            .OrderBy(it => IsShooter(it) != wantsShooter)
            .ThenBy(lastHireTicks.GetValueOrDefault)
            .ToList();
        if (fighters == 0 && IsBusInDanger)
            inTurn.RemoveAll(it => !desk.CanBuy(it));
        if (inTurn.Count == 0)
            return null;
        // while those of the right kind rest, another is hired only with water to spare
        bool isRightKind = IsShooter(inTurn[0]) == wantsShooter;
        bool hasWaterToSpare = Resources.Water.Resource >= 2 * desk.GetCost(inTurn[0]).Amount;
        return isRightKind || wantsShooter || hasWaterToSpare || IsBusInDanger ? inTurn[0] : null;
    }

    static bool IsShooter(CreatureType person) => UnitsManager.Instance.GetCreature(person)!.IsRanged;
}
