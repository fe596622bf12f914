using System.Globalization;
using System.Text;

namespace Skelmoor.Debugging;

/// <summary>Collects statistics about simulated battles.</summary>
interface IFightFollower
{
    /// <summary>Called at the beginning of a battle.</summary>
    void Follow(GameController battle);
}

/// <summary>Counts what each kind of unit and item did in many battles, to find those that are too weak or too strong.</summary>
sealed class FightTally : IFightFollower
{
    sealed class Deeds
    {
        public int Came, Fell, ToUnits, ToBases;
    }

    readonly SortedDictionary<string, Deeds> all = new(StringComparer.Ordinal);
    int battles;

    public void Follow(GameController battle)
    {
        battles++;
        battle.UnitRegister.UnitAdded += it => Of(it).Came++;
        battle.UnitRegister.UnitDied += it => Of(it).Fell++;
        battle.UnitRegister.UnitWasAttacked += (dealer, attacked, damage, _, _, options) => CountHit(dealer, attacked, damage, options);
    }

    /// <summary>Counts the damage of a hit before any resistance.</summary>
    void CountHit(ICommonBehaviour? dealer, ICommonBehaviour attacked, int damage, AttackOptions options)
    {
        var deeds = Of(dealer?.CreatureType.ToString() ?? NameOfAbsentDealer(options));
        if (attacked.Type == UnitType.Base)
            deeds.ToBases += damage;
        else
            deeds.ToUnits += damage;
    }

    /// <summary>Returns the source of a hit without a unit, such as an explosion; "nobody" if it is unknown.</summary>
    static string NameOfAbsentDealer(AttackOptions options)
    {
        var kind = options.DealerUnitId != CreatureType.None ? options.DealerUnitId : options.CausedBy;
        return kind == CreatureType.None ? "nobody" : kind.ToString();
    }

    Deeds Of(ICommonBehaviour unit) => Of(unit.CreatureType.ToString());

    Deeds Of(string kind) => all.TryGetValue(kind, out var deeds) ? deeds : all[kind] = new Deeds();

    /// <summary>Returns a table with one line per kind and the averages for one battle.</summary>
    public override string ToString()
    {
        var table = new StringBuilder($"  {"a battle",-20} {"came",6} {"fell",6} {"damage",7} {"to bases",9}");
        foreach (var (kind, deeds) in all)
        {
            table.Append(CultureInfo.InvariantCulture,
                $"\n  {kind,-20} {Mean(deeds.Came),6:0.0} {Mean(deeds.Fell),6:0.0} {Mean(deeds.ToUnits),7:0} {Mean(deeds.ToBases),9:0}");
        }
        return table.ToString();
    }

    double Mean(int sum) => (double)sum / battles;
}
