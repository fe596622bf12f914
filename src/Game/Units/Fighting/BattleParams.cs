namespace Skelmoor;

/// <summary>
/// The parameters that all battles share, and those of individual creatures' special abilities. A default only applies until the
/// configuration has loaded, or if the value is missing there, so it may be outside the allowed range.
/// </summary>
public sealed class BattleParams(ConfigValues battle)
{
    public const string Prefix = "battleparam_";

    public static readonly SingleValuesReader<BattleParams> Reader = new(Prefix, battle => new BattleParams(battle));

    public static BattleParams Instance => Reader.Values;

    // waves

    /// <summary>A wave for testing. If set, no other wave comes.</summary>
    public string ZombieStartGroup { get; } = battle.Optional.GetString("zombieStartGroup", "", TextKinds.Wave);

    /// <summary>Zombies that may stray on any road: "name percent x z;..."; empty if the list is invalid.</summary>
    public string RandomSpawnZombies { get; } =
        battle.GetParsed("randomSpawnZombies", CheckStrays, defaultValue: "", kind: "list of stray zombies") ?? "";

    /// <summary>The maximum level of a unit on the road. It also applies to people, so it can't be below theirs.</summary>
    public int MaxZombieLevel { get; } = battle.GetInt("maxZombieLevel", -1, min: 13, max: 100);

    /// <summary>The people that a developer can send into a battle.</summary>
    public string HumanStartGroup { get; } = battle.GetString("humanStartGroup", "", TextKinds.PeopleWave);

    /// <summary>The mission in which a bandit truck replaces the barricade; -1 for none.</summary>
    public int BanditTruckMissionId { get; } = battle.GetInt("banditTruckMissionId", -1, min: -1);

    // resources, hiring and noise

    public int WaterGainSpeedPer10Seconds { get; } = battle.GetInt("waterGainSpeedPer10Seconds", 0, min: 1, max: 100);

    /// <summary>The water at the start of a battle.</summary>
    public int StartingManaResource { get; } = battle.GetInt("startingManaResource", 0, min: 0, max: WaterManager.MaxWater);

    public int StartingRageResource { get; } = battle.GetInt("startingRageResource", 0, min: 0, max: WaterManager.MaxRage);

    /// <summary>Seconds of each card's cooldown that are already over when a battle starts.</summary>
    public float StartingCooldownSkipSeconds { get; } = battle.GetSeconds("startingCooldownSkipSeconds", 0, min: 0);

    public float CooldownSecondsPerWater { get; } = battle.GetFloat("restSecondsPerWater", 0, min: 0.1f, max: 10);

    /// <summary>The maximum price of cards without a cooldown.</summary>
    public int CooldownFreeWater { get; } = battle.GetInt("restFreeWater", 0, min: 0, max: WaterManager.MaxWater);

    /// <summary>The water in each drop from the <see cref="BuffManager.Type.ImprovedGenerator"/>.</summary>
    public int WaterBuffDropAmount { get; } = battle.GetInt("waterBuffDropAmount", 1, min: 1, max: WaterManager.MaxWater);

    /// <summary>Seconds until water on the road disappears if the player doesn't collect it.</summary>
    public float TimeToAutoHideWater { get; } = battle.GetFloat("TimeToAutoHideWater", float.MaxValue, min: 1);

    /// <summary>How much noise fades per second.</summary>
    public int NoiseReduceSpeed { get; } = battle.GetInt("noiseReduceSpeed", 100, min: 1, max: 100);

    /// <summary>How long noise doesn't count after it has woken zombies.</summary>
    public int NoiseCooldownSeconds { get; } = battle.GetInt("noiseCooldownSec", 0, min: 1, max: 600);

    // unit variation and common values

    /// <summary>Whether units of the same kind differ in agility. The next three do the same for other stats.</summary>
    public bool RandomAgility { get; } = battle.GetBool("randomAgility", true);

    public bool RandomAggression { get; } = battle.GetBool("randomAggression", true);
    public bool RandomMoveSpeed { get; } = battle.GetBool("randomMoveSpeed", true);
    public bool RandomCritChance { get; } = battle.GetBool("randomCritChance", true);

    /// <summary>The chance that a person is better than others of the same kind, in percent.</summary>
    public float EliteHumanChance { get; } = battle.GetFloat("eliteHumanChance", 1, min: 0, max: 100);

    /// <summary>The extra rage for killing some of the zombies.</summary>
    public int BonusZombieRage { get; } = battle.GetInt("bonusZombieRage", 40, min: 1, max: WaterManager.MaxRage);

    /// <summary>The chance that a zombie gives extra rage, in percent.</summary>
    public int BonusZombieRageChance { get; } = battle.GetInt("bonusZombieRageChance", 10, min: 0, max: 100);

    public float ZombieHealthPerLevelIncrease { get; } = battle.GetFloat("zombieHealthPerLevelIncrease", 0, min: 0.01f, max: 3);
    public float ZombieDamagePerLevelIncrease { get; } = battle.GetFloat("zombieDamagePerLevelIncrease", 0, min: 0.01f, max: 3);

