namespace Skelmoor.Workbench;

/// <summary>
/// Presses each button without a price twice, to see what it does: a few between two battles, and a few on each screen that opens.
/// </summary>
sealed class Curiosity : Goal
{
    const int MaxPerScreen = 12, MaxPresses = 2;

    /// <summary>Seconds until the player tries a battle's buttons, after the first rush.</summary>
    const double MinBattleSeconds = 15;

    readonly Dictionary<string, int> pressCounts = [];
    int pressesLeft;

    public override int Order => 75;
    public override int MaxTries => 2;

    public override bool Begin() => PressNew(MapController.Instance.CanvasHUD);

    public override bool HandleScreen(CommonMenu screen)
    {
        if (screen is QuitConfirmMenu)
            return false;

        if (Player.IsScreenNew)
            pressesLeft = MaxPerScreen;

        if (pressesLeft <= 0)
            return false;

        pressesLeft--;
        return PressNew(screen.Object);
    }

    // not while a character talks, between black stripes
    public override bool Fight(GameController battle) =>
        battle.BattleDuration > MinBattleSeconds && !battle.Hud.Stripes.Active
            && PressNew(battle.Hud.TopLeftPanels.Object, battle.Hud.ResourceBars);

    bool PressNew(params ReadOnlySpan<SceneObject?> containers)
    {
        Selectable? leastPressed = null;
        string leastPressedName = "";
        int minPresses = MaxPresses;
        // the main button comes last, as it often closes the screen
        foreach (var button in Finger.FindButtons().OrderBy(it => it.Object == EventSystem.Selected))
        {
            if (!IsIn(containers, button.Object) || IsForDevelopers(button.Object))
                continue;

            bool hasPrice = button.Object.GetInChildren<CostNameplate>().Count > 0;
            if (hasPrice)
                continue;

            string name = $"{MenuManager.Instance.CurrentMenu?.MenuName ?? Scene.Name}: {GetName(button.Object)}";
            int presses = pressCounts.GetValueOrDefault(name);
            if (presses >= minPresses)
                continue;

            leastPressed = button;
            leastPressedName = name;
            minPresses = presses;
        }

        if (leastPressed == null)
            return false;

        pressCounts[leastPressedName] = minPresses + 1;
        return Player.Press(leastPressed);
    }

    /// <summary>Returns the button's letters, or its pictures if it has none. Numbers may change.</summary>
    static string GetName(SceneObject button)
    {
        string words = string.Concat(button.GetInChildren<TextV2>().SelectMany(it => it.Text).Where(char.IsLetter));
        return words != "" ? words : string.Join(' ', button.GetInChildren<Image>().Select(it => it.Sprite?.Name));
    }

    static bool IsIn(ReadOnlySpan<SceneObject?> containers, SceneObject item)
    {
        foreach (var container in containers)
        {
            if (container != null && container.Contains(item))
                return true;
        }

        return false;
    }

    static bool IsForDevelopers(SceneObject button) => button.GetInChildren<TextV2>().Exists(it => it.Text == "DEV");
}
