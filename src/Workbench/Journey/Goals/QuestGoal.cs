namespace Skelmoor.Workbench;

/// <summary>Opens each marked quest on the map, and spins the wheel.</summary>
sealed class QuestGoal : Goal
{
    public override int Order => 40;
    public override int MaxTries => 10;

    public override bool Begin()
    {
        var marked = MapController.Instance.QuestsPanel.Object.GetInChildren<QuestButton>().Find(it => it.HasRedMark);
        return Player.Press(marked?.Object.GetInChildren<Button>().FirstOrDefault());
    }

    public override bool HandleScreen(CommonMenu screen)
    {
        if (screen is not RouletteMenu wheel)
            return false;

        var lever = wheel.Lever;
        if (lever.Snapped || !lever.CanPull())
            return false;

        Player.DragDown(lever.Ball.Object);
        return true;
    }
}
