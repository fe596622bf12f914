namespace Skelmoor.Debugging;

/// <summary>
/// Carries out what a <see cref="CardPlayer"/> has decided: at once, by calls into the game. Hands that are slower, or click on the
/// picture, derive from this one.
/// </summary>
class CardHand(GameController battle)
{
    protected GameController Battle { get; } = battle;

    /// <returns>false if the unit can't be hired now</returns>
    public virtual bool Hire(CreatureType person) => Battle.HireDesk.Hire(person);

    /// <returns>false if the item can't be bought now</returns>
    public virtual bool Drop(CreatureType item, Vector3 place) => Battle.HireDesk.Drop(item, place);

    /// <summary>Collects the water and the rage that lie on the road.</summary>
    public virtual void PickUp()
    {
        Battle.LootRegister.Collect(BattleLoot.InBattleItemType.Water);
        Battle.LootRegister.Collect(BattleLoot.InBattleItemType.Rage);
    }

    /// <returns>false if the player is busy with something else</returns>
    public virtual bool FireRoofGun()
    {
        XRayManager.Instance.ActivateSpecial(XRayManager.SpecialsType.Minigun, default);
        return true;
    }

    /// <summary>Presses the button over a unit's head.</summary>
    public virtual void UseSpecialOf(ICommonBehaviour friend) => ((IHasManualSpecial)friend).Special.Request();

    /// <summary>Clicks the doors of the van.</summary>
    public virtual void KnockAt(Van van) => van.OnVanDoorsClicked();
}
