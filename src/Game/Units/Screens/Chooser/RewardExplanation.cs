namespace Skelmoor;

/// <summary>An extension for reward panels: the player can tap them to see the reward's items and people.</summary>
public static class RewardExplanation
{
    /// <summary>Shows a reward, and explains its items and people when tapped. Must only be called once for each panel.</summary>
    public static void SetAndExplain(this RewardPanel panel, QuestReward reward)
    {
        panel.Set(reward, showInfoButton: reward.Items.Count > 0);
        panel.ShowNameOnTap(reward);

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
