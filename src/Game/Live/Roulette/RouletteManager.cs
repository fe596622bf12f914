using Skelmoor.SaveGame;

namespace Skelmoor;

/// <summary>
/// The rules of the daily wheel: one spin per calendar day in the player's time zone. The prize is picked before the wheel turns, and saved
/// until it has been given.
/// </summary>
public sealed class RouletteManager() : CommonReader("roulette_"), ISaveable
{
    public const DropManager.RandomSeed RandomSeed = DropManager.RandomSeed.Roulette;
    public const int UndefinedID = -1, SegmentsCount = 12;
    public const float AnglePerSegment = 360f / SegmentsCount;
    public const string FeatureID = "Feature.Roulette";

    /// <summary>The sum of all weights. Each of them is a chance in percent.</summary>
    const int TotalWeight = 100;

    /// <summary>How far from the middle of the segment the pointer may stop, in degrees.</summary>
    const float MaxDelta = 12;

    const string IdKey = "RouletteManager.NextWinRewardID", DeltaKey = "RouletteManager.NextWinRewardRandomDelta";
    const string DateKey = "RouletteManager.LastLaunchDate";

    public static RouletteManager Instance { get; } = new();

    public event Action FeatureAvailableChanged = delegate { };

    /// <summary>Whether the wheel can be spun, or a prize is still pending.</summary>
    public bool IsFeatureAvailable { get; private set; }

    public PossibleRewards RewardsConfig { get; } = new("rouletteReward", new SimpleRewardGenerator());

    /// <summary>The number of the picked prize, from 1.</summary>
    public int NextWinRewardID { get; private set; } = UndefinedID;

    /// <summary>How far from the middle of the prize's segment the pointer will stop, in degrees.</summary>
    public float NextWinRewardRandomDelta { get; private set; }

    /// <summary>When the wheel was last spun, in the player's local time.</summary>
    public DateTime? LastLaunchDate { get; private set; }

    public bool IsRewardPending => NextWinRewardID != UndefinedID;

    /// <summary>Starts updating <see cref="IsFeatureAvailable"/> when something it depends on changes.</summary>
    public void Init()
    {
        ConfigAndDateLoader.Instance.NTPDateChanged += _ => CheckFeatureAvailable();
        ConfigAndDateLoader.Instance.Loaded += CheckFeatureAvailable;
        FeaturesLocker.Instance.FeatureLockingChanged[FeaturesLocker.FeatureTypes.Roulette] += _ => CheckFeatureAvailable();
        SaveGameService.Instance.LoadedMultiple += _ => CheckFeatureAvailable();
    }

    public override bool LoadItems(ConfigValues dict)
    {
        RewardsConfig.LoadItems(dict);
        int weight = RewardsConfig.Data.Sum(row => row.Weight);
        if (weight != TotalWeight)
            dict.ReportFault($"{RewardsConfig.ItemPrefix}1", $"the weights add up to {weight} instead of {TotalWeight}", isFatal: false);

        if (RewardsConfig.Data.Count != SegmentsCount)
            throw new InvalidDataException("RouletteManager.RewardsConfig.Count != 12");

        return true;
    }

    public override void ClearLoadedItems() => RewardsConfig.ClearLoadedItems();

    bool GetFeatureAvailable() => IsRewardPending || (!WasSpunToday() && !FeaturesLocker.Instance.IsLocked(FeatureID));

    bool WasSpunToday()
    {
        if (LastLaunchDate is not { } last)
            return false;

        var today = TimeManager.Instance.LocalDate;
        if (last > today)
        {
            // The clock was ahead when this date was saved. StoredDate corrects it, but in universal time.
            var zone = TimeUtils.TimezoneOffset;
            var launch = last - zone;
            last = StoredDate.CorrectFutureStart(ref launch, today - zone) + zone;
            LastLaunchDate = launch + zone;
        }

        return TimeManager.DayIndexByDate(last) >= TimeManager.DayIndexByDate(today);
    }

    void CheckFeatureAvailable()
    {
        bool isGameReady = SaveGameService.Instance.IsLoaded && ConfigAndDateLoader.Instance.IsDateLoadedOnce;
        if (!isGameReady || GetFeatureAvailable() == IsFeatureAvailable)
            return;

        IsFeatureAvailable = !IsFeatureAvailable;

        // Not when the wheel becomes available, because that also happens at every start of the game.
        if (!IsFeatureAvailable)
            SpecialQuestManager.Instance.RouletteQuest.ResetQuest();

        Log.SafeInvoke(FeatureAvailableChanged);
    }

    /// <summary>Picks a random prize, and how far from the middle of its segment the pointer stops.</summary>
    public void SelectNextReward()
    {
        NextWinRewardID = RewardsConfig.GenerateOne(RandomSeed).ID;
        CheckFeatureAvailable();
        DebugUtils.Log("Selected reward:", NextWinRewardID);
        NextWinRewardRandomDelta = DropManager.Instance.RandomFloat(-MaxDelta, MaxDelta, RandomSeed);
    }

    public void SetLastLaunchNow()
    {
        LastLaunchDate = TimeManager.Instance.LocalDate;
        CheckFeatureAvailable();
    }

    public void ClearNextReward()
    {
        NextWinRewardID = UndefinedID;
        NextWinRewardRandomDelta = 0;
        CheckFeatureAvailable();
    }

    public int NextRewardIDToSegmentIndex() => GetPendingID(nameof(NextRewardIDToSegmentIndex)) - 1;

    /// <summary>Returns by how many segments the wheel must turn to bring the picked prize to the pointer.</summary>
    public int NextRewardIDToRotationParts() => SegmentsCount - GetPendingID(nameof(NextRewardIDToRotationParts));

    int GetPendingID(string caller)
    {
        if (!IsRewardPending)
            throw new InvalidOperationException($"RouletteManager.{caller}(): NextWinRewardID is UndefinedID");

        return NextWinRewardID;
    }

    /// <summary>Returns the angle that brings the picked prize to the pointer, in degrees.</summary>
    public float GetDestinationAngleForNextReward(int fullRotationsCount) =>
        (NextRewardIDToRotationParts() + SegmentsCount * fullRotationsCount + 0.5f) * AnglePerSegment + NextWinRewardRandomDelta;

    public void OnSave(ISaver saverLocal, ISaver saverServer)
    {
        saverServer.SaveItem(IdKey, NextWinRewardID);
        saverServer.SaveItem(DeltaKey, NextWinRewardRandomDelta);
        if (LastLaunchDate is { } date)
            saverServer.SaveItem(DateKey, date);
    }

    public void CleanupBeforeOnLoad()
    {
        NextWinRewardID = UndefinedID;
        NextWinRewardRandomDelta = 0;
        LastLaunchDate = null;
    }

    public void OnLoad(ILoader loaderLocal, ILoader loaderServer)
    {
        int id = loaderServer.LoadItem(IdKey, UndefinedID);
        NextWinRewardID = id is >= 1 and <= SegmentsCount ? id : UndefinedID;
        NextWinRewardRandomDelta = loaderServer.LoadItem(DeltaKey, 0f);
        LastLaunchDate = loaderServer.LoadItem(DateKey, out DateTime date, default) ? date : null;
    }
}
