using Skelmoor.SaveGame;

namespace Skelmoor;

/// <summary>
/// The eight sets of the campaign: which one the map shows, which the player has seen, and the rewards for completing them.
/// </summary>
public sealed class SetManager() : CommonReader("set_"), ISaveable
{
    public const int MaxSetCount = 8;

    /// <summary>The first set that has to be unlocked. A hint leads the player there.</summary>
    public const int TutorialSetId = 2;

    /// <param name="OpenedTileExp">XP for each tile that opens</param>
    /// <param name="RewardStr">the reward for all its stars</param>
    /// <param name="HasCutscene">whether the set has an intro cutscene</param>
    /// <param name="MistColor">of the fog over its map</param>
    /// <param name="RoadColor">of the road in the pictures of its tiles</param>
    public sealed record SetInfo(int Id, int OpenedTileExp, string RewardStr, bool HasCutscene, Color MistColor, Color RoadColor);

    readonly SortedDictionary<int, SetInfo> infos = [];

    /// <summary>0 until a save is loaded.</summary>
    int activeSet;

    // The sets that the player has entered, was congratulated on completing, and was rewarded for.
    List<int> showedSets = [];
    List<int> showedSetCompletedMenu = [];
    List<int> claimedRewardSets = [];

    public static SetManager Instance { get; internal set; } = new();

    /// <summary>Raised when a set has been drawn on the map.</summary>
    public event Action SetChanged = delegate { };

    public static IEnumerable<int> AllVisibleSetsIds => Enumerable.Range(1, MaxSetCount);

    /// <summary>The set that the map shows. A greater number than that of the last set is reduced to it.</summary>
    /// <exception cref="InvalidOperationException">nothing has been loaded yet</exception>
    public int ActiveSet
    {
        get => activeSet == 0 ? throw new InvalidOperationException("activeSet is 0") : activeSet;
        set => activeSet = Math.Min(value, MaxSetCount);
    }

    /// <summary>The sets that the player can enter now.</summary>
    public IEnumerable<int> AvailableSets => AllVisibleSetsIds.Where(IsSetUnlocked);

    /// <summary>Whether the player has seen the list of sets.</summary>
    public bool IsViewedOnce { get; private set; }

    /// <summary>Whether the list of sets has something new, or a reward to claim.</summary>
    public bool IsRequireNotification => IsAnyNewSet() || AvailableSets.Any(IsHaveRewardForClaimNow);

    public static string GetFeatureIDbySetID(int set) => $"Feature.set_{set}";

    /// <summary>
    /// Whether the player can enter, either through the stars road, or because he has won the previous set with too few stars.
    /// </summary>
    public static bool IsSetUnlocked(int set) => !FeaturesLocker.Instance.IsLocked(GetFeatureIDbySetID(set)) || IsOpenWithoutStars(set);

    /// <summary>
    /// Whether the player may enter with too few stars, because the previous set is won. Once entered, a set stays unlocked.
    /// </summary>
    static bool IsOpenWithoutStars(int set)
    {
        if (!AreMainMissionsWon(set - 1))
            return false;

        bool lacksStars = StarsManager.Instance.Stars < GetStarsNeeded(set);
        bool wasEntered = !Instance.IsNewSet(set);
        return lacksStars || wasEntered;
    }

    /// <summary>Whether all but side missions are won.</summary>
    static bool AreMainMissionsWon(int set)
    {
        return AllVisibleSetsIds.Contains(set) && TilesStorage.Instance.GetMissions(set).All(IsWonOrOptional);

        static bool IsWonOrOptional(int id) =>
            MissionsStorage.Instance.IsMissionCompleted(id) || MissionsStorage.Instance.GetMission(id) is null or { IsAdditional: true };
    }

    /// <summary>Returns the stars at which the stars road unlocks the set, or null.</summary>
    public static int? GetStarsNeeded(int set) => StarsManager.Instance.StarsToUnlockFeature(GetFeatureIDbySetID(set));

    public int GetExpForOpenedTile(int set) => infos.GetValueOrDefault(set)?.OpenedTileExp
        ?? throw new KeyNotFoundException($"GetExpForOpenedTile(). Set not found: {set}");

    public bool SetHasCutscene(int setId) => infos[setId].HasCutscene;

    /// <summary>Returns the reward for all stars of the set.</summary>
    public QuestReward ExtractReward(int setId) => infos.TryGetValue(setId, out var info)
        ? QuestReward.Parse(info.RewardStr)
        : throw new KeyNotFoundException($"Can't get reward for set, because set not found: {setId}");

    /// <summary>Whether the player has never entered the set.</summary>
    public bool IsNewSet(int setId) => !showedSets.Contains(setId);

    public bool IsAnyNewSet() => AvailableSets.Any(IsNewSet);

    /// <summary>Returns the last unlocked set that is new to the player. Throws if there is none.</summary>
    public int GetLastNewSet() => AvailableSets.Last(IsNewSet);

