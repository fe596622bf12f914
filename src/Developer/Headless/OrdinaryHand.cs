namespace Skelmoor.Debugging;

/// <summary>Acts like most people: a second late, one thing at a time, and overlooking some of the loot.</summary>
sealed class OrdinaryHand(GameController battle, int seed) : CardHand(battle)
{
    const double ReactionSeconds = 1;
    const int MissedLootPercent = 25;

    /// <summary>Separate, so that overlooked loot doesn't affect other random choices.</summary>
    readonly Dice dice = new(seed);

    /// <summary>When the player picks up each piece of loot, in fixed time; infinite if he overlooks it.</summary>
    readonly Dictionary<FxLoot, double> loot = [];

    Action? queuedAction;
    double queuedActionTime;

    public override bool Hire(CreatureType person) => Battle.HireDesk.CanBuy(person) && TryQueue(() => base.Hire(person));

    public override bool Drop(CreatureType item, Vector3 position) =>
        Battle.HireDesk.CanBuy(item) && TryQueue(() => base.Drop(item, position));

    public override bool FireRoofGun() => TryQueue(() => base.FireRoofGun());

    public override void UseSpecial(ICommonBehaviour friend) => TryQueue(() =>
    {
        if (friend is IHasManualSpecial { Special.IsActionRequestAvailable: true })
            base.UseSpecial(friend);
    });

    public override void ClickVan(Van van) => TryQueue(() =>
    {
        if (van.IsClosed)
            base.ClickVan(van);
    });

    /// <summary>
    /// Carries out the action chosen a second ago, and collects the loot seen then. Called four times a second, before anything else.
    /// </summary>
    public override void CollectLoot()
    {
        if (queuedAction != null && Clock.HasReached(queuedActionTime))
        {
            queuedAction();
            queuedAction = null;
        }

        foreach (var piece in Battle.LootRegister.WaterAndRage.ToArray())
        {
            if (!loot.TryGetValue(piece, out double pickUpTime))
                loot[piece] = dice.Percent() < MissedLootPercent ? double.PositiveInfinity : Clock.Fixed + ReactionSeconds;
            else if (Clock.HasReached(pickUpTime))
                piece.Collect(instant: false);
        }
    }

    /// <returns>false if another action is still pending</returns>
    bool TryQueue(Action action)
    {
        if (queuedAction != null)
            return false;

        queuedAction = action;
        queuedActionTime = Clock.Fixed + ReactionSeconds;
        return true;
    }
}
