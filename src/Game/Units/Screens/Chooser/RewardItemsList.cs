namespace Skelmoor;

/// <summary>Lets the player see which items a reward holds.</summary>
public static class RewardItemsList
{
    /// <summary>A tap on the items lists them. For a panel that is filled once.</summary>
    public static void SetAndExplain(this RewardPanel panel, QuestReward reward)
    {
        panel.Set(reward, showInfoButton: reward.Items.Count > 0);
        panel.ToggleInfoClicked += toggle =>
        {
            if (!toggle.IsOn)
                return;
            var options = new PutItemMenuOptions();
            options.SetItems(reward.Items);
            PutItemMenu.PresentAbove(toggle, options);
        };
    }
}
