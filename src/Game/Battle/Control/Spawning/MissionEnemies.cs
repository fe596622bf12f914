namespace Skelmoor;

/// <summary>The enemies of a mission, read from its row, and each kind's share of the crowd.</summary>
public sealed class MissionEnemies
{
    /// <summary>The total health of each kind in the waves.</summary>
    readonly Dictionary<CreatureType, double> health = [];

    /// <summary>The kinds that only climb out of the ground. Their number depends on the length of the fight.</summary>
    readonly IEnumerable<CreatureType> risers;

    MissionEnemies(MissionInfo mission)
    {
        var main = ParseCreatures(mission.ZombieMainWave, out int seconds);
        // The main wave repeats until the mission's time is up.
        double repeats = Math.Max(1, (double)mission.MissionTimeSeconds / Math.Max(1, seconds));
        AddHealth(main, repeats);

        // The bandits' captain replaces the start wave, and an empty van has no zombies left.
        string startWave = SpeakingBanditCap.WaitsAt(mission) ? nameof(CreatureType.b_cap) : mission.ZombieStartWave;
        string vanWave = ExtraCarsManager.IsExtraCarOpened(mission) ? "" : mission.ExtraCarInfo.ExtraWave;
        foreach (string wave in new[] { startWave, mission.ZombieFinalWave, vanWave })
            AddHealth(ParseCreatures(wave, out _), times: 1);

        risers = ParseCreatures(mission.SpawnUnderTheRoad, out _).Select(it => it.CreatureType).Except(health.Keys);
    }

    /// <summary>The kinds of enemies: those with the most health in total first, those that climb out of the ground last.</summary>
    public IReadOnlyList<CreatureType> Kinds =>
        [.. health.OrderByDescending(it => it.Value).Select(it => it.Key), .. risers];

    public static MissionEnemies From(MissionInfo mission) => new(mission);

    /// <summary>Returns the share of enemies with this peril in the waves, by health, from 0 to 1.</summary>
    public double GetShare(Peril peril)
    {
        var matching = health.Where(it => Perils.Has(UnitsManager.GetTemplate(it.Key), peril));
        return matching.Sum(it => it.Value) / Math.Max(1, health.Values.Sum());
    }

    static List<DeckItem> ParseCreatures(string wave, out int seconds)
    {
        var cards = Spawner.ParseDeckFromString(wave);
        seconds = cards.Sum(it => it.DelaySec);
        cards.RemoveAll(it => it.Type != DeckItem.ItemType.Creature);
        return cards;
    }

    void AddHealth(List<DeckItem> enemies, double times)
    {
        foreach (var enemy in enemies)
        {
            double addedHealth = times * UnitsManager.GetTemplate(enemy.CreatureType).MaxHP;
            health[enemy.CreatureType] = health.GetValueOrDefault(enemy.CreatureType) + addedHealth;
        }
    }
}
