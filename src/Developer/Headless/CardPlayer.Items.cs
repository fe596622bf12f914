namespace Skelmoor.Debugging;

/// <summary>What the player does with its rage: items from the roof rack, and the roof gun.</summary>
sealed partial class CardPlayer
{
    const int CrowdForRoofGun = 4;

    /// <summary>The health that a crowd must lack; less isn't worth a medkit.</summary>
    const int WoundsForMedkit = 70;

    /// <summary>How far an item reaches along the road and across it, as the player judges it.</summary>
    static readonly Vector2 reach = new(35, 25);

    /// <summary>Machines stand where the roof gun covers them.</summary>
    static readonly Vector2 beforeBus = new(-120, GameController.RoadMiddleZ);

    void DrinkFlask()
    {
        var flasks = battle.BuffActionsManager;
        if (Flask == BuffManager.Type.None || !DrinksAtOnce && !IsHard || flasks.UsedBattleBuffs.Any())
            return;
        flasks.ActivateBuff(Flask);
    }

    /// <summary>Against the last wave, or before it if the bus is in danger.</summary>
    bool IsHard => IsBusInDanger || battle.BattleDuration >= battle.RightTeam.Spawner.SecondsFromStartToFinalWave;

    /// <summary>For the roof gun, once there is a crowd to fire at and little rage of the player's own.</summary>
    void BuyRage()
    {
        if (BuysRage == Refill.Never || BuysRage == Refill.WhenHard && !IsHard)
            return;
        if (enemies.Count >= CrowdForRoofGun && Resources.CanBuyRage && Resources.Rage.Resource < WaterManager.MaxRage / 2)
            Resources.FillBoughtRage();
    }

    void UseItems()
    {
        if (XRayManager.Instance.ActiveSpecial != XRayManager.SpecialsType.Default)
            return;
        if (battle.BattleMode.GrenadeCooldown != null)
        {
            CoverRunners();
            return;
        }
        if (policy is not (Policy.Gunless or Policy.Calm) && TryFireRoofGun() || policy is Policy.Gunner or Policy.Calm)
            return;
        foreach (var item in items.Where(battle.CooldownManager.IsCooldownOver))
        {
            // what the player puts first is also saved for
            if (!desk.CanBuy(item) && !IsBusInDanger)
                return;
            if (desk.CanBuy(item) && FindPlaceFor(item) is { } at && hand.Drop(item, new Vector3(at.X, 0, at.Y)))
                Dropped++;
        }
    }

    bool TryFireRoofGun()
    {
        if (Resources.Rage.Resource < WaterManager.MaxRage || enemies.Count < CrowdForRoofGun)
            return false;
        if (hand.FireRoofGun())
            Dropped++;
        return true;
    }

    Vector2? FindPlaceFor(CreatureType item) => item switch
    {
        _ when policy == Policy.Random => new Vector2(
            dice.Next((int)GameController.DefaultBusBorderX, (int)GameController.DefaultBarricadeBorderX),
            dice.Next((int)GameController.RoadMaxZ)),
        CreatureType.item_medkit => FindWounded(),
        CreatureType.item_generator or CreatureType.item_turret or CreatureType.h_specops => beforeBus,
        _ => FindCrowd(),
    };

    /// <summary>Where it hits two at least; or one, if that one is too near or there is rage to spare.</summary>
    Vector2? FindCrowd()
    {
        var targets = enemies.FindAll(static it => it.XZ.X > GameController.DefaultBusBorderX);
        if (targets.OrderBy(static it => it.XZ.X).MaxBy(it => Around(it, targets).Count()) is not { } best)
            return null;
        bool hasRageToSpare = Resources.Rage.Resource >= WaterManager.MaxRage / 2;
        return Around(best, targets).Count() >= 2 || best.XZ.X < DangerX || hasRageToSpare ? best.XZ : null;
    }

    /// <summary>Among units that stand and fight: walking ones would leave it behind.</summary>
    Vector2? FindWounded()
    {
        var fighting = friends.FindAll(friend => enemies.Exists(enemy => Vector2.Distance(enemy.XZ, friend.XZ) < 2 * reach.X));
        return fighting.MaxBy(WoundsAround) is { } worst && WoundsAround(worst) >= WoundsForMedkit ? worst.XZ : null;

        int WoundsAround(ICommonBehaviour friend) =>
            Around(friend, fighting).Sum(static it => it.Creature!.HealthPoints.Max - it.Creature.HealthPoints.Current);
    }

    static IEnumerable<ICommonBehaviour> Around(ICommonBehaviour middle, List<ICommonBehaviour> all) =>
        all.Where(it => MathF.Abs(it.XZ.X - middle.XZ.X) < reach.X && MathF.Abs(it.XZ.Y - middle.XZ.Y) < reach.Y);
}
