namespace Skelmoor;

/// <summary>
/// Describes the effect of a new level in battle. A single point says little, so the text names an enemy in the next missions who now dies
/// after fewer hits, or who needs more hits than before.
/// </summary>
sealed class LevelBenefit(CreatureTemplate person)
{
    /// <summary>
    /// The maximum number of hits worth mentioning. An enemy that resists nearly all damage takes hundreds, and a single point may halve
    /// that number.
    /// </summary>
    const int MaxHits = 20;

    /// <summary>The slots of the items that raise health and damage.</summary>
    const int HealthSlot = 0, AttackSlot = 1;

    /// <summary>Its first blow is a crash that counts fourfold and also hurts itself, so its hits can't be predicted.</summary>
    const CreatureType UnpredictableEnemy = CreatureType.z_builderRun;

    readonly int health = GetStat(person, HealthSlot), attack = GetStat(person, AttackSlot);

    /// <summary>
    /// Describes what has changed since this object was created: the enemy for whom the number of hits has changed most, or the stat that
    /// grew most if there is no such enemy. Returns null if neither health nor damage has grown.
    /// </summary>
    public string? Describe()
    {
        int newHealth = GetStat(person, HealthSlot);
        int newAttack = GetStat(person, AttackSlot);
        var kind = person.Weapon?.Damage.Type ?? DamageType.Melee;
        bool canPersonStrike = !person.Traits.HasNoRegularAttack;
        double bestGain = 1;
        string? text = null;
        foreach (var (type, level) in FindEnemies())
        {
            var enemy = UnitsManager.GetTemplate(type);
            var bonus = UnitUpgradeManager.BonusBattle.FromEnemy(enemy, level);

            int enemyHealth = enemy.MaxHP + bonus.Health;
            int hitsBefore = CountHits(enemyHealth, attack, kind, person, enemy);
            int hitsNow = CountHits(enemyHealth, newAttack, kind, person, enemy);
            bool canKill = canPersonStrike && hitsNow > 0 && hitsNow <= MaxHits;
            double attackGain = (double)hitsBefore / hitsNow;
            if (canKill && attackGain > bestGain)
            {
                bestGain = attackGain;
                text = FormatText("deals", GetName(type), hitsNow, hitsBefore);
            }

            // Poison often kills after half as many blows.
            bool killsByBlows = !enemy.IsRanged && !enemy.Traits.HasNoRegularAttack && enemy.PoisonDamage.Value == 0;
            int enemyDamage = killsByBlows ? enemy.MeleeDamage.Value + bonus.MeleeDamage : 0;
            int blowsBefore = CountHits(health, enemyDamage, DamageType.Melee, enemy, person);
            int blowsNow = CountHits(newHealth, enemyDamage, DamageType.Melee, enemy, person);
            double healthGain = (double)blowsNow / blowsBefore;

            // An enemy who could kill the person with one hit is still too strong to be mentioned.
            if (blowsBefore > 1 && healthGain > bestGain)
            {
                bestGain = healthGain;
                text = FormatText("takes", GetName(type), blowsNow, blowsBefore);
            }
        }

        return text ?? DescribeStat(newHealth, newAttack);
    }

    static string GetName(CreatureType enemy) => Texts.Get("zombiepedia.unit.name." + enemy);

    string? DescribeStat(int newHealth, int newAttack)
    {
        bool isAttack = (double)newAttack / attack > (double)newHealth / health;
        int gain = isAttack ? newAttack - attack : newHealth - health;
        var stat = UnitUpgradeManager.GetUpgradeTypeForSlot(isAttack ? AttackSlot : HealthSlot, person);
        return gain == 0 ? null : $"+{gain} {Texts.Get("gui.menu.upgrade." + stat)}";
    }

    static int GetStat(CreatureTemplate person, int slot) =>
        UnitUpgradeManager.Instance.GetRankValue(person, UnitUpgradeManager.GetUpgradeTypeForSlot(slot, person));

    /// <summary>Returns the next mission of each set. If there are none, returns the last completed mission.</summary>
    static List<MissionInfo> FindNextMissions()
    {
        var nextMissions = SetManager.Instance.AvailableSets
            .Select(set => TilesStorage.Instance[set].FindNextMission()).OfType<MissionInfo>().ToList();
        if (nextMissions.Count > 0)
            return nextMissions;

        var missions = MissionsStorage.Instance;
        return [.. missions.Missions.Values.Where(it => missions.IsMissionCompleted(it.Id)).TakeLast(1)];
    }

    /// <summary>Returns enemies in the next missions that the player has killed before.</summary>
    static IEnumerable<(CreatureType Type, int Level)> FindEnemies() => FindNextMissions()
        .SelectMany(mission => Spawner.ParseDeckFromString(mission.ZombieMainWave))
        .Where(card => card.CreatureType != UnpredictableEnemy && ZombiepediaManager.Instance.GetKills(card.CreatureType) > 0)
        .Select(card => (card.CreatureType, card.Level)).Distinct();

    /// <summary>Returns how many hits kill a unit; 0 if they do no damage.</summary>
    static int CountHits(int health, int damage, DamageType kind, CreatureTemplate attacker, CreatureTemplate target)
    {
        float resist = target.DamageResistConfig.GetResist(kind), antiResist = attacker.DamageResistConfig.GetAntiResist(kind);
        // A shot may be several bullets, each reduced by armour.
        int bullets = kind == DamageType.Melee ? 1 : attacker.Weapon!.Charges;
        int hit = bullets * DamageResist.ApplyResistToDamage(kind, damage, resist, antiResist);
        if (hit <= 0)
            return 0;

        int shield = UnitAbilitiesManager.HasShield(target) ? target.MaxShield : 0;
        // Damage beyond the shield is lost.
        int hits = DivideRoundingUp(shield, hit) + DivideRoundingUp(health, hit);
        // Some units' first hit is worth several.
        int savedHits = UnitAbilitiesManager.GetFirstHitMultiplier(attacker) - 1;
        return Math.Max(1, hits - savedHits);
    }

    static int DivideRoundingUp(int amount, int divisor) => (amount + divisor - 1) / divisor;

    static string FormatText(string key, params object[] values) => Texts.Format("gui.menu.upgrade.worth." + key, values);
}
