namespace Skelmoor;

public sealed class NotificationClaimTimeBox() : Notification(NotificationType.ClaimTimeBox, incrementsBadgeNumber: true, cancelOnGameResume: false)
{
    public override bool CanCompleteAction => TimeBoxes.Instance.CanClaim;

    protected override string TextKey => "notification.claimTimeBox";

    protected override TimeSpan? Delay => TimeBoxes.Instance.IsFeatureAvailable ? IfAhead(TimeBoxes.Instance.TimeUntilClaim) : null;
}
