using Stat = Skelmoor.UnitUpgradeManager.UpgradeType;

namespace Skelmoor;

/// <summary>
/// What a new level changes on the road. A point more says little, so it is told of somebody who waits at the next stops, and now falls
/// after fewer hits or needs more of them.
/// </summary>
sealed class LevelWorth(CreatureTemplate person)
{
    /// <summary>Nobody lands more on one enemy. Who shrugs nearly all off takes hundreds, and one point more may halve those.</summary>
    const int MostHits = 20;

    readonly int health = ValueOf(person, 0), attack = ValueOf(person, 1);

    /// <summary>The strongest change since this was made; if nobody there would notice, the stat that grew most.</summary>
    public string? Describe()
    {
        int newHealth = ValueOf(person, 0), newAttack = ValueOf(person, 1);
        var (best, text) = (1.0, (string?)null);
        foreach (var (type, level) in FindEnemies())
        {
            var enemy = UnitsManager.TemplateOf(type);
            var bonus = UnitUpgradeManager.BonusBattle.FromZombie(enemy, level);
            var kind = person.Weapon?.Damage.Type ?? DamageType.Melee;
            var (before, after) = Compare(enemy.MaxHP + bonus.Health, attack, enemy.MaxHP + bonus.Health, newAttack, kind, person, enemy);
            if (after is > 0 and <= MostHits && (double)before / after > best)
                (best, text) = ((double)before / after, Fill("deals", Texts.Get("zombiepedia.unit.name." + type), after, before));
            int blow = enemy.IsRanged ? 0 : enemy.MeleeDamage.Value + bonus.MeleeDamage;
            (before, after) = Compare(health, blow, newHealth, blow, DamageType.Melee, enemy, person);
            // Who fell at the first hit is still no match for that one.
            if (before > 1 && (double)after / before > best)
                (best, text) = ((double)after / before, Fill("takes", Texts.Get("zombiepedia.unit.name." + type), after, before));
        }
        return text ?? DescribeStat(newHealth, newAttack);
    }

    string? DescribeStat(int newHealth, int newAttack)
    {
        bool isAttack = (double)newAttack / attack > (double)newHealth / health;
        int gain = isAttack ? newAttack - attack : newHealth - health;
        var stat = UnitUpgradeManager.GetUpgradeTypeForSlot(isAttack ? 1 : 0, person);
        return gain == 0 ? null : $"+{gain} {Texts.Get("gui.menu.upgrade." + stat)}";
    }

    static int ValueOf(CreatureTemplate person, int slot) =>
        UnitUpgradeManager.Instance.GetRankValue(person, UnitUpgradeManager.GetUpgradeTypeForSlot(slot, person));

    /// <summary>Those whom the player knows, at the next stop of each road.</summary>
    static IEnumerable<(CreatureType Type, int Level)> FindEnemies() => SetManager.Instance.AvailableSets
        .Select(static set => TilesStorage.Instance[set].FindNextMission()).OfType<MissionInfo>()
        .SelectMany(static mission => Spawner.ParseDeckFromString(mission.ZombieMainWave))
        .Where(static card => ZombiepediaManager.Instance.GetKills(card.CreatureType) > 0)
        .Select(static card => (card.CreatureType, card.Level)).Distinct();

    static (int Before, int After) Compare(
        int oldHealth, int oldHit, int newHealth, int newHit, DamageType kind, CreatureTemplate striker, CreatureTemplate struck)
    {
        // a shot may be several bullets, and armour holds off a share of each
        int bullets = kind == DamageType.Melee ? 1 : striker.Weapon!.Charges;
        return (Count(oldHealth, oldHit), Count(newHealth, newHit));

        int Count(int points, int hit)
        {
            int left = bullets * DamageResist.ApplyResistToDamage(
                kind, hit, struck.DamageResistConfig.GetResist(kind), striker.DamageResistConfig.GetAntiResist(kind));
            // the hit that breaks a shield does no more
            int shield = UnitAbilitiesManager.HasShield(struck) ? struck.MaxShield : 0;
            return left <= 0 ? 0 : (shield + left - 1) / left + (points + left - 1) / left;
        }
    }

    static string Fill(string key, params object[] values) => Texts.Fill("gui.menu.upgrade.worth." + key, values);
}
