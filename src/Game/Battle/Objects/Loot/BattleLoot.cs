namespace Skelmoor;

/// <summary>
/// Decides what dead units drop for the player: sometimes water, and the mission's loot. It uses the battle's dice, so that the same
/// seed gives the same loot.
/// </summary>
public sealed partial class BattleLoot : IDisposable
{
    /// <summary>The chance that an enemy drops something, in percent.</summary>
    const int DropChancePercent = 25;

    /// <summary>Maximum distance of the loot from the dead unit.</summary>
    const int MaxScatter = 8;

    readonly InBattleItemsPool inBattleItemsPool = new();

    /// <summary>The coins for some of the kills by <see cref="CreatureType.h_austin"/>.</summary>
    readonly LootByUnit lootByAustin = new();
    readonly UnitRegister unitRegister;
    int waterDropCount;

    static GameController Battle => GameController.Instance;
    static MissionInfo? Mission => Battle.BattleMode.Mission;

    /// <summary>The rewards of a won mission besides coins and XP. Null before the end.</summary>
    public ActualMissionReward? ActualMissionItemsReward { get; internal set; }

    /// <summary>Coins and fuel that the player has received during the fight. He keeps them even if he loses.</summary>
    public QuestReward CollectedLoot { get; } = new();

    public BattleLoot(UnitRegister unitRegister)
    {
        this.unitRegister = unitRegister;
        if (Mission is { } mission)
            inBattleItemsPool.Init(mission.InBattleReward);

        lootByAustin.Init(CreatureType.h_austin, BattleParams.Instance.AustinBattleLoot);
        Events.Instance.UnitKilled += OnUnitKilled;
        unitRegister.UnitWasAttacked += OnUnitWasAttacked;
    }

    public void Dispose()
    {
        Events.Instance.UnitKilled -= OnUnitKilled;
        unitRegister.UnitWasAttacked -= OnUnitWasAttacked;
    }

    /// <summary>Whether this can be spent only during the battle, like water and rage.</summary>
    public static bool IsCurrencyForHiring(InBattleItemType itemType) => itemType is InBattleItemType.Water or InBattleItemType.Rage;

    /// <summary>Whether this side can use such loot. Only the player can, and water and rage only if he can hire people.</summary>
    public static bool IsUseful(InBattleItemType itemType, TeamContent team) =>
        team.Team == UnitTeam.Left && (team.WaterManagerOrNull != null || !IsCurrencyForHiring(itemType));

    /// <summary>Picks the items that the player gets if this battle is won.</summary>
    public void CalcActualMissionReward(MissionInfo mission) =>
        ActualMissionItemsReward = MissionsStorage.Instance.CalcActualMissionReward(mission.Id);

    public void EarnCoins(int count)
    {
        MoneyManager.Instance.AddCurrency(InGameCurrencies.Coins, count);
        CollectedLoot.Currencies[InGameCurrencies.Coins] += count;
    }

    void OnUnitKilled(CommonUnitBehaviour unit)
    {
        // A unit that rose from a corpse has already dropped its loot.
        if (Mission != null && unit.Team == UnitTeam.Right && unit.SpawnInfo.Options.ResurrectCounter == 0)
            SpawnBattleLoot(unit);
    }

    /// <summary>Makes the unit drop something, by chance.</summary>
    public void SpawnBattleLoot(CommonUnitBehaviour unit)
    {
        if (Battle.IsInProgress && GetRandomInBattleItem(unit) is { } item)
            SpawnFxLoot(unit, item.Type, item.AmountPerDrop);
    }

    /// <summary>Decides the unit's loot, if any: water, if it is due and can be reached, or something from the pool.</summary>
    InBattleItem? GetRandomInBattleItem(CommonUnitBehaviour unit)
    {
        if (Battle.Dice.Percent() >= DropChancePercent)
            return null;

        var mission = Mission!;
        // The first water is due at once, and one more after each interval.
        int intervalsPassed = mission.WaterDropInterval == 0 ? 0 : (int)(Battle.BattleDuration + Clock.Tolerance) / mission.WaterDropInterval;
        bool isWaterDue = waterDropCount <= intervalsPassed;
        if (!isWaterDue || !unit.InClickableZone)
            return inBattleItemsPool.GetItem(Battle.Dice);

        waterDropCount++;
        return new InBattleItem(InBattleItemType.Water, mission.WaterPerDrop, ChanceWeight: 0);
    }

    public static void SpawnFxLoot(CommonUnitBehaviour unit, InBattleItemType itemType, int amountPerDrop)
    {
        var position = unit.XYZ + new Vector3(Battle.Dice.Next(-MaxScatter, MaxScatter), 0, Battle.Dice.Next(-MaxScatter, MaxScatter));
        FxLoot.Create(position, itemType, amountPerDrop);
    }

    void OnUnitWasAttacked(
        ICommonBehaviour? dealer, ICommonBehaviour attacked, int damage, DamageType damageType, int directionX, AttackOptions options)
    {
        if (Mission == null)
            return;

        bool isFirstDeath = attacked is CommonUnitBehaviour { IsDead: true, SpawnInfo.Options.ResurrectCounter: 0 };
        if (!isFirstDeath || !lootByAustin.TryMakeLoot(dealer, Battle.Dice))
            return;

        EarnCoins(lootByAustin.AmountPerDrop);
        SoundManager.TryPlayAt<SoundsBattle>(attacked.XYZ, it => it.DoLoot());

        // Over the victim and in front of it.
        var offset = new Vector3(GameRandom.Shared.Next(-MaxScatter, MaxScatter), 50, GameRandom.Shared.Next(-MaxScatter, 0) - 10);
        Battle.BattleEffects.ShowEarned(attacked.XYZ + offset, InBattleItemType.Coins, lootByAustin.AmountPerDrop);
    }
}
