using System.Globalization;
using Skelmoor.SaveGame;

namespace Skelmoor;

/// <summary>
/// Stores which tutorials the player has passed. Two of them count how often he did something. Screens check this before showing a hint,
/// and report what he has done.
/// </summary>
public sealed class TutorialStorage : ISaveable
{
    public const string TutorialUnitsUpgrade = "tutorialUnitsUpgrade";
    public const string TutorialBuffCook = "tutorialBuffCook";
    public const string TutorialStaminaTile = "tutorialStaminaTile";
    public const string TutorialStartMissionKey = "tutorialStartMissin";
    public const string TutorialNews = "tutorialNews";
    public const string TutorialChangeUnitStats = "tutorialChangeUnitStats";
    public const string TutorialGetUnitForStars = "tutorialGetUnitForStars";
    public const string TutorialLeagueRankWindow = "tutorialLeagueRankWindow";
    public const string TutorialSynergiesInfo = "tutorialSynergiesInfo";

    /// <summary>How to send out <see cref="CreatureType.h_naked"/>, the first unit.</summary>
    public const string BattleTutorialNameHireNaked = "TutorialStep1";
    public const string BattleTutorialNameBarrel = "TutorialBarrel";
    public const string BattleTutorialNameMedkit = "TutorialMedkit";
    public const string BattleTutorialNameMorale = "TutorialMorale";
    public const string BattleTutorialNameEliteUnit = "TutorialEliteUnit";
    public const string BattleTutorialNameFinalWave = "TutorialFinalBar";
    public const string BattleTutorialNameMinigun = "TutorialMinigun";
    public const string BattleTutorialNameRising = "TutorialRising";
    public const string BattleTutorialNameRest = "TutorialRest";

    const string TestIndexKey = "TutorialStorage.testTutorialIndex";
    const string PassedKey = "TutorialStorage.passedTutorials";
    const string CountersKey = "TutorialStorage.counterTutorials";

    /// <summary>The value of <see cref="testTutorialIndex"/> if no tutorial is to be seen again.</summary>
    const int NoTest = -1;

    readonly TutorialWithCounter staminaTileTutorial = new(TutorialStaminaTile, target: 3);
    readonly TutorialStartMission startMission = new();

    /// <summary>The tutorials that count something. Their counts are saved in this order.</summary>
    readonly TutorialWithCounter[] counterTutorials;
    List<string> passedTutorials = [];
    int testTutorialIndex = NoTest;

    public static TutorialStorage Instance { get; internal set; } = new();

    /// <summary>The tutorials shown in battles, in the order in which developers can test them.</summary>
    public static IReadOnlyList<string> BattleTutorialNames { get; } =
    [
        BattleTutorialNameHireNaked, BattleTutorialNameBarrel, BattleTutorialNameMedkit, BattleTutorialNameMorale,
        BattleTutorialNameEliteUnit, BattleTutorialNameFinalWave, BattleTutorialNameMinigun, BattleTutorialNameRising,
        BattleTutorialNameRest,
    ];

    /// <summary>Raised when a tutorial is passed, with its id.</summary>
    public event Action<string> TutorialPassed = delegate { };

    /// <summary>The first missions, which must be won in order.</summary>
    public TutorialStartMission StartMission => startMission;

    /// <summary>The battle tutorial that a developer wants to see again, or "None".</summary>
    public string TestTutorialName => testTutorialIndex == NoTest ? "None" : BattleTutorialNames[testTutorialIndex];

    public TutorialStorage()
    {
        counterTutorials = [staminaTileTutorial, startMission];
        foreach (var counter in counterTutorials)
            counter.TutorialPassed += id => Log.SafeInvoke(TutorialPassed, id);
    }

    /// <summary>Returns null if the tutorial has no counter.</summary>
    public TutorialWithCounter? GetTutorialWithCounter(string id) => Array.Find(counterTutorials, counter => counter.Name == id);

    public bool IsTutorialPassed(string id)
    {
        if (GetTutorialWithCounter(id) is { } counter)
            return counter.Passed;

        bool isTested = testTutorialIndex != NoTest && id == TestTutorialName;
        return !isTested && passedTutorials.Contains(id);
    }

    /// <summary>Records that the player did what a tutorial teaches.</summary>
    /// <param name="param">how often, or the mission that was won; only for tutorials with a counter</param>
    public void UpdateTutorial(string id, int param)
    {
        if (GetTutorialWithCounter(id) is { } counter)
            counter.UpdateProgress(param);
        else if (!IsTutorialPassed(id))
            MarkAsPassed(id);
    }

    void MarkAsPassed(string id)
    {
        // a tutorial that a developer sees again has been passed before
        if (!passedTutorials.Contains(id))
            passedTutorials.Add(id);

        Log.SafeInvoke(TutorialPassed, id);
    }

    /// <summary>Passes all tutorials, for developers.</summary>
    public void PassAll()
    {
        staminaTileTutorial.UpdateProgress(staminaTileTutorial.Target);
        foreach (int mission in TutorialStartMission.Missions)
            startMission.UpdateProgress(mission);

        string[] flags =
        [
            TutorialGetUnitForStars, TutorialUnitsUpgrade, TutorialBuffCook, TutorialLeagueRankWindow, TutorialNews, TutorialSynergiesInfo,
            .. BattleTutorialNames, TutorialChangeUnitStats,
        ];
        foreach (string id in flags)
            UpdateTutorial(id, param: 0);

        Shop.Instance.CompleteTutorial();
        SetManager.Instance.MarkSetAsShowed(SetManager.TutorialSetId);
    }

    /// <summary>Selects the next battle tutorial for a developer to see again, or none after the last.</summary>
    public void NextTestTutorial()
    {
        testTutorialIndex++;
        if (testTutorialIndex >= BattleTutorialNames.Count)
            testTutorialIndex = NoTest;
    }

    public void OnSave(ISaver saverLocal, ISaver saverServer)
    {
        saverLocal.SaveItem(TestIndexKey, testTutorialIndex);
        saverServer.SaveItem(PassedKey, string.Join(',', passedTutorials));
        saverServer.SaveItem(CountersKey, string.Join(',', counterTutorials.Select(counter => counter.Current)));
    }

    public void CleanupBeforeOnLoad() { }

    public void OnLoad(ILoader loaderLocal, ILoader loaderServer)
    {
        testTutorialIndex = Math.Clamp(loaderLocal.LoadItem(TestIndexKey, NoTest), NoTest, BattleTutorialNames.Count - 1);
        passedTutorials = [.. SavedLists.ParseStrings(loaderServer.LoadItem(PassedKey, ""), ',')];

        string[] counts = SavedLists.ParseStrings(loaderServer.LoadItem(CountersKey, ""), ',');
        for (int i = 0; i < counterTutorials.Length; i++)
            counterTutorials[i].Load(i < counts.Length ? ParseCount(counts[i]) : 0);

        for (int i = counterTutorials.Length; i < counts.Length; i++)
            Log.Warning($"Found value for tutorial, but tutorial not found, index: {i}");
    }

    /// <summary>Returns 0 if the count is unreadable.</summary>
    static int ParseCount(string text)
    {
        try
        {
            return int.Parse(text, CultureInfo.InvariantCulture);
        }
        catch (Exception error) when (error is FormatException or OverflowException)
        {
            Log.Warning("Cant parse tutorial value: " + error.Message);
            return 0;
        }
    }
}
