namespace Skelmoor;

/// <summary>The parameters that all battles share, and those of individual creatures' special abilities.</summary>
public sealed class BattleParams(ConfigValues battle)
{
    public const string Prefix = "battleparam_";

    public static readonly SingleValuesReader<BattleParams> Reader = new(Prefix, battle => new BattleParams(battle));

    public static BattleParams Instance => Reader.Values;

    // waves

    /// <summary>A wave for testing. If set, no other wave comes.</summary>
    public string ZombieStartGroup { get; } = battle.Optional.Text("zombieStartGroup", "", TextKinds.Wave);

    /// <summary>Zombies that may stray on any road: "name percent x z;..."</summary>
    public string RandomSpawnZombies { get; } = battle.Parsed("randomSpawnZombies", CheckStrays, "", "list of strays") ?? "";

    /// <summary>The maximum level of a unit on the road. It also applies to people, so it can't be below theirs.</summary>
    public int MaxZombieLevel { get; } = battle.Whole("maxZombieLevel", -1, min: 13, max: 100);
    public string HumanStartGroup { get; } = battle.Text("humanStartGroup", "", TextKinds.People);
    public int BanditTruckMissionId { get; } = battle.Whole("banditTruckMissionId", -1, min: -1);

    // resources, hiring and noise

    public int WaterGainSpeedPer10Seconds { get; } = battle.Whole("waterGainSpeedPer10Seconds", 0, min: 1, max: 100);
    public int StartingManaResource { get; } = battle.Whole("startingManaResource", 0, min: 0, max: WaterManager.MaxWater);
    public int StartingRageResource { get; } = battle.Whole("startingRageResource", 0, min: 0, max: WaterManager.MaxRage);
    public float StartingCooldownSkipSeconds { get; } = battle.Seconds("startingCooldownSkipSeconds", 0, min: 0);
    public float RestSecondsPerWater { get; } = battle.Number("restSecondsPerWater", 0, min: 0.1f, max: 10);
    public int RestFreeWater { get; } = battle.Whole("restFreeWater", 0, min: 0, max: WaterManager.MaxWater);
    public int WaterBuffDropAmount { get; } = battle.Whole("waterBuffDropAmount", 1, min: 1, max: WaterManager.MaxWater);
    public float TimeToAutoHideWater { get; } = battle.Number("TimeToAutoHideWater", float.MaxValue, min: 1);
    public int NoiseReduceSpeed { get; } = battle.Whole("noiseReduceSpeed", 100, min: 1, max: 100);
    public int NoiseCooldownSec { get; } = battle.Whole("noiseCooldownSec", 0, min: 1, max: 600);

    // unit variation and common values

    public bool RandomAgility { get; } = battle.Switch("randomAgility", true);
    public bool RandomAggression { get; } = battle.Switch("randomAggression", true);
    public bool RandomMoveSpeed { get; } = battle.Switch("randomMoveSpeed", true);
    public bool RandomCritChance { get; } = battle.Switch("randomCritChance", true);
    public float EliteHumanChance { get; } = battle.Number("eliteHumanChance", 1, min: 0, max: 100);
    public int BonusZombieRage { get; } = battle.Whole("bonusZombieRage", 40, min: 1, max: WaterManager.MaxRage);
    public int BonusZombieRageChance { get; } = battle.Whole("bonusZombieRageChance", 10, min: 0, max: 100);
    public float ZombieHealthPerLevelIncrease { get; } = battle.Number("zombieHealthPerLevelIncrease", 0, min: 0.01f, max: 3);
    public float ZombieDamagePerLevelIncrease { get; } = battle.Number("zombieDamagePerLevelIncrease", 0, min: 0.01f, max: 3);
    public int ShieldSize { get; } = battle.Whole("ShieldSize", 1, min: 1, max: 100);
    public float ImmortalTimeAfterResurrectSeconds { get; } = battle.Seconds("immortalTimeAfterResurrectSeconds", 0);
    public float UnitFreezeDebuffTime { get; } = battle.Seconds("unitFreezeDebuffTime", 1);
    public float RandomPushResist { get; } = battle.Number("randomPushResist", 0, min: 0, max: 1);
    public int AvoidingObstacleDistanceBase { get; } = battle.Whole("avoidingObstacleDistanceBase", 0, min: 1);
    public float AvoidingObstacleDistanceRandomMultiplierMin { get; } =
        battle.Number("avoidingObstacleDistanceRandomMultiplierMin", 0, min: 0,
            max: battle.Limit("avoidingObstacleDistanceRandomMultiplierMax"));
    public float AvoidingObstacleDistanceRandomMultiplierMax { get; } =
        battle.Number("avoidingObstacleDistanceRandomMultiplierMax", 0, min: 0, max: 20);
    public bool FriendlyFireOn { get; } = battle.Switch("friendlyFireOn", true);
    public bool MoraleOn { get; } = battle.Switch("moraleOn", true);
    public int DefaultRangeCriticalPush { get; } = battle.Whole("defaultRangeCriticalPush", 0, min: 0, max: 100);
    public int BulletFireChance { get; } = battle.Whole("bulletFireChance", 0, min: 0, max: 100);
    public int BulletFireDamage { get; } = battle.Whole("bulletFireDamage", 0, min: 1, max: 100);

    /// <summary>Which kinds turn into another when they die.</summary>
    public OnDeadConversion DeadConversion { get; } = new OnDeadConversion().Load(battle);

    // individual creatures

