namespace Skelmoor.Workbench;

/// <summary>Reads about the enemies that the player has met, once per session.</summary>
sealed class Book : Goal
{
    const int MostPages = 12;

    int pages;

    static ZombiepediaManager Enemies => ZombiepediaManager.Instance;

    public override void WakeUp() => pages = 0;

    public override int Order => 60;
    public override int MostTries => 1;

    public override bool Begin() =>
        pages == 0 && Enemies.HaveNotVisitedUnits && Player.Press(MapController.Instance.Buttons.ZombiepediaButton);

    public override bool GoOn(CommonMenu screen)
    {
        if (screen is not ZombiepediaMenu || !Enemies.HaveNotVisitedUnits || pages >= MostPages)
            return false;
        pages++;
        return Player.Press(screen.Object.GetInChildren<Button>().Find(HasRedMark));
    }

    static bool HasRedMark(Button button) => button.Object.GetInChildren<RedNotification>().Count > 0;
}
