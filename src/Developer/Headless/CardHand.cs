namespace Skelmoor.Debugging;

/// <summary>Carries out a <see cref="CardPlayer"/>'s decisions immediately. Derived classes are slower, or click on the screen.</summary>
class CardHand(GameController battle)
{
    protected GameController Battle { get; } = battle;

    /// <returns>false if the unit can't be hired now</returns>
    public virtual bool Hire(CreatureType person) => Battle.HireDesk.Hire(person);

    /// <returns>false if the item can't be bought now</returns>
    public virtual bool Drop(CreatureType item, Vector3 position) => Battle.HireDesk.BuyAndDrop(item, position);

    /// <summary>Collects the water and rage on the road.</summary>
    public virtual void CollectLoot()
    {
        Battle.LootRegister.Collect(BattleLoot.InBattleItemType.Water);
        Battle.LootRegister.Collect(BattleLoot.InBattleItemType.Rage);
    }

    /// <returns>false if the player is busy with something else</returns>
    public virtual bool FireRoofGun()
    {
        XRayManager.Instance.ActivateSpecial(XRayManager.SpecialsType.Minigun, battlePoint: default);
        return true;
    }

    /// <summary>Presses the button above a unit's head.</summary>
    public virtual void UseSpecial(ICommonBehaviour friend) => ((IHasManualSpecial)friend).Special.RequestSpecialAction();

    /// <summary>Clicks the doors of the van.</summary>
    public virtual void ClickVan(Van van) => van.OnVanDoorsClicked();
}
