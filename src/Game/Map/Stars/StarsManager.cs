using System.Text.Json.Nodes;
using Skelmoor.SaveGame;

namespace Skelmoor;

/// <summary>
/// The player's stars, counted from his missions. New stars are displayed only after they have flown to their bar. The other part is the
/// stars road.
/// </summary>
public sealed partial class StarsManager : CommonReader, ISaveable
{
    public static StarsManager Instance { get; internal set; } = new();

    /// <summary>Raised when the number of stars has changed, displayed or not.</summary>
    public event Action StarsChanged = delegate { };

    public event Action VisualStarsChanged = delegate { };

    /// <summary>The player's stars; null until a save is loaded.</summary>
    public int? Stars { get; private set; }

    /// <summary>New stars that haven't landed on their bar yet.</summary>
    public int StashedStars { get; private set; }

    /// <summary>The stars that bars and screens show.</summary>
    public int VisualStars => (Stars ?? 0) - StashedStars;

    public StarsManager() : base("StarsRoad_") { }

    /// <summary>Updates the bars once everything is loaded.</summary>
    public void Init() => ConfigAndDateLoader.Instance.Loaded += RaiseVisualStarsChanged;

    /// <summary>Recounts the stars. New ones are stashed until they have flown to their bar.</summary>
    /// <param name="cheatStarsAdded">shows new ones at once</param>
    /// <param name="raiseEvent">false while a save is being loaded</param>
    public void CalcStars(bool cheatStarsAdded, bool raiseEvent)
    {
        int total = MissionsStorage.Instance.AllMissionsData.Sum(data => data.Stars);
        if (!Game.IsProduction)
            total += Settings.Instance.LocalSave.CheatStarsDelta;

        if (Stars == total)
            return;

        int gainedStars = Stars is { } before ? total - before : 0;
        Stars = total;

        if (raiseEvent)
        {
            Log.SafeInvoke(StarsChanged);
            FeaturesLocker.Instance.OnStarsChanged();
        }

        // a player with the stars of one mission at most is new, and has played with the stars road from the start
        isCompensationTaken |= total <= MissionsStorage.MaxStars;

        if (cheatStarsAdded)
            RaiseVisualStarsChanged();
        else
            StashedStars += gainedStars;
    }

    /// <summary>Adds stars, or removes some if negative, for developers.</summary>
    public void AddCheatStars(int count)
    {
        Settings.Instance.LocalSave.CheatStarsDelta += count;
        CalcStars(cheatStarsAdded: true, raiseEvent: true);
    }

    /// <summary>Displays one more star, which has landed.</summary>
    public void FakeAnimateStarStep()
    {
        StashedStars = Math.Max(0, StashedStars - 1);
        RaiseVisualStarsChanged();
    }

    /// <summary>Displays all stars at once.</summary>
    public void FlushVisualStars()
    {
        CalcStars(cheatStarsAdded: false, raiseEvent: true);
        StashedStars = 0;
        RaiseVisualStarsChanged();
    }

    void RaiseVisualStarsChanged()
    {
        Log.SafeInvoke(VisualStarsChanged);
        if (VisualStars >= WebConfigParams.Instance.TutorialStars)
            TutorialStorage.Instance.UpdateTutorial(TutorialStorage.TutorialGetUnitForStars, param: 0);
    }

    public void OnSave(ISaver saverLocal, ISaver saverServer)
    {
        if (ClaimedProgress != 0)
            saverServer.SaveItem("StarsManager.StarsRoadProgress", ClaimedProgress);
        if (isCompensationTaken)
            saverServer.SaveItem("StarsManager.CompensationTaken", true);

        saverServer.SaveItem("StarsManager.StashedStars", StashedStars);
        saverServer.SaveItem("StarsManager.ClaimedRoadElementsIDs", SavedLists.ToJson(claimedRoadElementsIDs));
    }

    public void CleanupBeforeOnLoad()
    {
        ClaimedProgress = 0;
        StashedStars = 0;
        Stars = null;
        isCompensationTaken = false;
        claimedRoadElementsIDs = [];
    }

    public void OnLoad(ILoader loaderLocal, ILoader loaderServer)
    {
        ClaimedProgress = loaderServer.LoadItem("StarsManager.StarsRoadProgress", 0);
        isCompensationTaken = loaderServer.LoadItem("StarsManager.CompensationTaken", false);
        StashedStars = loaderServer.LoadItem("StarsManager.StashedStars", 0);
        claimedRoadElementsIDs =
            [.. SavedLists.FromJson<string>(loaderServer.LoadItem("StarsManager.ClaimedRoadElementsIDs", (JsonArray?)null))];
        CalcStars(cheatStarsAdded: false, raiseEvent: false);
    }
}
