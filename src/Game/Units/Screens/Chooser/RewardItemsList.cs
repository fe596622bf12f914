namespace Skelmoor;

/// <summary>Lets the player tap a reward's panel to see its items and people.</summary>
public static class RewardItemsList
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
