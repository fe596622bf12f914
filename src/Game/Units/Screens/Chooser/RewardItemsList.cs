namespace Skelmoor;

/// <summary>Lets a tap on a reward's panel tell which items and people it holds.</summary>
public static class RewardItemsList
{
    /// <summary>Shows a reward, whose items and faces explain themselves to a tap. For a panel that is filled once.</summary>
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
