namespace Skelmoor.Workbench;

/// <summary>Reads about the enemies that the player has met, once a session.</summary>
sealed class Book : Goal
{
    const int MostPages = 12;

    int pages;

    public override void WakeUp() => pages = 0;

    public override int Order => 60;
    public override int MostTries => 1;

    public override bool Begin() =>
        pages == 0 && ZombiepediaManager.Instance.HaveNotVisitedUnits && Player.Press(MapController.Instance.Buttons.ZombiepediaButton);

    public override bool GoOn(CommonMenu screen) =>
        screen is ZombiepediaMenu && ZombiepediaManager.Instance.HaveNotVisitedUnits && pages++ < MostPages
            && Player.Press(screen.Object.GetInChildren<Button>().Find(static it => it.Object.GetInChildren<RedNotification>().Count > 0));
}
