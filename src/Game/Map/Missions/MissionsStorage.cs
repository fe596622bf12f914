using System.Globalization;

namespace Skelmoor;

/// <summary>All missions of the campaign. The other parts handle progress and rewards.</summary>
public sealed partial class MissionsStorage : CommonReader
{
    public const int FirstMissionId = 1;

    const string ParallaxPrefix = "MissionsParallax_";

    /// <summary>Pictures of the backdrop, from far to near.</summary>
    public enum ParallaxLayer { None, Sky, FarForest, Forest, Road }

    readonly Dictionary<(int MissionId, ParallaxLayer Layer), string> parallaxData = [];

    public static MissionsStorage Instance { get; internal set; } = new();

    public SortedDictionary<int, MissionInfo> Missions { get; private set; } = [];

    public MissionInfo FirstMission => Missions[FirstMissionId];

    public MissionsStorage() : base("mission_") { }

    public MissionInfo? GetMission(int id) => Missions.GetValueOrDefault(id);

    /// <summary>Returns the name of a layer's picture: the mission's own, or the default.</summary>
    public string GetMissionParallax(int id, ParallaxLayer layer) =>
        parallaxData.GetValueOrDefault((id, layer)) ?? GetDefaultParallax(layer);

    public static string GetDefaultParallax(ParallaxLayer layer) => layer switch
    {
        ParallaxLayer.Sky => "part0",
        ParallaxLayer.FarForest => "part1",
        ParallaxLayer.Forest => "part2",
        ParallaxLayer.Road => "road",
        _ => throw new ArgumentOutOfRangeException(nameof(layer), layer, "Unexpected layer for get default mission parallax"),
    };

    public override void ClearLoadedItems()
    {
        Missions = [];
        parallaxData.Clear();
    }

    public override bool LoadItems(ConfigValues dict)
    {
        LoadParallax(dict);

        foreach (var (key, _) in dict)
        {
            if (!key.StartsWith(ItemPrefix, StringComparison.Ordinal))
                continue;

            string number = key[ItemPrefix.Length..];
            // GetValues prefers a row whose key has this build's suffix
            if (int.TryParse(number, NumberStyles.None, CultureInfo.InvariantCulture, out int id))
                Missions.Add(id, MissionInfo.Read(id, GetValues(dict, key, warn: false)!));
        }

        if (!Missions.ContainsKey(FirstMissionId))
            dict.ReportFault(ItemPrefix + FirstMissionId, ConfigFault.Missing);

        return true;
    }

    void LoadParallax(ConfigValues dict)
    {
        foreach (int id in GetPrefixedIntArray(dict, ParallaxPrefix + "List", [], warn: true))
        {
            if (parallaxData.Keys.Any(it => it.MissionId == id))
            {
                dict.ReportFault(ParallaxPrefix + "List", $"Config invalid. Duplicated ID in MissionsParallax. ID: {id}");
                continue;
            }

            foreach (var layer in Enum.GetValues<ParallaxLayer>())
            {
                string key = $"{ParallaxPrefix}{id}_{layer}";
                string sprite = dict.GetString(key, "", TextKinds.Skyline);
                if (sprite == "")
                    continue;

                if (parallaxData.Any(it => it.Key.MissionId == id && it.Value == sprite))
                    dict.ReportFault(key, $"another layer of mission {id} shows {sprite} already", isFatal: false);

                parallaxData.Add((id, layer), sprite);
            }
        }
    }
}
