namespace Skelmoor.Debugging;

/// <summary>Acts like most people: a second late, one thing at a time, and overlooking some of the loot.</summary>
sealed class OrdinaryHand(GameController battle, int seed) : CardHand(battle)
{
    const double SecondsToReact = 1;
    const int PercentOverlooked = 25;

    /// <summary>Separate, so that overlooked loot doesn't affect other random choices.</summary>
    readonly Dice dice = new(seed);

    /// <summary>When the player picks up each piece of loot, in seconds; infinite if he overlooks it.</summary>
    readonly Dictionary<FxLoot, double> loot = [];

    Action? wish;
    double wishDue;

    public override bool Hire(CreatureType person) => Battle.HireDesk.CanBuy(person) && Wish(() => base.Hire(person));

    public override bool Drop(CreatureType item, Vector3 place) => Battle.HireDesk.CanBuy(item) && Wish(() => base.Drop(item, place));

    public override bool FireRoofGun() => Wish(() => base.FireRoofGun());

    public override void UseSpecialOf(ICommonBehaviour friend) => Wish(() =>
    {
        if (friend is IHasManualSpecial { Special.IsAvailable: true })
            base.UseSpecialOf(friend);
    });

    public override void KnockAt(Van van) => Wish(() =>
    {
        if (van.IsClosed)
            base.KnockAt(van);
    });

    /// <summary>
    /// Carries out the action chosen a second ago, and collects the loot seen then. Called four times a second, before anything else.
    /// </summary>
    public override void PickUp()
    {
        double now = Battle.BattleDuration;
        if (wish != null && now >= wishDue)
        {
            wish();
            wish = null;
        }
        foreach (var find in Battle.LootRegister.ForHiring.ToArray())
        {
            if (!loot.TryGetValue(find, out double due))
                loot[find] = dice.Percent() < PercentOverlooked ? double.PositiveInfinity : now + SecondsToReact;
            else if (now >= due)
                find.Collect(instant: false);
        }
    }

    /// <returns>false if another action is still pending</returns>
    bool Wish(Action act)
    {
        if (wish != null)
            return false;
        wish = act;
        wishDue = Battle.BattleDuration + SecondsToReact;
        return true;
    }
}