    /// <summary>Whether a hint should lead the player to <see cref="TutorialSetId"/>.</summary>
    public bool IsTutorialActive() => IsNewSet(TutorialSetId) && IsSetUnlocked(TutorialSetId);

    /// <summary>Whether the active set is finished, and the player can go on in a later one.</summary>
    public bool IsLaterSetWaiting() => AvailableSets.Any(IsWaiting);

    /// <summary>Whether the active set is finished, and this later one isn't.</summary>
    public bool IsWaiting(int set) => set > ActiveSet && AreMainMissionsWon(ActiveSet) && !AreMainMissionsWon(set);

    public void MarkAsViewedOnce() => IsViewedOnce = true;

    /// <summary>Remembers that the player has entered the set.</summary>
    public void MarkSetAsShowed(int setId) => AddOnce(showedSets, setId);

    public void MarkSetCompletedMenuAsShowed(int setId) => AddOnce(showedSetCompletedMenu, setId);

    public bool WasSetCompletedMenuShowed(int setId) => showedSetCompletedMenu.Contains(setId);

    public static bool IsSetHaveMaxEarnedStars(int setId) =>
        MissionsStorage.Instance.GetEarnedStars(setId) == MissionsStorage.GetMaxStars(setId);

    public bool IsSetRewardClaimed(int setId) => claimedRewardSets.Contains(setId);

    public bool IsHaveRewardForClaimNow(int setId) => setId <= MaxSetCount && !IsSetRewardClaimed(setId) && IsSetHaveMaxEarnedStars(setId);

    /// <summary>Marks the reward as claimed. The caller gives it.</summary>
    public void ClaimReward(int setId)
    {
        if (!IsHaveRewardForClaimNow(setId))
            throw new InvalidOperationException("Haven't reward for claim from set id: " + setId);

        claimedRewardSets.Add(setId);
    }

    public void RaiseSetChanged() => Log.SafeInvoke(SetChanged);

    static void AddOnce(List<int> list, int setId)
    {
        if (!list.Contains(setId))
            list.Add(setId);
    }

    public Color MistColor => infos[ActiveSet].MistColor;

    public Color RoadColor => infos[ActiveSet].RoadColor;

    public override void ClearLoadedItems() => infos.Clear();

    public override bool LoadItems(ConfigValues dict)
    {
        foreach (int id in AllVisibleSetsIds)
        {
            if (GetValues(dict, ItemPrefix + id, warn: false) is not { } row)
            {
                dict.ReportFault(ItemPrefix + id, $"Failed to load set {id} from config");
                continue;
            }

            infos[id] = new SetInfo(
                id, row.GetInt("OpenedTileExp", 1, min: 0), row.GetString("Reward", "", TextKinds.Reward),
                row.GetBool("HasCutscene", false), row.GetParsed("MistColor", Colors.Parse, defaultValue: "22192d", kind: "colour"),
                row.GetParsed("RoadColor", Colors.Parse, defaultValue: "5b5460", kind: "colour"));
        }

        return true;
    }

    /// <summary>Subscribes to loaded saves, to check which rewards still count as claimed.</summary>
    public void Init() => SaveGameService.Instance.LoadedMultiple += _ => CheckRewardClaimedState();

    /// <summary>Lets the player earn a set's reward again if missions have been added to the set.</summary>
    void CheckRewardClaimedState() => claimedRewardSets.RemoveAll(set => !IsSetHaveMaxEarnedStars(set));

    public void OnSave(ISaver saverLocal, ISaver saverServer)
    {
        saverServer.SaveItem("SetManager.ActiveSet", ActiveSet);
        saverServer.SaveItem("SetManager.IsViewedOnce", IsViewedOnce);
        saverServer.SaveItem("SetManager.ShowedSets", string.Join('_', showedSets));
        saverServer.SaveItem("SetManager.ShowedSetCompletedMenu", string.Join('_', showedSetCompletedMenu));
        saverServer.SaveItem("SetManager.ClaimedRewardSets", string.Join('_', claimedRewardSets));
    }

    public void CleanupBeforeOnLoad() { }

    public void OnLoad(ILoader loaderLocal, ILoader loaderServer)
    {
        ActiveSet = Math.Max(1, loaderServer.LoadItem("SetManager.ActiveSet", 1));
        IsViewedOnce = loaderServer.LoadItem("SetManager.IsViewedOnce", false);
        showedSets = ReadSets(loaderServer, "SetManager.ShowedSets");
        showedSetCompletedMenu = ReadSets(loaderServer, "SetManager.ShowedSetCompletedMenu");
        claimedRewardSets = ReadSets(loaderServer, "SetManager.ClaimedRewardSets");
    }

    static List<int> ReadSets(ILoader loader, string itemName) =>
        [.. SavedLists.ParseInts(loader.LoadItem(itemName, ""), '_').Where(AllVisibleSetsIds.Contains)];
}
