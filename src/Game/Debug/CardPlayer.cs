namespace Skelmoor.Debugging;

/// <summary>Plays the cards of a battle as some kinds of players do.</summary>
sealed class CardPlayer
{
    /// <summary>The ways to play: not at all, now and then whoever comes to hand, or always the dearest as soon as he can be had.</summary>
    public enum Policy { Idle, Slow, Plain }

    const double FirstThought = 6;
    const float ShortestThought = 4, LongestThought = 9;

    /// <summary>A slow player saves his rage first.</summary>
    const int RageOfTheSlow = 60;

    const CreatureType Barrel = CreatureType.item_barrel;
    static readonly Vector2 blast = new(35, 25);

    readonly GameController battle;
    readonly Policy policy;
    readonly HireDesk desk;
    readonly Dice dice;
    readonly CreatureType[] people;
    readonly bool hasBarrel;
    double thinksAgain;

    public int Hired { get; private set; }

    public CardPlayer(GameController battle, Policy policy, IReadOnlyList<CreatureType> deck, int seed)
    {
        this.battle = battle;
        this.policy = policy;
        // his own, so that his mood changes nothing else
        dice = new Dice(seed);
        desk = battle.HireDesk!;
        people = [.. deck.Where(it => desk.GetCost(it).Resource == WaterManager.Resource.Water)];
        hasBarrel = deck.Contains(Barrel);
        thinksAgain = policy == Policy.Slow ? FirstThought : 0;
        if (policy != Policy.Idle)
            battle.FixedStepEvent += Play;
    }

    void Play()
    {
        if (battle.BattleState != GameController.BattleStateEnum.InProgress)
            return;
        // nobody lets it lie, for it pays a tenth of his people
        battle.LootRegister.Collect(BattleLoot.InBattleItemType.Water);
        if (battle.BattleDuration >= thinksAgain && Choose() is { } unit && desk.Hire(unit))
            Hired++;
        if (hasBarrel && desk.CanBuy(Barrel))
            ThrowBarrel();
    }

    CreatureType? Choose()
    {
        CreatureType[] affordable = [.. people.Where(desk.CanBuy)];
        if (policy == Policy.Slow)
            thinksAgain = battle.BattleDuration + (affordable.Length > 0 ? dice.Range(ShortestThought, LongestThought) : 1);
        if (affordable.Length == 0)
            return null;
        return policy == Policy.Slow ? dice.Any(affordable) : affordable.MaxBy(it => desk.GetCost(it).Amount);
    }

    /// <summary>Where it hits two at least, or one who is too near.</summary>
    void ThrowBarrel()
    {
        const float tooNear = -100;
        if (policy == Policy.Slow && battle.LeftTeam.WaterManager!.Rage.Resource < RageOfTheSlow)
            return;
        var targets = battle.RightTeam.TeamUnits.Where(static it => it.Type is UnitType.Zombie or UnitType.Human).Select(static it => it.XZ)
            .Where(static it => it.X is > GameController.DefaultBusBorderX and < GameController.DefaultBarricadeBorderX).ToArray();
        if (targets.Length == 0)
            return;
        var best = targets.MaxBy(at => CountAround(targets, at));
        if (CountAround(targets, best) >= 2 || best.X < tooNear)
            desk.Drop(Barrel, new Vector3(best.X, 0, best.Y));
    }

    static int CountAround(Vector2[] all, Vector2 at) =>
        all.Count(it => MathF.Abs(it.X - at.X) < blast.X && MathF.Abs(it.Y - at.Y) < blast.Y);
}
