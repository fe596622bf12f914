using System.Text.Json.Nodes;
using Skelmoor.SaveGame;

namespace Skelmoor;

/// <summary>The player's progress. The reward for a win is stored here, even across a restart, until the map gives it.</summary>
public sealed partial class MissionsStorage : IPlayerProgress
{
    public const int MaxStars = 3;

    /// <summary>Bus health in percent needed for two and three stars.</summary>
    public const int StarsFirstBorder = 30, StarsSecondBorder = 100;

    /// <summary>Means that no mission of a set has been played yet.</summary>
    const int NotPlayed = -1;

    /// <param name="newStarsRecord">the most stars earned there so far, including this win</param>
    public delegate void MissionWonDelegate(int missionId, int stars, int oldStarsRecord, int newStarsRecord);

    SortedDictionary<int, MissionData> missionsData = [];

    /// <summary>The last mission played in each set, or <see cref="NotPlayed"/>.</summary>
    SortedDictionary<int, int> lastPlayedMissionIds = [];

    public event MissionWonDelegate MissionWon = delegate { };

    /// <summary>Raised after each battle, won or not, with the mission's id.</summary>
    public event Action<int> MissionAttemptAdded = delegate { };

    // Mission ids; 0 for none.

    /// <summary>The mission that was most recently won for the first time.</summary>
    public int LastFirstWonMissionId { get; private set; }

    /// <summary>The last mission won with all stars.</summary>
    public int LastMaxStarsMissionId { get; private set; }

    public int LastWonMissionId { get; private set; }

    /// <summary>The won mission whose reward hasn't been given yet; 0 for none.</summary>
    public int MissionIdToGiveReward { get; set; }

    /// <summary>Indices of the pending reward's items; null if no reward is pending.</summary>
    public List<int>? ItemIndicesToGiveAfterMission { get; set; }

    /// <summary>Whether the pending reward includes the contents of the vehicle on the road.</summary>
    public bool NeedGiveExtraCarReward { get; set; }

    public IEnumerable<MissionData> AllMissionsData => missionsData.Values;

    /// <summary>The last mission played in the active set.</summary>
    public int LastPlayedMissionId
    {
        get => lastPlayedMissionIds[SetManager.Instance.ActiveSet];
        set => lastPlayedMissionIds[SetManager.Instance.ActiveSet] = value;
    }

    /// <exception cref="KeyNotFoundException">there is no such mission</exception>
    public MissionData this[int missionId] =>
        GetMissionData(missionId) ?? throw new KeyNotFoundException("Mission Data not found! Mission Id: " + missionId);

    /// <summary>Returns the player's record of a mission; null if there is no such mission.</summary>
    public MissionData? GetMissionData(int missionId) => missionsData.GetValueOrDefault(missionId);

    public int GetStarCount(int missionId) => this[missionId].Stars;

    public bool IsMissionCompleted(int missionId) => GetMissionData(missionId) is { Wins: > 0 };

    public int GetMissionsWonCount() => missionsData.Values.Count(data => data.Wins > 0);

    /// <summary>Whether the player has too few stars for the mission.</summary>
    public static bool IsMissionLocked(MissionInfo mission) => FeaturesLocker.Instance.IsLocked(mission.FeatureID, defaultResult: false);

    public int GetEarnedStars(int set) => TilesStorage.Instance.GetMissions(set).Sum(GetStarCount);

    public static int GetMaxStars(int set) => MaxStars * TilesStorage.Instance.GetMissions(set).Count();

    /// <summary>How many stars of all sets the player hasn't earned yet.</summary>
    public int StarsLeft => SetManager.AllVisibleSetsIds.Sum(set => GetMaxStars(set) - GetEarnedStars(set));

    /// <summary>Returns 3 stars from the second border on, 2 from the first, otherwise 1.</summary>
    public static int GetStars(int percent, int secondBorder, int firstBorder)
    {
        if (percent >= secondBorder)
            return 3;

        return percent >= firstBorder ? 2 : 1;
    }

    /// <summary>Returns how many stars a win is worth.</summary>
    public static int GetStarCountForBusHP(float busHealthPercent, MissionInfo mission)
    {
        // rounded down, so that 99.9 doesn't count as 100
        int percent = (int)busHealthPercent;
        if (mission.IsMissionWithGuaranteedBusDamage)
            return percent >= 1 ? MaxStars : 1;

        return GetStars(percent, StarsSecondBorder, StarsFirstBorder);
    }

