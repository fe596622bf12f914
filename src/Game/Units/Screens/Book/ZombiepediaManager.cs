using System.Text.Json.Nodes;
using Skelmoor.SaveGame;
using Content = Skelmoor.ZombiepediaInitInfo.Content;

namespace Skelmoor;

/// <summary>
/// The encyclopedia of enemies: which ones the player has met and read about, how many have been killed, the open page, and the total
/// playing time.
/// </summary>
public sealed class ZombiepediaManager : ISaveable
{
    const string ManagerPrefix = "ZombiepediaManager.";
    const string FoundKey = ManagerPrefix + "UnitsInBookJson";
    const string LastPageKey = ManagerPrefix + "LastPage";
    const string KilledKey = ManagerPrefix + "KilledUnitsJson";
    const string TimeKey = ManagerPrefix + "TimeSurvived", NotVisitedKey = ManagerPrefix + "NotVisitedUnitsJson";

    readonly SortedDictionary<CreatureType, int> killedUnits = [];
    HashSet<CreatureType> foundUnits = [], notVisitedUnits = [];
    TimeSpan timeSurvived;

    /// <summary>When <see cref="timeSurvived"/> was last updated, by <see cref="Clock.PlayerTime"/>.</summary>
    double lastPlayerTime;

    bool isPaused;

    /// <summary>The set in which each creature first appears; null until it is needed.</summary>
    Dictionary<CreatureType, int>? firstSets;

    public static ZombiepediaManager Instance { get; } = new();

    public event Action NotVisitedUnitsChanged = delegate { };

    /// <summary>Raised when a kind of enemy is met for the first time.</summary>
    public event Action<CreatureType> UnitFound = delegate { };

    /// <summary>The left page of the open spread.</summary>
    public int LastPage { get; private set; }

    /// <summary>The enemies whose new pages the player hasn't looked at yet.</summary>
    public IReadOnlySet<CreatureType> NotVisitedUnits => notVisitedUnits;

    public bool HaveNotVisitedUnits => notVisitedUnits.Count > 0;

    /// <summary>The number of enemies that the player has met.</summary>
    public int UnitsUnlockedCount => foundUnits.Count;

    public static int UnitsTotalCount => ZombiepediaUnits.Count();
    public int UnitsKilled => killedUnits.Values.Sum();

    /// <summary>The total playing time, without pauses in the background and the time that the machine was asleep.</summary>
    public TimeSpan TimeSurvived
    {
        get => isPaused ? timeSurvived : timeSurvived + TimeSpan.FromSeconds(Clock.PlayerTime - lastPlayerTime);
        set
        {
            timeSurvived = value;
            lastPlayerTime = Clock.PlayerTime;
        }
    }

    /// <summary>The kinds in the book, in the order of their pages.</summary>
    static IEnumerable<CreatureType> ZombiepediaUnits => UnitsManager.Instance.Creatures.Where(it => IsZombiepediaUnit(it.UnitId))
        .OrderBy(it => (it.PresentationOrderId, it.UnitId)).Select(it => it.UnitId);

    public static bool IsZombiepediaUnit(CreatureType type) =>
        UnitsManager.IsEvilUnit(type) && UnitsManager.Instance.GetCreature(type) is { PresentationOrderId: not 0 };

    public void Init()
    {
        Events.Instance.AppearedOnBattlefield += behaviour => TryRegisterUnit(behaviour.CreatureType);
        Events.Instance.UnitKilled += unit => AddKill(unit.CreatureType);
        Game.Instance.ApplicationPaused += () => SetPaused(true);
        Game.Instance.ApplicationResumed += () => SetPaused(false);
        SaveGameService.Instance.LoadedMultiple += _ => CheckForPlayingBeforeZombiepediaFeatureAdded();
    }

    void SetPaused(bool paused)
    {
        // Store the time so far before the clock stops or continues.
        var soFar = TimeSurvived;
        TimeSurvived = soFar;
        isPaused = paused;
    }

    /// <summary>Adds an enemy to the book when it is seen for the first time.</summary>
    public void TryRegisterUnit(CreatureType type)
    {
        if (!IsZombiepediaUnit(type) || !foundUnits.Add(type))
            return;

        notVisitedUnits.Add(type);
        Log.SafeInvoke(NotVisitedUnitsChanged);
        Log.SafeInvoke(UnitFound, type);
    }

    /// <summary>Puts all zombies into the book, for developers.</summary>
    public void UnlockAllZombies() => ZombiepediaUnits.ToList().ForEach(TryRegisterUnit);

    internal void AddKill(CreatureType type)
    {
        if (IsZombiepediaUnit(type))
            killedUnits[type] = killedUnits.GetValueOrDefault(type) + 1;
    }

    /// <returns>-1 for a kind without a page</returns>
    public int GetKills(CreatureType type) => IsZombiepediaUnit(type) ? killedUnits.GetValueOrDefault(type) : -1;

    /// <summary>Fills the book for saves from before it existed, with the waves of all missions tried.</summary>
    internal void CheckForPlayingBeforeZombiepediaFeatureAdded()
    {
        if (foundUnits.Count > 0 || StarsManager.Instance.Stars is null or < 1)
            return;

        var missions = MissionsStorage.Instance;
        var cards =
            from mission in missions.Missions.Values
            where missions.GetMissionData(mission.Id) is { Attempts: > 0 }
            from wave in new[] { mission.ZombieStartWave, mission.ZombieMainWave, mission.ZombieFinalWave }
            from card in Spawner.ParseDeckFromString(wave)
            select card.CreatureType;
        foreach (var type in cards)
            TryRegisterUnit(type);
    }

