using Skelmoor.SaveGame;

namespace Skelmoor;

/// <summary>Owns the special quests. They are made anew for every load, so nobody else keeps one.</summary>
public sealed class SpecialQuestManager : ISaveable
{
    const string VictoryPrefix = "Quest.victoryVideo.";

    public static SpecialQuestManager Instance { get; } = new();

    public VictoryVideoQuest VictoryVideo { get; private set; } = new(VictoryPrefix);

    public SkipTimeBoxCoinsVideoQuest SkipTimeBoxCoinsVideo { get; private set; } = new();

    /// <summary>The only one that outlasts a load.</summary>
    public RestartMissionStaminaVideoQuest RestartMissionStamina { get; } = new();

    public void OnSave(ISaver saverLocal, ISaver saverServer)
    {
        VictoryVideo.OnSave(saverLocal, saverServer);
        SkipTimeBoxCoinsVideo.OnSave(saverLocal, saverServer);
    }

    public void CleanupBeforeOnLoad()
    {
        VictoryVideo.Dispose();
        VictoryVideo = new VictoryVideoQuest(VictoryPrefix);
        SkipTimeBoxCoinsVideo.Dispose();
        SkipTimeBoxCoinsVideo = new SkipTimeBoxCoinsVideoQuest();
    }

    public void OnLoad(ILoader loaderLocal, ILoader loaderServer)
    {
        VictoryVideo.OnLoad(loaderLocal, loaderServer);
        SkipTimeBoxCoinsVideo.OnLoad(loaderLocal, loaderServer);
    }
}
