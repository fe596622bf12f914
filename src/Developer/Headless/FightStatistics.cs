using System.Globalization;
using System.Text;

namespace Skelmoor.Debugging;

/// <summary>Collects statistics about simulated battles.</summary>
interface IFightObserver
{
    /// <summary>Called at the beginning of a battle.</summary>
    void Observe(GameController battle);
}

/// <summary>Counts what each kind of unit and item did in many battles, to find those that are too weak or too strong.</summary>
sealed class FightStatistics : IFightObserver
{
    sealed class UnitStats
    {
        public int Spawns, Deaths, UnitDamage, BaseDamage;
    }

    readonly SortedDictionary<string, UnitStats> all = new(StringComparer.Ordinal);
    int battleCount;

    public void Observe(GameController battle)
    {
        battleCount++;
        battle.UnitRegister.UnitAdded += it => GetStats(it).Spawns++;
        battle.UnitRegister.UnitDied += it => GetStats(it).Deaths++;
        battle.UnitRegister.UnitWasAttacked += (dealer, attacked, damage, _, _, options) => CountHit(dealer, attacked, damage, options);
    }

    /// <summary>Counts the damage of a hit before any resistance.</summary>
    void CountHit(ICommonBehaviour? dealer, ICommonBehaviour attacked, int damage, AttackOptions options)
    {
        var stats = GetStats(dealer?.CreatureType.ToString() ?? GetDealerName(options));
        if (attacked.Type == UnitType.Base)
            stats.BaseDamage += damage;
        else
            stats.UnitDamage += damage;
    }

    /// <summary>Returns the source of a hit without a unit, such as an explosion; "nobody" if it is unknown.</summary>
    static string GetDealerName(AttackOptions options)
    {
        var kind = options.DealerUnitId != CreatureType.None ? options.DealerUnitId : options.CausedBy;
        return kind == CreatureType.None ? "nobody" : kind.ToString();
    }

    UnitStats GetStats(ICommonBehaviour unit) => GetStats(unit.CreatureType.ToString());

    UnitStats GetStats(string kind)
    {
        if (!all.TryGetValue(kind, out var stats))
        {
            stats = new UnitStats();
            all.Add(kind, stats);
        }

        return stats;
    }

    /// <summary>Returns a table with one line per kind and the averages for one battle.</summary>
    public override string ToString()
    {
        var table = new StringBuilder($"  {"per battle",-20} {"spawns",6} {"deaths",6} {"damage",7} {"to bases",9}");
        foreach (var (kind, stats) in all)
        {
            table.Append(CultureInfo.InvariantCulture,
                $"\n  {kind,-20} {GetMeanPerBattle(stats.Spawns),6:0.0} {GetMeanPerBattle(stats.Deaths),6:0.0}"
                + $" {GetMeanPerBattle(stats.UnitDamage),7:0} {GetMeanPerBattle(stats.BaseDamage),9:0}");
        }

        return table.ToString();
    }

    double GetMeanPerBattle(int sum) => (double)sum / battleCount;
}
