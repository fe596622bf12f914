namespace Skelmoor;

/// <summary>Lets the player see which items and whom a reward holds.</summary>
public static class RewardItemsList
{
    /// <summary>A tap on the items lists them, and one on a face names it. For a panel that is filled once.</summary>
    public static void SetAndExplain(this RewardPanel panel, QuestReward reward)
    {
        panel.Set(reward, showInfoButton: reward.Items.Count > 0);
        panel.NameFaces(reward);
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
