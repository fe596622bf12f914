namespace Skelmoor.Debugging;

/// <summary>How the player spends rage: on items and the roof gun.</summary>
sealed partial class CardPlayer
{
    const int MinCrowdForRoofGun = 4;

    /// <summary>The total health that a group must be missing to be worth a medkit.</summary>
    const int MinMissingHealthForMedkit = 70;

    /// <summary>The player's estimate of an item's range along and across the road.</summary>
    static readonly Vector2 itemRange = new(35, 25);

    /// <summary>The position for machines, where the roof gun covers them.</summary>
    static readonly Vector2 busFront = new(-120, GameController.RoadMiddleZ);

    void UseBuff()
    {
        var buffActions = battle.BuffActionsManager;
        if (Buff == BuffManager.Type.None || buffActions.UsedBattleBuffs.Any())
            return;

        if (UsesBuffImmediately || IsFightHard)
            buffActions.ActivateBuff(Buff);
    }

    /// <summary>Whether the last wave has begun, or the bus is in danger.</summary>
    bool IsFightHard => IsBusInDanger || battle.BattleDuration >= battle.RightTeam.Spawner.SecondsFromStartToFinalWave;

    void BuyRage()
    {
        if (RageRefill == Refill.Never)
            return;
        if (RageRefill == Refill.WhenHard && !IsFightHard)
            return;

        // rage is only bought for the roof gun
        bool hasUseForRage = enemies.Count >= MinCrowdForRoofGun && Resources.Rage.Resource < WaterManager.MaxRage / 2;
        if (hasUseForRage && Resources.CanBuyRage)
            Resources.FillBoughtRage();
    }

    void UseItems()
    {
        bool isRoofGunFiring = XRayManager.Instance.ActiveSpecial != XRayManager.SpecialsType.Default;
        if (isRoofGunFiring)
            return;

        // only the Rage event has grenades
        if (battle.BattleMode.GrenadeCooldown != null)
        {
            CoverRunners();
            return;
        }

        if (policy is not (Policy.Gunless or Policy.Rageless) && HasRageAndCrowdForRoofGun)
        {
            if (hand.FireRoofGun())
                DroppedCount++;

            // a player who is too busy to fire now keeps the rage for the gun
            return;
        }

        if (policy is not (Policy.Gunner or Policy.Rageless))
            DropItems();
    }

    bool HasRageAndCrowdForRoofGun => Resources.Rage.Resource >= WaterManager.MaxRage && enemies.Count >= MinCrowdForRoofGun;

    void DropItems()
    {
        foreach (var item in items.Where(battle.CooldownManager.IsCooldownOver))
        {
            bool canBuy = desk.CanBuy(item);
            // save up for items earlier in the deck, unless the bus is in danger
            if (!canBuy && !IsBusInDanger)
                return;

            if (canBuy && FindDropPosition(item) is { } position && hand.Drop(item, new Vector3(position.X, 0, position.Y)))
                DroppedCount++;
        }
    }

    Vector2? FindDropPosition(CreatureType item)
    {
        if (policy == Policy.Random)
            return GetRandomPosition();

        return item switch
        {
            CreatureType.item_medkit => FindWoundedPosition(),
            CreatureType.item_generator or CreatureType.item_turret or CreatureType.h_specops => busFront,
            _ => FindCrowdPosition(),
        };
    }

    Vector2 GetRandomPosition()
    {
        int x = random.Next((int)GameController.DefaultBusBorderX, (int)GameController.DefaultBarricadeBorderX);
        int z = random.Next((int)GameController.RoadMaxZ);
        return new Vector2(x, z);
    }

    /// <summary>
    /// Finds the position where an item hits the most enemies. One enemy is only enough near the bus, or if there is rage to spare.
    /// </summary>
    Vector2? FindCrowdPosition()
    {
        var targets = enemies.FindAll(it => it.XZ.X > GameController.DefaultBusBorderX);
        // of equally large groups, the one nearest to the bus
        var best = targets.OrderBy(it => it.XZ.X).MaxBy(it => GetUnitsAround(it, targets).Count());
        if (best == null)
            return null;

        bool isCrowd = GetUnitsAround(best, targets).Count() >= 2;
        bool isNearBus = best.XZ.X < DangerX;
        bool hasRageToSpare = Resources.Rage.Resource >= WaterManager.MaxRage / 2;
        return isCrowd || isNearBus || hasRageToSpare ? best.XZ : null;
    }

    Vector2? FindWoundedPosition()
    {
        // only people in a fight, because others would walk away from the medkit
        var peopleInFight = friends.FindAll(friend => enemies.Exists(enemy => Vector2.Distance(enemy.XZ, friend.XZ) < 2 * itemRange.X));
        var worst = peopleInFight.MaxBy(GetMissingHealthAround);
        if (worst == null || GetMissingHealthAround(worst) < MinMissingHealthForMedkit)
            return null;

        return worst.XZ;

        int GetMissingHealthAround(ICommonBehaviour friend) =>
            GetUnitsAround(friend, peopleInFight).Sum(it => it.Creature!.HealthPoints.Max - it.Creature.HealthPoints.Current);
    }

    static IEnumerable<ICommonBehaviour> GetUnitsAround(ICommonBehaviour center, List<ICommonBehaviour> all) =>
        all.Where(it => MathF.Abs(it.XZ.X - center.XZ.X) < itemRange.X && MathF.Abs(it.XZ.Y - center.XZ.Y) < itemRange.Y);
}
