using System.Text.Json.Nodes;
using Skelmoor.SaveGame;

namespace Skelmoor;

/// <summary>A summary of a profile, for the player to recognize it and for the sync to compare progress.</summary>
public sealed class SaveData : IComparable<SaveData>
{
    const string StarsPrefix = "Missions.Stars.";

    public SaveData(JsonObject serverJson)
    {
        ServerJson = serverJson;

        ILoader profile = SaveGameJsonLoader.FromServerJsonObject(serverJson);
        Prem = profile.LoadItem(MoneyManager.GetSaveKey(InGameCurrencies.Prem), 0);
        Coins = profile.LoadItem(MoneyManager.GetSaveKey(InGameCurrencies.Coins), 0);

        var missions = serverJson.Select(item => item.Key)
            .Where(key => key.StartsWith(StarsPrefix, StringComparison.Ordinal)).ToList();
        Missions = missions.Count;
        Stars = missions.Sum(key => profile.LoadItem(key, 0));

        string? units = profile.LoadItem("UnitsManager.OwnedUnits", (string?)null);
        // the item's name in older saves
        units ??= profile.LoadItem("UnitsManager.ClaimedUnits", "");
        Units = SavedLists.ParseStrings(units, ' ').Length;

        XP = profile.LoadItem("RankStorage.xp", 0);
        (RankPercent, PlayerLevel) = RankStorage.Instance.GetPlayerXpInfo(XP);
        UserId = profile.LoadItem("SyncManager.userId", "") ?? "";
        LastPlayed = profile.LoadItem(TimeManager.LocalDateKey, out DateTime date, default) ? date : null;
    }

    public JsonObject ServerJson { get; }
    public int Prem { get; }
    public int Coins { get; }
    public int Missions { get; }
    public int Stars { get; }
    public int Units { get; }
    public int XP { get; }
    public int PlayerLevel { get; }

    /// <summary>The progress to the next rank, from 0 to 1.</summary>
    public float RankPercent { get; }

    public string UserId { get; }

    /// <summary>When the profile was last played, in local time; null if unknown.</summary>
    public DateTime? LastPlayed { get; private init; }

    /// <summary>Whether the profile has any progress to lose.</summary>
    public bool HasProgress => Missions > 0 || XP > 0;

    /// <summary>The values by which profiles are compared, the hardest to regain first.</summary>
    (int, int, int, int, int, int) SortKey => (Units, XP, Missions, Stars, Prem, Coins);

    /// <summary>Returns the current progress on this machine.</summary>
    public static SaveData FromThisMachine()
    {
        var profile = new SaveGameJsonSaver();
        ISaveable[] owners = [MoneyManager.Instance, MissionsStorage.Instance, UnitsManager.Instance, RankStorage.Instance];
        // The default saver discards the local items.
        foreach (var owner in owners)
            owner.OnSave(SaveGameSavers.Default, profile);

        return new SaveData(profile.JsonObject) { LastPlayed = TimeManager.Default.LastPlayed };
    }

    public int CompareTo(SaveData? other) => other == null ? 1 : Math.Sign(SortKey.CompareTo(other.SortKey));

    public override string ToString() =>
        $"Units:{Units} PlayerLevel:{PlayerLevel} XP:{XP} Missions:{Missions} Stars:{Stars} Prem:{Prem} Coins:{Coins} UserId:{UserId}";
}
