namespace Skelmoor.Workbench;

/// <summary>Reads about the enemies that the player has met, once per session.</summary>
sealed class Book : Goal
{
    const int MaxPages = 12;

    int pages;

    static ZombiepediaManager Enemies => ZombiepediaManager.Instance;

    public override void OnRestart() => pages = 0;

    public override int Order => 60;
    public override int MaxTries => 1;

    public override bool Begin() =>
        pages == 0 && Enemies.HaveNotVisitedUnits && Player.Press(MapController.Instance.Buttons.ZombiepediaButton);

    public override bool HandleScreen(CommonMenu screen)
    {
        if (screen is not ZombiepediaMenu || !Enemies.HaveNotVisitedUnits || pages >= MaxPages)
            return false;

        pages++;
        return Player.Press(screen.Object.GetInChildren<Button>().Find(HasRedMark));
    }

    static bool HasRedMark(Button button) => button.Object.GetInChildren<RedNotification>().Count > 0;
}
