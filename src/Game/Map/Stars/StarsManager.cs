using System.Text.Json.Nodes;
using Skelmoor.SaveGame;

namespace Skelmoor;

/// <summary>
/// The player's stars. They are counted from his missions, and a win shows them only once they have flown to their bar. The other part is
/// the road of gifts that they open.
/// </summary>
public sealed partial class StarsManager : CommonReader, ISaveable
{
    public static StarsManager Instance { get; internal set; } = new();

    /// <summary>Told to rules: there are more of them, or fewer.</summary>
    public event Action StarsChanged = delegate { };

    /// <summary>The stars that bars and screens show have changed.</summary>
    public event Action VisualStarsChanged = delegate { };

    /// <summary>The player's stars; none until a save is loaded.</summary>
    public int? Stars { get; private set; }

    /// <summary>The stars that are on their way to the bar.</summary>
    public int StashedStars { get; private set; }
    public int VisualStars => (Stars ?? 0) - StashedStars;

    public StarsManager() : base("StarsRoad_") { }

    /// <summary>Once at the start.</summary>
    public void Init() => ConfigAndDateLoader.Instance.Loaded += RaiseVisualStarsChanged;

    /// <param name="cheatStarsAdded">they are shown at once</param>
    public void CalcStars(bool cheatStarsAdded, bool raiseEvent)
    {
        int total = MissionsStorage.Instance.AllMissionsData.Sum(static data => data.Stars);
        if (!Game.IsProduction)
            total += Settings.Instance.LocalSave.CheatStarsDelta;
        if (Stars == total)
            return;
        int gained = total - Stars ?? 0;
        Stars = total;
        if (raiseEvent)
        {
            Log.Guard(StarsChanged);
            FeaturesLocker.Instance.OnStarsChanged();
        }
        isOldRoadSettled |= total <= MissionsStorage.MaxStars;
        if (cheatStarsAdded)
            RaiseVisualStarsChanged();
        else
            StashedStars += gained;
    }

    /// <summary>For developers; may be negative.</summary>
    public void AddCheatStars(int count)
    {
        Settings.Instance.LocalSave.CheatStarsDelta += count;
        CalcStars(cheatStarsAdded: true, raiseEvent: true);
    }

    /// <summary>One of them has landed.</summary>
    public void FakeAnimateStarStep()
    {
        StashedStars = Math.Max(0, StashedStars - 1);
        RaiseVisualStarsChanged();
    }

    /// <summary>All of them are shown, flown or not.</summary>
    public void FlushVisualStars()
    {
        CalcStars(cheatStarsAdded: false, raiseEvent: true);
        StashedStars = 0;
        RaiseVisualStarsChanged();
    }

    void RaiseVisualStarsChanged()
    {
        Log.Guard(VisualStarsChanged);
        if (VisualStars >= WebConfigParams.Instance.TutorialStars)
            TutorialStorage.Instance.UpdateTutorial(TutorialStorage.TutorialGetUnitForStars, 0);
    }

    public void OnSave(ISaver saverLocal, ISaver saverServer)
    {
        if (ClaimedProgress != 0)
            saverServer.SaveItem("StarsManager.StarsRoadProgress", ClaimedProgress);
        if (isOldRoadSettled)
            saverServer.SaveItem("StarsManager.CompensationTaken", true);
        saverServer.SaveItem("StarsManager.StashedStars", StashedStars);
        saverServer.SaveItem("StarsManager.ClaimedRoadElementsIDs", SavedLists.ToJson(claimedRoadElementsIDs));
    }

    public void CleanupBeforeOnLoad()
    {
        ClaimedProgress = StashedStars = 0;
        Stars = null;
        isOldRoadSettled = false;
        claimedRoadElementsIDs = [];
    }

    public void OnLoad(ILoader loaderLocal, ILoader loaderServer)
    {
        ClaimedProgress = loaderServer.LoadItem("StarsManager.StarsRoadProgress", 0);
        isOldRoadSettled = loaderServer.LoadItem("StarsManager.CompensationTaken", false);
        StashedStars = loaderServer.LoadItem("StarsManager.StashedStars", 0);
        claimedRoadElementsIDs =
            [.. SavedLists.FromJson<string>(loaderServer.LoadItem("StarsManager.ClaimedRoadElementsIDs", (JsonArray?)null))];
        CalcStars(cheatStarsAdded: false, raiseEvent: false);
    }
}
