using Skelmoor.SaveGame;

namespace Skelmoor;

/// <summary>Counts wins until it is time to ask the player for a rating, and remembers that he has answered.</summary>
public sealed class RateGame : ISaveable
{
    const string DidRateKey = "RateGame.DidRate", WinsKey = "RateGame.Wins";

    /// <summary>Wins since the player was last asked.</summary>
    int wins;

    public static RateGame Instance { get; } = new();

    /// <summary>Whether the player has agreed or refused to rate the game, so that he isn't asked again.</summary>
    public bool DidRate { get; private set; }

    /// <summary>Whether to ask the player now. Always false if there is no page for reviews.</summary>
    public bool NeedRate => !DidRate && wins >= WebConfigParams.Instance.WinsToRate
        && PlatformConstants.HaveValue(PlatformConstants.Keys.WriteReviewAddress);

    public void Init() => MissionsStorage.Instance.MissionWon += (_, _, _, _) =>
    {
        if (!DidRate)
            wins++;
    };

    public void RateYes()
    {
        // Like a refusal, this ends the question for good.
        RateNo();
        NativeSettings.OpenUrl(PlatformConstants.WriteReviewAddress);
    }

    public void RateNo()
    {
        DidRate = true;
        RateLater();
    }

    public void RateLater()
    {
        wins = 0;
        SpecialQuestManager.Instance.RateGameQuest.ResetQuest();
    }

    public void OnSave(ISaver saverLocal, ISaver saverServer)
    {
        saverServer.SaveItem(DidRateKey, DidRate);
        saverServer.SaveItem(WinsKey, wins);
    }

    public void CleanupBeforeOnLoad() { }

    public void OnLoad(ILoader loaderLocal, ILoader loaderServer)
    {
        DidRate = loaderServer.LoadItem(DidRateKey, false);
        wins = loaderServer.LoadItem(WinsKey, 0);

        // A player who has answered under an older version is asked again.
        if (DidRate && loaderLocal.LoadedVersion != SaveGameJsonSaver.Version)
        {
            DidRate = false;
            wins = 0;
        }
    }
}
