namespace Skelmoor.Workbench;

/// <summary>Switches to the set with the next mission, and takes the prizes of complete sets.</summary>
sealed class SetChoice : Goal
{
    static SetManager Sets => SetManager.Instance;

    /// <summary>Whether the player can take the prize of a complete set.</summary>
    static bool IsPrizeWaiting => Sets.AvailableSets.Any(Sets.IsHaveRewardForClaimNow);

    bool IsDestinationInOtherSet => Player.Destination is { } mission && mission.SetId != Sets.ActiveSet;

    public override int Order => 80;
    public override int MaxTries => 20;

    public override bool Begin() =>
        (IsPrizeWaiting || IsDestinationInOtherSet) && Player.Press(MapController.Instance.SetChangeButton.Object.Get<Button>());

    public override bool HandleScreen(CommonMenu screen)
    {
        if (screen is not SetSelectMenu_v2)
            return false;

        var cards = screen.Object.GetInChildren<SetSelectCard>();
        var card = cards.Find(it => it.ClaimableButton.State == ClaimableButton.ClaimableButtonState.Complete);
        if (card == null && IsDestinationInOtherSet)
            card = cards.Find(it => it.SetId == Player.Destination!.SetId);

        return Player.Press(card?.ClaimableButton.ClaimButton);
    }
}