    /// <summary>The shield of units that have none of their own, once another unit gives them one.</summary>
    public int ShieldSize { get; } = battle.GetInt("ShieldSize", 1, min: 1, max: 100);

    public float ImmortalTimeAfterResurrectSeconds { get; } = battle.GetSeconds("immortalTimeAfterResurrectSeconds", 0);
    public float UnitFreezeDebuffTime { get; } = battle.GetSeconds("unitFreezeDebuffTime", 1);

    /// <summary>How much units of the same kind differ in resistance to pushes.</summary>
    public float RandomPushResist { get; } = battle.GetFloat("randomPushResist", 0, min: 0, max: 1);

    /// <summary>How far a unit walks across the road to pass a fire, before it chooses a side again.</summary>
    public int AvoidingObstacleDistanceBase { get; } = battle.GetInt("avoidingObstacleDistanceBase", 0, min: 1);

    /// <summary>The limits of the random factor for <see cref="AvoidingObstacleDistanceBase"/>, rolled at each choice of a side.</summary>
    public float AvoidingObstacleDistanceRandomMultiplierMin { get; } =
        battle.GetFloat("avoidingObstacleDistanceRandomMultiplierMin", 0, min: 0,
            max: battle.GetValueAsLimit("avoidingObstacleDistanceRandomMultiplierMax"));
    public float AvoidingObstacleDistanceRandomMultiplierMax { get; } =
        battle.GetFloat("avoidingObstacleDistanceRandomMultiplierMax", 0, min: 0, max: 20);

    public bool FriendlyFireOn { get; } = battle.GetBool("friendlyFireOn", true);
    public bool MoraleOn { get; } = battle.GetBool("moraleOn", true);

    /// <summary>How far a critical hit by a bullet pushes.</summary>
    public int DefaultRangeCriticalPush { get; } = battle.GetInt("defaultRangeCriticalPush", 0, min: 0, max: 100);

    /// <summary>The chance that an incendiary bullet sets its target on fire, in percent.</summary>
    public int BulletFireChance { get; } = battle.GetInt("bulletFireChance", 0, min: 0, max: 100);

    public int BulletFireDamage { get; } = battle.GetInt("bulletFireDamage", 0, min: 1, max: 100);

    /// <summary>Which kinds turn into another when they die.</summary>
    public OnDeadConversion DeadConversion { get; } = new OnDeadConversion().Load(battle);

    // individual creatures

    public float GrenaderGrenadeCooldownSeconds { get; } = battle.GetSeconds("grenaderGrenadeCooldownSeconds", 0);
    public float QueenGrenadeCooldownSeconds { get; } = battle.GetSeconds("queenGrenadeCooldownSeconds", 0);
    public int GrenaderGrenadeDamage { get; } = battle.GetInt("grenaderGrenadeDamage", 1, min: 1);
    public float PsyPushSpeed { get; } = battle.GetFloat("psyPushSpeed", 100, min: 1);
    public float PsyMaxPushDistance { get; } = battle.GetFloat("psyMaxPushDistance", 200, min: 1);

    /// <summary>The push for each unit of distance that the victim is closer than <see cref="PsyMaxPushDistance"/>.</summary>
    public float PsyPushForce { get; } = battle.GetFloat("psyPushForce", 0.5f, min: 0.01f, max: 10);

    /// <summary>The damage of the demon's wave to each victim.</summary>
    public int DemonSpecialDmg { get; } = battle.GetInt("demonSpecialDmg", 1, min: 1);

    /// <summary>The radius in which the shielder gives shields to other zombies.</summary>
    public int ShieldRadius { get; } = battle.GetInt("ShieldRadius", 1, min: 1);

    public int AlienCopRestoreHP { get; } = battle.GetInt("alienCopRestoreHP", 0, min: 1);
    public int InsectJumpDamage { get; } = battle.GetInt("insectJumpDamage", 0, min: 1);
    public Vector3 InsectJumpColliderSize { get; } =
        battle.GetParsed("insectJumpColliderSize", ParseSize, defaultValue: "", kind: "size \"x y z\"");

    /// <summary>How long the egg recharges after each hatching.</summary>
    public float EggChargeCooldown { get; } = battle.GetSeconds("eggChargeCooldown", 0);

    /// <summary>The damage that the running builder takes when he crashes into something.</summary>
    public int BuilderRunSelfDamage { get; } = battle.GetInt("builderRunSelfDamage", 0, min: 1);

    public int BuilderRunSpecialSpeed { get; } = battle.GetInt("builderRunSpecialSpeed", 0, min: 1, max: 100);
    public float CephalopodaSimpleAttackCooldown { get; } = battle.GetInt("cephalopodaSimpleAttackCooldown", 15, min: 1, max: 600);
    public int CephalopodaSimpleAttackDamage { get; } = battle.GetInt("cephalopodaSimpleAttackDamage", 150, min: 1);

