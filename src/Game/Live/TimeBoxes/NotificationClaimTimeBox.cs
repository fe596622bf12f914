namespace Skelmoor;

/// <summary>Reminds the player that a time box can be opened.</summary>
public sealed class NotificationClaimTimeBox : Notification
{
    bool couldClaim = TimeBoxes.Instance.CanClaim;

    public NotificationClaimTimeBox() : base(NotificationType.ClaimTimeBox, incrementsBadgeNumber: true, cancelOnGameResume: false) =>
        ConfigAndDateLoader.Instance.NTPDateChanged += _ => CheckClaimed();

    public override bool CanCompleteAction => TimeBoxes.Instance.CanClaim;

    protected override string TextKey => "notification.claimTimeBox";

    protected override TimeSpan? Delay => TimeBoxes.Instance.IsFeatureAvailable ? NullIfPast(TimeBoxes.Instance.TimeUntilClaim) : null;

    /// <summary>Reports the reminder as done when the player has opened the last box that was ready.</summary>
    void CheckClaimed()
    {
        bool couldClaimBefore = couldClaim;
        couldClaim = CanCompleteAction;
        if (couldClaimBefore)
            RaisePossibleActionCompleted();
    }
}
