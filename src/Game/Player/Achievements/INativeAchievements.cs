namespace Skelmoor;

/// <summary>The platform's own achievements. They are identified by id, and counted either in percent or in steps.</summary>
public interface INativeAchievements
{
    /// <summary>Raised after a reset, with true on success.</summary>
    event Action<bool> ResetAllCompleted;

    void LoadAllAsPercents(Action<IReadOnlyDictionary<string, float>> callback);

    void LoadAllAsSteps(Action<IReadOnlyDictionary<string, int>> callback);

    void PostAsPercents(IReadOnlyDictionary<string, float> achs);

    /// <param name="achs">-1 completes an achievement with a single step</param>
    void PostAsSteps(IReadOnlyDictionary<string, int> achs);

    void ResetAll();

    void Show();

    bool IsAchievementsInPercents();
}

/// <summary>For platforms without achievements.</summary>
public sealed class AchievementsStub : INativeAchievements
{
    public event Action<bool> ResetAllCompleted = delegate { };

    public void LoadAllAsPercents(Action<IReadOnlyDictionary<string, float>> callback) => callback(new Dictionary<string, float>());

    public void LoadAllAsSteps(Action<IReadOnlyDictionary<string, int>> callback) => callback(new Dictionary<string, int>());

    public void PostAsPercents(IReadOnlyDictionary<string, float> achs) { }

    public void PostAsSteps(IReadOnlyDictionary<string, int> achs) { }

    public void ResetAll() => ResetAllCompleted(true);

    public void Show() { }

    public bool IsAchievementsInPercents() => true;
}
