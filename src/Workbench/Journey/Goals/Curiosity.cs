namespace Skelmoor.Workbench;

/// <summary>
/// Presses every button once in his life, to see what it does: a few between two battles, and a few on each screen that he comes to. What
/// would cost him something he leaves alone.
/// </summary>
sealed class Curiosity : Goal
{
    const int MostOnScreen = 3;

    /// <summary>He looks round in a battle when the first rush is over.</summary>
    const double BattleSeconds = 15;

    readonly HashSet<string> pressed = [];
    CommonMenu? explored;
    int left;

    public override int Order => 75;
    public override int MostTries => 2;

    public override bool Begin() => PressNew(MapController.Instance.CanvasHUD);

    public override bool GoOn(CommonMenu screen)
    {
        if (screen is QuitConfirmMenu)
            return false;
        if (screen != explored)
            (explored, left) = (screen, MostOnScreen);
        return left-- > 0 && PressNew(screen.Object);
    }

    public override bool Fight(GameController battle) =>
        battle.BattleDuration > BattleSeconds && !battle.Hud!.Stripes.Active && PressNew(battle.Hud.TopLeftPanels.Object, battle.Hud.ResourceBars);

    bool PressNew(params ReadOnlySpan<SceneObject?> places)
    {
        foreach (var button in Finger.FindButtons())
        {
            if (!IsIn(places, button.Object) || button.Object.GetInChildren<CostNameplate>().Count > 0 || IsForFounders(button.Object))
                continue;
            string name = $"{MenuManager.Instance.CurrentMenu?.MenuName ?? Scene.Name}: {ScriptedPlayer.Describe(button.Object)}";
            // prices, levels and amounts change
            if (pressed.Add(string.Concat(name.Where(static it => !char.IsDigit(it)))))
                return Player.Press(button);
        }
        return false;
    }

    static bool IsIn(ReadOnlySpan<SceneObject?> places, SceneObject thing)
    {
        foreach (var place in places)
        {
            if (place?.IsAbove(thing) == true)
                return true;
        }
        return false;
    }

    static bool IsForFounders(SceneObject button) => button.GetInChildren<TextV2>().Exists(static it => it.Text == "DEV");
}
