namespace Skelmoor;

/// <summary>A button that takes a player without enough stars to a mission where he can still earn some.</summary>
public static class FindStarsButton
{
    public static GreenButton AddFindStarsButton(this SceneObject parent, TextAnchor anchor, float x, float y, float width, float height)
    {
        var button = parent.AddBlueButton(Texts.GetUpper("gui.btn.findStars"), anchor, x, y, width, height, size: 14)
            .WithIcon("icons/award_star", scale: 0.9f);
        button.Clicked = OnClicked;
        return button;
    }

    static void OnClicked()
    {
        if (MissionsStorage.Instance.FindMissionForStars() is { } mission)
            EnterTheBattleMenu.NavigateTo(mission, openInfo: false);
        else
            WarningMessageManager.ShowMessageNotEnoughResource(WarningMessageManager.Resource.Stars);
    }
}
