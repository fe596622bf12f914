namespace Skelmoor.Debugging;

/// <summary>
/// How a <see cref="CardPlayer"/> does what it has decided. This one does it at once, through the game's own desks; one that has to point
/// at things in the picture derives from it.
/// </summary>
class CardHand(GameController battle)
{
    protected GameController Battle { get; } = battle;

    /// <returns>false if the unit can't be had</returns>
    public virtual bool Hire(CreatureType person) => Battle.HireDesk.Hire(person);

    /// <returns>false if it can't be had</returns>
    public virtual bool Drop(CreatureType item, Vector3 place) => Battle.HireDesk.Drop(item, place);

    /// <summary>What the dead leave behind that helps to hire.</summary>
    public virtual void PickUp()
    {
        Battle.LootRegister.Collect(BattleLoot.InBattleItemType.Water);
        Battle.LootRegister.Collect(BattleLoot.InBattleItemType.Rage);
    }

    /// <returns>false if he is busy</returns>
    public virtual bool FireRoofGun()
    {
        XRayManager.Instance.ActivateSpecial(XRayManager.SpecialsType.Minigun, default);
        return true;
    }

    /// <summary>Presses the button over a unit's head.</summary>
    public virtual void UseSpecialOf(ICommonBehaviour friend) => ((IHasManualSpecial)friend).Special.Request();

    public virtual void KnockAt(Van van) => van.OnVanDoorsClicked();
}
