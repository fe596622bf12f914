namespace Skelmoor;

/// <summary>Who waits at a mission's road, as its row says, and how much of the crowd each kind is.</summary>
public sealed class RoadCrowd
{
    readonly Dictionary<CreatureType, double> health = [];
    readonly IEnumerable<CreatureType> risers;

    RoadCrowd(MissionInfo mission)
    {
        var main = CreaturesIn(mission.ZombieMainWave, out int pauses);
        // it comes round again until the time is up
        double rounds = Math.Max(1, (double)mission.MissionTimeSeconds / Math.Max(1, pauses));
        Count(main, rounds);
        string ahead = SpeakingBanditCap.WaitsAt(mission) ? nameof(CreatureType.b_cap) : mission.ZombieStartWave;
        string inVan = ExtraCarsManager.IsEmptied(mission) ? "" : mission.ExtraCarInfo.ExtraWave;
        foreach (string wave in new[] { ahead, mission.ZombieFinalWave, inVan })
            Count(CreaturesIn(wave, out _), 1);
        risers = CreaturesIn(mission.SpawnUnderTheRoad, out _).Select(static it => it.CreatureType).Except(health.Keys);
    }

    /// <summary>Those who make up most of the crowd come first, those who climb out of the road last.</summary>
    public IReadOnlyList<CreatureType> Kinds =>
        [.. health.OrderByDescending(static it => it.Value).Select(static it => it.Key), .. risers];

    public static RoadCrowd Of(MissionInfo mission) => new(mission);

    /// <summary>Of the health on this road, from 0 to 1.</summary>
    public double ShareOf(Peril peril) =>
        health.Where(it => Perils.Has(TemplateOf(it.Key), peril)).Sum(static it => it.Value) / Math.Max(1, health.Values.Sum());

    static CreatureTemplate TemplateOf(CreatureType type) => UnitsManager.Instance.GetCreature(type)!;

    static List<DeckItem> CreaturesIn(string wave, out int pauses)
    {
        var cards = Spawner.ParseDeckFromString(wave);
        pauses = cards.Sum(static it => it.DelaySec);
        cards.RemoveAll(static it => it.Type != DeckItem.ItemType.Creature);
        return cards;
    }

    void Count(List<DeckItem> enemies, double times)
    {
        foreach (var enemy in enemies)
            health[enemy.CreatureType] = health.GetValueOrDefault(enemy.CreatureType) + times * TemplateOf(enemy.CreatureType).MaxHP;
    }
}
