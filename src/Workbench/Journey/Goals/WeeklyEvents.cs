namespace Skelmoor.Workbench;

/// <summary>Spends the tickets on the weekly event. If it is fought in waves, places the units between them.</summary>
sealed class WeeklyEvents : Goal
{
    static WeeklyEventManager Events => WeeklyEventManager.Instance;

    static bool CanStart => Events.ActiveEvent != null && MoneyManager.Instance.CanPayCost(Events.Config.StartCost);

    /// <summary>Whether the player has opened the event's screen in this session, even without tickets.</summary>
    bool hasLooked;

    public override void OnRestart() => hasLooked = false;

    public override int Order => 65;

    public override bool Begin()
    {
        if (!Events.IsFeatureAvailable)
            return false;
        if (hasLooked && !CanStart)
            return false;

        hasLooked = Player.Press(MapController.Instance.Buttons.EventButton);
        return hasLooked;
    }

    public override bool HandleScreen(CommonMenu screen) => screen is WeeklyEventMenu menu && CanStart && Player.Press(menu.StartButton);

    public override bool Fight(GameController battle)
    {
        var overlay = battle.Hud.Canvas.GetInChildren<PlacementOverlayMenu>().FirstOrDefault();
        if (overlay == null || !overlay.GuiActive)
            return false;

        var cell = overlay.Cells.Cells.FirstOrDefault(it => it.Unit.IsNone);
        var card = overlay.Cells.CardRow.Buttons.FirstOrDefault(it => !it.IsItem && !it.Blocked);
        if (cell == null || card == null)
            return Player.PressText("placing.start", overlay.Object);

        Player.ScrollIntoView(card.Object);
        Player.Drag(card.Object, cell.Object);
        return true;
    }
}