    public float GrenaderGrenadeCooldownSeconds { get; } = battle.Seconds("grenaderGrenadeCooldownSeconds", 0);
    public float QueenGrenadeCooldownSeconds { get; } = battle.Seconds("queenGrenadeCooldownSeconds", 0);
    public int GrenaderGrenadeDamage { get; } = battle.Whole("grenaderGrenadeDamage", 1, min: 1);
    public float PsyPushSpeed { get; } = battle.Number("psyPushSpeed", 100, min: 1);
    public float PsyMaxPushDistance { get; } = battle.Number("psyMaxPushDistance", 200, min: 1);
    public float PsyPushForce { get; } = battle.Number("psyPushForce", 0.5f, min: 0.01f, max: 10);
    public int DemonSpecialDmg { get; } = battle.Whole("demonSpecialDmg", 1, min: 1);
    public int ShieldRadius { get; } = battle.Whole("ShieldRadius", 1, min: 1);
    public int AlienCopRestoreHP { get; } = battle.Whole("alienCopRestoreHP", 0, min: 1);
    public int InsectJumpDamage { get; } = battle.Whole("insectJumpDamage", 0, min: 1);
    public Vector3 InsectJumpColliderSize { get; } = battle.Parsed("insectJumpColliderSize", ParseSize, "", "size \"x y z\"");
    public float EggChargeCooldown { get; } = battle.Seconds("eggChargeCooldown", 0);
    public int BuilderRunSelfDamage { get; } = battle.Whole("builderRunSelfDamage", 0, min: 1);
    public int BuilderRunSpecialSpeed { get; } = battle.Whole("builderRunSpecialSpeed", 0, min: 1, max: 100);
    public float CephalopodaSimpleAttackCooldown { get; } = battle.Whole("cephalopodaSimpleAttackCooldown", 15, min: 1, max: 600);
    public int CephalopodaSimpleAttackDamage { get; } = battle.Whole("cephalopodaSimpleAttackDamage", 150, min: 1);
    public int CephalopodaFinalStrikeCooldown { get; } = battle.Whole("cephalopodaFinalStrikeCooldown", 10, min: 1, max: 600);
    public int CephalopodaUltDamage { get; } = battle.Whole("cephalopodaUltDamage", 999, min: 1, max: 10_000);
    public int CephalopodaFireRepeatDamage { get; } = battle.Whole("cephalopodaFireRepeatDamage", 10, min: 1, max: 100);
    public string AustinBattleLoot { get; } = battle.Text("austinBattleLoot", "", TextKinds.UnitLoot);

    /// <summary>The share of his health that a drink restores, once he has lost that much. At 1 he would die before he drank.</summary>
    public float ChopperPercentForHeal { get; } = battle.Number("chopperPercentForHeal", 0.5f, min: 0.01f, max: 0.9f);
    public float ChopperHealCooldown { get; } = battle.Seconds("chopperHealCooldown", 1);

    /// <summary>The minimum distance of Carol's jumps, squared for comparisons.</summary>
    public float CarolJumpRangeSqrMagnitude { get; } = Squared(battle.Number("carolJumpMinDistance", 9999, min: 1));
    public float WelderRepairForBase { get; } = battle.Number("welderRepairForBase", 0, min: 0.01f, max: 1);
    public float WelderRepairForSupportUnit { get; } = battle.Number("welderRepairForSupportUnits", 0, min: 0.01f, max: 1);
    public int WelderRepairPerTick { get; } = battle.Whole("welderRepairPerTick", 1, min: 1);
    public float SoldierCapSwatReloadBoost { get; } = battle.Number("soldierCapSwatReloadBoost", 0, min: 0.1f, max: 10);
    public float SoldierCapSquadDamage { get; } = battle.Number("soldierCapSquadDamage", 1, min: 1, max: 3);
    public float BerserkerAnimationBoost { get; } = battle.Number("berserkerAnimationBoost", 0, min: 0.1f, max: 10);
    public float GorvashKnifeCooldownSeconds { get; } = battle.Seconds("gorvashKnifeThrowCooldownSeconds", 0);

    /// <summary>The share of health that triggers a special blow. Unused: no creature has that blow.</summary>
    public float UnitXmasHPThreshold { get; } = battle.Number("unitXmasHPThreshold", 1.1f, min: 0.1f, max: 2);
    public int PVPReplicsCooldown { get; } = battle.Whole("PVPReplicsCooldown", 15, min: 0, max: 600);

    // items on the road, and vehicles

    public float TurretRechargeTime { get; } = battle.Seconds("turretRechargeTime", 0);
    public int TurretOnReloadDamage { get; } = battle.Whole("turretOnReloadDamage", 0, min: 1);
    public int GeneratorOnSpawnDamage { get; } = battle.Whole("generatorOnSpawnDamage", 0, min: 1);
    public int MedkitHealCount { get; } = battle.Whole("medkitHealCount", 0, min: 1, max: 20);
    public float MedkitHealDelaySec { get; } = battle.Seconds("medkitHealDelaySec", 0);
    public int BanditTruckAttackCooldown { get; } = battle.Whole("banditTruckAttackCooldown", 3, min: 1, max: 600);
    public int BillManualShootTapRadius { get; } = battle.Whole("billManualShootTapRadius", 1, min: 1, max: 400);

    /// <summary>Returns a card's cooldown: 0 for cheap cards, longer for expensive ones, so that none can use up all the water.</summary>
    public TimeSpan GetRestFor(int price) =>
        TimeSpan.FromSeconds(Math.Round(RestSecondsPerWater * Math.Max(0, price - RestFreeWater)));

    static float Squared(float distance) => distance * distance;

    static string CheckStrays(string text)
    {
        // Otherwise a mistake would only show when a battle begins.
        StrayZombie.ParseAll(text);
        return text;
    }

    static Vector3 ParseSize(string text)
    {
        var sides = text.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(ContentNumber.Number);
        if (sides.Any(static side => side <= 0))
            throw new FormatException("nothing is as thin as that");
        return sides.Any() ? new Vector3([.. sides]) : Vector3.Zero;
    }
}