    /// <summary>Returns the set in which the creature first appears; 1 if it isn't in any wave.</summary>
    public int GetFirstSet(CreatureType type)
    {
        firstSets ??= FindFirstSets();
        return firstSets.GetValueOrDefault(type, 1);
    }

    static Dictionary<CreatureType, int> FindFirstSets()
    {
        var setByType = new Dictionary<CreatureType, int>();
        foreach (var mission in MissionsStorage.Instance.Missions.Values.OrderBy(it => it.Id))
        {
            // The hundreds of a mission's id are its set, except for the first mission, whose id is 1.
            int set = Math.Max(1, mission.Id / 100);
            foreach (string wave in new[] { mission.ZombieStartWave, mission.ZombieMainWave, mission.ZombieFinalWave })
            {
                foreach (var card in Spawner.ParseDeckFromString(wave))
                    setByType.TryAdd(card.CreatureType, set);
            }
        }

        return setByType;
    }

    /// <summary>Returns all pages. The closing page follows the last enemy that was found. Pages after it can't be reached.</summary>
    public List<ZombiepediaInitInfo> GetAllPages()
    {
        var enemyPages = ZombiepediaUnits.Select((type, i) => new ZombiepediaInitInfo(GetContent(type), type, i + 1));
        List<ZombiepediaInitInfo> pages = [new(Content.FirstPage), .. enemyPages];
        int lastFoundIndex = Math.Max(0, pages.FindLastIndex(page => foundUnits.Contains(page.UnitType)));
        // A page's number is its index.
        pages.InsertRange(lastFoundIndex + 1, [new(Content.LastPage), new(Content.Common, PageNumber: lastFoundIndex + 2)]);
        return pages;
    }

    Content GetContent(CreatureType type)
    {
        if (!foundUnits.Contains(type))
            return Content.Unknown;

        return UnitsManager.IsBoss(type) ? Content.BossPage : Content.Unit;
    }

    /// <summary>The left page of the spread with the closing page.</summary>
    public int FinalLeftPage => GetLeftPage(GetAllPages().FindIndex(page => page.ContentType == Content.LastPage));

    /// <summary>Whether the book is open at its first page.</summary>
    public bool FirstPageReached() => LastPage < 1;

    public bool LastPageReached() => LastPage >= FinalLeftPage;

    /// <summary>Returns the left page of the first spread with a new enemy; -1 if there is none.</summary>
    public int GetNewUnitPage()
    {
        int index = GetAllPages().FindIndex(page => notVisitedUnits.Contains(page.UnitType));
        return index < 0 ? -1 : GetLeftPage(index);
    }

    static int GetLeftPage(int page) => page - page % 2;

    /// <summary>Opens the book at the nearest available page. Its enemies no longer count as new.</summary>
    public void NavigateToPage(int page)
    {
        LastPage = GetLeftPage(Math.Clamp(page, 0, FinalLeftPage));
        foreach (var shownPage in GetAllPages().Skip(LastPage).Take(2))
            MarkUnitAsVisited(shownPage.UnitType);
    }

    public void MarkUnitAsVisited(CreatureType type)
    {
        if (notVisitedUnits.Remove(type))
            Log.SafeInvoke(NotVisitedUnitsChanged);
    }

    public void OnSave(ISaver saverLocal, ISaver saverServer)
    {
        saverServer.SaveItem(FoundKey, ToJsonArray(foundUnits));
        saverServer.SaveItem(LastPageKey, LastPage);
        saverServer.SaveItem(KilledKey,
            new JsonObject(killedUnits.Select(it => KeyValuePair.Create($"{it.Key}", (JsonNode?)it.Value))));
        saverLocal.SaveItem(TimeKey, TimeSurvived);
        saverServer.SaveItem(NotVisitedKey, ToJsonArray(notVisitedUnits));
    }

    static JsonArray ToJsonArray(HashSet<CreatureType> types) =>
        SavedLists.ToJson(ZombiepediaUnits.Where(types.Contains).Select(it => it.ToString()));

    public void CleanupBeforeOnLoad()
    {
        foundUnits = [];
        notVisitedUnits = [];
        killedUnits.Clear();
    }

    public void OnLoad(ILoader loaderLocal, ILoader loaderServer)
    {
        foundUnits = LoadTypes(loaderServer, FoundKey);
        notVisitedUnits = [.. LoadTypes(loaderServer, NotVisitedKey).Intersect(foundUnits)];
        LastPage = loaderServer.LoadItem(LastPageKey, 0);

        foreach (var (name, count) in loaderServer.LoadItem(KilledKey, (JsonObject?)null) ?? [])
        {
            if (CreatureTemplate.TryParseUnit(name, out var type, warnIfFailed: true) && int.TryParse($"{count}", out int kills))
                killedUnits[type] = kills;
        }

        // The time on this machine counts. The profile's is only used if there is none.
        TimeSurvived = loaderLocal.LoadItem(TimeKey, loaderServer.LoadItem(TimeKey, TimeSpan.Zero));
    }

    static HashSet<CreatureType> LoadTypes(ILoader loader, string item) =>
    [
        .. SavedLists.FromJson<string>(loader.LoadItem(item, (JsonArray?)null))
            .Select(name => CreatureTemplate.TryParseUnit(name, out var type, warnIfFailed: true) ? type : CreatureType.None)
            .Where(IsZombiepediaUnit),
    ];
}