    /// <summary>Seconds from the start of the countdown until the boss's last strike destroys the bus.</summary>
    public int CephalopodaFinalStrikeCooldown { get; } = battle.GetInt("cephalopodaFinalStrikeCooldown", 10, min: 1, max: 600);

    /// <summary>The damage of the boss's special strikes to each unit.</summary>
    public int CephalopodaUltDamage { get; } = battle.GetInt("cephalopodaUltDamage", 999, min: 1, max: 10_000);

    public int CephalopodaFireRepeatDamage { get; } = battle.GetInt("cephalopodaFireRepeatDamage", 10, min: 1, max: 100);

    /// <summary>The coins for some of Austin's kills.</summary>
    public string AustinBattleLoot { get; } = battle.GetString("austinBattleLoot", "", TextKinds.UnitLoot);

    /// <summary>The share of the chopper's health that a drink restores. He can only drink once he has lost that much.</summary>
    public float ChopperPercentForHeal { get; } = battle.GetFloat("chopperPercentForHeal", 0.5f, min: 0.01f, max: 0.9f);
    public float ChopperHealCooldown { get; } = battle.GetSeconds("chopperHealCooldown", 1);

    /// <summary>The minimum distance of Carol's jumps, squared for comparisons.</summary>
    public float CarolJumpRangeSqrMagnitude { get; } = Square(battle.GetFloat("carolJumpMinDistance", 9999, min: 1));

    /// <summary>The share of a base's health that one repair restores.</summary>
    public float WelderRepairForBase { get; } = battle.GetFloat("welderRepairForBase", 0, min: 0.01f, max: 1);

    public float WelderRepairForSupportUnit { get; } = battle.GetFloat("welderRepairForSupportUnits", 0, min: 0.01f, max: 1);
    public int WelderRepairPerTick { get; } = battle.GetInt("welderRepairPerTick", 1, min: 1);

    /// <summary>The factor for the reloading speed of the captain's squad.</summary>
    public float SoldierCapSwatReloadBoost { get; } = battle.GetFloat("soldierCapSwatReloadBoost", 0, min: 0.1f, max: 10);

    public float SoldierCapSquadDamageFactor { get; } = battle.GetFloat("soldierCapSquadDamage", 1, min: 1, max: 3);

    /// <summary>The speed factor of a badly hurt berserker.</summary>
    public float BerserkerAnimationBoost { get; } = battle.GetFloat("berserkerAnimationBoost", 0, min: 0.1f, max: 10);

    public float GorvashKnifeCooldownSeconds { get; } = battle.GetSeconds("gorvashKnifeThrowCooldownSeconds", 0);

    /// <summary>The share of health that triggers a special blow. Unused: no creature has that blow.</summary>
    public float UnitXmasHPThreshold { get; } = battle.GetFloat("unitXmasHPThreshold", 1.1f, min: 0.1f, max: 2);

    /// <summary>Seconds between two remarks of people in the arena.</summary>
    public int PVPReplicsCooldown { get; } = battle.GetInt("PVPReplicsCooldown", 15, min: 0, max: 600);

    // items on the road, and vehicles

    public float TurretRechargeTime { get; } = battle.GetSeconds("turretRechargeTime", 0);

    /// <summary>The health that a turret loses at each reload.</summary>
    public int TurretOnReloadDamage { get; } = battle.GetInt("turretOnReloadDamage", 0, min: 1);

    /// <summary>The health that a generator loses for each drop of water.</summary>
    public int GeneratorOnSpawnDamage { get; } = battle.GetInt("generatorOnSpawnDamage", 0, min: 1);

    /// <summary>How many times a medkit heals.</summary>
    public int MedkitHealCount { get; } = battle.GetInt("medkitHealCount", 0, min: 1, max: 20);

    public float MedkitHealDelaySec { get; } = battle.GetSeconds("medkitHealDelaySec", 0);
    public int BanditTruckAttackCooldown { get; } = battle.GetInt("banditTruckAttackCooldown", 3, min: 1, max: 600);

    /// <summary>How close to an enemy a tap must be to make the gunner shoot at it.</summary>
    public int BillManualShootTapRadius { get; } = battle.GetInt("billManualShootTapRadius", 1, min: 1, max: 400);

    /// <summary>Returns a card's cooldown: 0 for cheap cards, longer for expensive ones, so that none can use up all the water.</summary>
    public TimeSpan GetCooldown(int price) =>
        TimeSpan.FromSeconds(Math.Round(CooldownSecondsPerWater * Math.Max(0, price - CooldownFreeWater)));

    static float Square(float distance) => distance * distance;

    static string CheckStrays(string text)
    {
        // Otherwise a mistake would only show when a battle begins.
        StrayZombie.ParseAll(text);
        return text;
    }

    static Vector3 ParseSize(string text)
    {
        float[] sides = [.. text.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(ContentNumber.ParseFloat)];
        if (sides.Length is not (0 or 3) || sides.Any(side => side <= 0))
            throw new FormatException("expected three numbers greater than 0");

        return sides.Length == 0 ? Vector3.Zero : new Vector3(sides);
    }
}
