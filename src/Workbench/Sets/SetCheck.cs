using Skelmoor.Bake;

namespace Skelmoor.Workbench;

/// <summary>Checks that the maps contain the right missions, and plays through each map in many orders.</summary>
static class SetCheck
{
    public const int OrdersToTry = 500;

    /// <summary>Checks the maps and pictures of all sets. The configuration must have been applied.</summary>
    public static void Run(Sources sources, int orderCount = OrdersToTry)
    {
        var mapFiles = MapFile.ReadAll(sources).ToDictionary(mapFile => mapFile.Set);
        foreach (int set in SetManager.AllVisibleSetsIds)
        {
            string? fault = null;
            if (!mapFiles.TryGetValue(set, out var mapFile))
                fault = "this file is missing";
            else if (mapFile.IsValid)
                fault = FindFault(mapFile, orderCount);

            if (fault != null)
                sources.Faults.Add($"{MapFile.Folder}/{set}.txt", fault);
        }

        CheckPictures(sources, "");
        CheckPictures(sources, "-map");
    }

    /// <summary>Finds pictures missing from only one set. The game would show those of the first set instead.</summary>
    static void CheckPictures(Sources sources, string folderSuffix)
    {
        string[] folders = [.. SetManager.AllVisibleSetsIds.Skip(1).Select(set => $"{KitFolder.Folder}/set{set}{folderSuffix}")];
        var picturesByName = folders.SelectMany(folder => sources.GetFiles(folder, "*.svg")).GroupBy(file => Path.GetFileName(file));
        foreach (var pictures in picturesByName.Where(it => it.Count() == folders.Length - 1))
        {
            string missingPicture = folders.Select(folder => $"{folder}/{pictures.Key}").Except(pictures).Single();
            sources.Faults.Add(missingPicture, "this file is missing, but all other sets have one");
        }
    }

    static string? FindFault(MapFile mapFile, int orderCount)
    {
        var layout = SetLayout.Read(mapFile.Map, mapFile.Missions, mapFile.BlockedGroups);
        var expected = GetMissions(mapFile.Set);
        if (expected.Count == 0)
            return "the configuration has no missions for this set";

        int[] missingIds = [.. expected.Except(layout.Missions.Keys)];
        if (missingIds.Length > 0)
            return $"mission {missingIds[0]} is missing";

        int[] foreignIds = [.. layout.Missions.Keys.Except(expected)];
        if (foreignIds.Length > 0)
            return $"mission {foreignIds[0]} doesn't belong to this set";

        foreach (var (id, coord) in layout.Missions)
        {
            foreach (var (otherId, otherCoord) in layout.Missions)
            {
                if (TileUtils.AreNeighbours(otherCoord, coord))
                    return $"missions {id} and {otherId} are adjacent";
            }
        }

        return new SetTrial(layout, GetMainMissions(mapFile.Set)).FindFault(orderCount);
    }

    public static IReadOnlyList<int> GetMissions(int set) => [.. SortMissions(set).Select(mission => mission.Id)];

    public static IReadOnlyList<int> GetMainMissions(int set) =>
        [.. SortMissions(set).Where(mission => !mission.IsAdditional).Select(mission => mission.Id)];

    /// <summary>Returns a set's missions with waves by number, but the campaign's last boss at the end.</summary>
    static IEnumerable<MissionInfo> SortMissions(int set) => GameContent.Missions
        .Where(mission => mission.SetId == set).OrderBy(mission => mission.IsCephalopodaMission);
}
