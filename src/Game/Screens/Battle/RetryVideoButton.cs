namespace Skelmoor;

/// <summary>Restarts the battle for a player without enough fuel, who gets some for watching an advert.</summary>
public sealed class RetryVideoButton : Component
{
    const string Placement = "Gas";

    readonly GameController battle = GameController.Instance;
    int costStamina;
    bool isAfterDefeat;
    bool awaitingForFinishStaminaVideo;

    /// <summary>Raised with true when the advert begins, and with false when it is over but the battle doesn't restart.</summary>
    public event Action<bool> LockUserFeedbackChanged = delegate { };

    /// <summary>Whether the advert gives any fuel. There is no limit on how often it can be watched.</summary>
    public bool VideoAvailable => Quest.Reward.Stamina > 0;

    static VideoQuest Quest => SpecialQuestManager.Instance.RestartMissionStamina;

    /// <param name="defeat">true for the defeat screen, false for the pause</param>
    public void Init(int costStamina, bool defeat)
    {
        this.costStamina = costStamina;
        isAfterDefeat = defeat;
        Object.Require<GreenButton>().Clicked = OnButtonWatchVideoClicked;
        // hidden until it is needed
        SetActive(false);
        Object.Add(new Impression { Kind = "Ad", Position = Placement });
    }

    public void SetActive(bool isOn) => Object.Active = isOn;

    void OnButtonWatchVideoClicked()
    {
        if (battle.ExitProcessStarted)
            return;

        if (awaitingForFinishStaminaVideo)
        {
            Log.Warning("Already waiting for finish stamina video");
            return;
        }

        SetAwaiting(true);
        TKRewardAd.Instance.ShowRV(Placement, OnRewardEarned, () => SetAwaiting(false));
        Retry.Report(isAfterDefeat);
    }

    void OnRewardEarned()
    {
        if (Destroyed || battle.ExitProcessStarted)
            return;

        Quest.PlayVideo();
        Quest.ClaimReward(animate: false);

        // A retry would never begin, so the player keeps the fuel.
        if (Game.IsQuitting)
            return;

        if (StaminaManager.Instance.Stamina >= costStamina)
        {
            Retry.PayAndRestart(costStamina);
            return;
        }

        // The player keeps the fuel, and can watch another advert.
        Log.Warning("Video finished, but still can't restart mission");
        SetAwaiting(false);
    }

    void SetAwaiting(bool isAwaiting)
    {
        awaitingForFinishStaminaVideo = isAwaiting;
        if (!Destroyed)
            LockUserFeedbackChanged(isAwaiting);
    }
}
