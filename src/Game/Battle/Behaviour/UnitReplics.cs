namespace Skelmoor;

/// <summary>What people say on the road, and how often. This doesn't affect the fight, so it doesn't use the battle's dice.</summary>
public sealed partial class UnitReplics
{
    /// <param name="Prefix">the text keys of the lines without their number, which starts at 0</param>
    /// <param name="Chance">that a line is said, in percent</param>
    /// <param name="TalkativeChance">the chance where the player only watches</param>
    public readonly record struct ReplicInfo(string Prefix, int Chance, int TalkativeChance)
    {
        public ReplicInfo(string prefix, int chance) : this(prefix, chance, chance) { }

        public int Count
        {
            get
            {
                int count = 0;
                while (Texts.Contains(Prefix + count))
                    count++;

                return count;
            }
        }
    }

    public static UnitReplics Instance { get; } = new();

    public IReadOnlyDictionary<ReplicType, ReplicInfo> Infos { get; } = new Dictionary<ReplicType, ReplicInfo>
    {
        [ReplicType.HumanStartPVP] = new("replic.onStartPVP", 0, 1),
        [ReplicType.HumanReload] = new("replic.onreload", 5, 10),
        [ReplicType.HumanMelee] = new("replic.onmelee", 2, 4),
        [ReplicType.HumanShoot] = new("replic.aftershot", 4, 8),
        [ReplicType.HumanDead] = new("replic.ondead", 2, 4),
        [ReplicType.HumanMeleeKill] = new("replic.onmeleekill", 3, 6),
        [ReplicType.BanditReload] = new("replic.b.onreload", 7),
        [ReplicType.BanditMelee] = new("replic.b.onmelee", 4),
        [ReplicType.BanditShoot] = new("replic.b.aftershot", 7),
        [ReplicType.BanditDead] = new("replic.b.ondead", 12),
        [ReplicType.BanditMeleeKill] = new("replic.b.onmeleekill", 4),
        [ReplicType.BanditYouShellNotPass] = new("replic.b.youShallNotPass", 100),
        [ReplicType.BanditTruckSpawner] = new("replic.b.truckSpawner", 100),
        [ReplicType.SoldierCapSpecial] = new("replic.h.soldierCap.special", 100),
        [ReplicType.Radio] = new("replic.radio", 100),
        [ReplicType.HumanConfused] = new("replic.h.confused", 100),
        [ReplicType.Berserker] = new("replic.berserker", 100),
        [ReplicType.Sorry] = new("replic.sorry", 100),

        // Only these two have such occasions, so they say their own lines.
        [ReplicType.Repair] = new("replic.h_welder.", 30),
        [ReplicType.Rescue] = new("replic.h_toadstool.", 10),
    };

    /// <summary>Picks a line for this occasion at random.</summary>
    /// <returns>null if chance decides against a line</returns>
    public string? GetReplic(ReplicType type, CreatureType speaker = CreatureType.None)
    {
        var info = Infos[type];
        var chatter = GameController.Instance.BattleEffects.Chatter;
        bool isGuaranteed = chatter.AlwaysSaysLastWords && type is (ReplicType.HumanDead or ReplicType.BanditDead);
        int chance = GameController.Instance.BattleMode.IsTalkative ? info.TalkativeChance : info.Chance;
        if (!isGuaranteed && GameRandom.Shared.Next(100) >= chance)
            return null;
        if (type is (ReplicType.HumanMelee or ReplicType.HumanShoot) && DrawUniqueLine(type, speaker) is { } uniqueLine)
            return uniqueLine;

        int count = info.Count;
        if (count > 0)
            return GetReplic(type, chatter.PickLine(type, count));

        Log.Warning("Replic not found: " + type);
        return null;
    }

    /// <summary>Picks a line that only this kind says. Null if it has none, or if the picked one has been said already.</summary>
    static string? DrawUniqueLine(ReplicType type, CreatureType speaker)
    {
        var ownLines = new ReplicInfo($"replic.{speaker}.", chance: 100);
        string key = ownLines.Prefix + GameRandom.Shared.Next(ownLines.Count);
        bool isNew = ownLines.Count > 0 && GameController.Instance.BattleEffects.Chatter.TryMarkAsSaid(type, key);
        return isNew ? Texts.Get(key) : null;
    }

    public string GetReplic(ReplicType type, int index) => Texts.Get(Infos[type].Prefix + index);
}
