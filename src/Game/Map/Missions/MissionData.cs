using System.Text.Json.Nodes;
using Skelmoor.SaveGame;

namespace Skelmoor;

/// <summary>The player's progress in one mission.</summary>
public sealed class MissionData(int id)
{
    readonly List<string> openedCars = [];
    readonly List<int> givenRewardItems = [];

    public int Id { get; } = id;

    /// <summary>The most stars earned in a single win.</summary>
    public int Stars { get; private set; }
    public int Wins { get; private set; }

    /// <summary>Battles fought, won or not.</summary>
    public int Attempts { get; private set; }

    /// <summary>Vehicles that the player has emptied, which stay open.</summary>
    public IReadOnlyList<string> OpenedCars => openedCars;

    /// <summary>Indices of the found items in the mission's row. Each can be found only once.</summary>
    public IReadOnlyList<int> GivenRewardItems => givenRewardItems;

    public void AddWin(int stars)
    {
        Wins++;
        Attempts++;
        Stars = Math.Max(Stars, stars);
    }

    public void AddAttempt() => Attempts++;

    public void SetExtraCarOpen(string name)
    {
        if (name != "" && !openedCars.Contains(name))
            openedCars.Add(name);
    }

    public void SetGivenRewardItem(int index)
    {
        if (!givenRewardItems.Contains(index))
            givenRewardItems.Add(index);
    }

    /// <summary>Saves only non-default values, because most missions haven't been played yet.</summary>
    internal void Save(ISaver saver)
    {
        SaveCount(saver, $"Missions.Stars.{Id}", Stars);
        SaveCount(saver, $"Missions.Wins.{Id}_acc", Wins);
        SaveCount(saver, $"Missions.Attempts.{Id}_acc", Attempts);

        if (openedCars.Count > 0)
            saver.SaveItem($"Missions.OpenedCars.{Id}_lst", string.Join(',', openedCars));
        if (givenRewardItems.Count > 0)
            saver.SaveItem($"Missions.GivenRewardItems.{Id}", SavedLists.ToJson(givenRewardItems));
    }

    static void SaveCount(ISaver saver, string item, int count)
    {
        if (count != 0)
            saver.SaveItem(item, count);
    }

    internal static MissionData Load(int id, ILoader loader)
    {
        var data = new MissionData(id)
        {
            Stars = Math.Clamp(loader.LoadItem($"Missions.Stars.{id}", 0), 0, MissionsStorage.MaxStars),
            Wins = loader.LoadItem($"Missions.Wins.{id}_acc", 0),
            Attempts = loader.LoadItem($"Missions.Attempts.{id}_acc", 0),
        };
        data.openedCars.AddRange(SavedLists.ParseStrings(loader.LoadItem($"Missions.OpenedCars.{id}_lst", ""), ','));
        data.givenRewardItems.AddRange(SavedLists.FromJson<int>(loader.LoadItem($"Missions.GivenRewardItems.{id}", (JsonArray?)null)));

        return data;
    }
}