    /// <summary>Takes the mission's fuel. Returns false if there isn't enough, or if a rank's reward must be claimed first.</summary>
    public static bool TryPayFuel(MissionInfo mission)
    {
        if (RankStorage.Instance.NeedTakeReward || StaminaManager.Instance.Stamina < mission.FuelPrice)
            return false;

        StaminaManager.Instance.Remove(mission.FuelPrice);
        return true;
    }

    /// <summary>Records a win and its pending reward, and saves.</summary>
    public void AddMissionWin(int missionId, int stars)
    {
        var data = this[missionId];
        int oldRecord = data.Stars;

        MissionIdToGiveReward = missionId;
        LastWonMissionId = missionId;
        if (data.Wins == 0)
            LastFirstWonMissionId = missionId;
        if (stars == MaxStars)
            LastMaxStarsMissionId = missionId;

        data.AddWin(stars);
        Log.SafeInvoke(MissionAttemptAdded, missionId);
        TilesStorage.Instance.CellCollection.AddTappedTileByMissionId(missionId);
        TutorialStorage.Instance.UpdateTutorial(TutorialStorage.TutorialStartMissionKey, missionId);

        if (data.Stars > oldRecord)
            StarsManager.Instance.CalcStars(cheatStarsAdded: false, raiseEvent: true);
        if (stars >= MaxStars)
            AchievementService.Instance.Post(Achievement.Win3Stars, 1);

        Log.SafeInvoke(() => MissionWon(missionId, stars, oldRecord, data.Stars));
        SaveGameService.Instance.SaveUserData("Mission Won");
    }

    /// <summary>Records an attempt that was lost or left early, and saves.</summary>
    public void AddMissionLossOrExit(int missionId)
    {
        MissionIdToGiveReward = 0;
        this[missionId].AddAttempt();
        Log.SafeInvoke(MissionAttemptAdded, missionId);
        SaveGameService.Instance.SaveUserData("Mission Loss or Exit");
    }

    public void OnSave(ISaver saverLocal, ISaver saverServer)
    {
        saverServer.SaveItem("Missions.LastFirstWonMissionId", LastFirstWonMissionId);
        saverServer.SaveItem("Missions.LastMaxStarsMissionId", LastMaxStarsMissionId);
        saverServer.SaveItem("Missions.LastWonMissionId", LastWonMissionId);
        saverServer.SaveItem("Missions.MissionIdToGiveReward", MissionIdToGiveReward);
        saverServer.SaveItem("Missions.NeedGiveExtraCarReward", NeedGiveExtraCarReward);
        saverServer.SaveItem("Missions.ItemIndicesToGiveAfterMission",
            ItemIndicesToGiveAfterMission == null ? null : SavedLists.ToJson(ItemIndicesToGiveAfterMission));
        saverServer.SaveItem("Missions.LastPlayedMissionIds", string.Join(' ', lastPlayedMissionIds.Values));
        // in spite of its name, this lists all missions, locked or not; only older versions read it
        saverServer.SaveItem("Missions.IsUnlocked_lst", string.Join(',', missionsData.Keys));

        foreach (var data in missionsData.Values)
            data.Save(saverServer);
    }

    public void CleanupBeforeOnLoad()
    {
        missionsData = [];
        lastPlayedMissionIds = [];
    }

    /// <summary>Drops missions that no longer exist, and starts new ones without progress.</summary>
    public void OnLoad(ILoader loaderLocal, ILoader loaderServer)
    {
        LastFirstWonMissionId = loaderServer.LoadItem("Missions.LastFirstWonMissionId", 0);
        LastMaxStarsMissionId = loaderServer.LoadItem("Missions.LastMaxStarsMissionId", 0);
        LastWonMissionId = loaderServer.LoadItem("Missions.LastWonMissionId", 0);
        MissionIdToGiveReward = loaderServer.LoadItem("Missions.MissionIdToGiveReward", 0);
        NeedGiveExtraCarReward = loaderServer.LoadItem("Missions.NeedGiveExtraCarReward", false);

        var indices = loaderServer.LoadItem("Missions.ItemIndicesToGiveAfterMission", (JsonArray?)null);
        ItemIndicesToGiveAfterMission = indices == null ? null : [.. SavedLists.FromJson<int>(indices)];

        var lastPlayedIds = SavedLists.ParseInts(loaderServer.LoadItem("Missions.LastPlayedMissionIds", ""), ' ');
        for (int set = 1; set <= SetManager.MaxSetCount; set++)
            lastPlayedMissionIds[set] = set <= lastPlayedIds.Count ? lastPlayedIds[set - 1] : NotPlayed;

        foreach (int id in Missions.Keys)
            missionsData[id] = MissionData.Load(id, loaderServer);
    }
}
