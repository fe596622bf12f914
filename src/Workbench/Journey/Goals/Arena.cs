namespace Skelmoor.Workbench;

/// <summary>
/// Places a defence if there is none, and fights all rivals once per session. Switches to another plan before the first defence is saved,
/// so that the game asks whether to save the changes.
/// </summary>
sealed class Arena : Goal
{
    /// <summary>The text on the button of the second plan for the defence.</summary>
    const string NextPlan = "2";

    /// <summary>The most fights in a session. The table's main button starts the next ones, so the player might go on forever.</summary>
    const int MaxFights = 30;

    bool hasFought, hasSwitchedPlan;
    GameController? lastFight;
    int fightCount;

    public override void OnRestart()
    {
        hasFought = false;
        fightCount = 0;
    }

    public override int Order => 70;

    static bool IsUnlocked => !FeaturesLocker.Instance.IsLocked(PVPManager.FeatureKey);

    public override bool Begin() =>
        !hasFought && IsUnlocked && Player.Press(MapController.Instance.SetChangeButton.Object.Get<Button>());

    public override bool HandleScreen(CommonMenu screen) => screen switch
    {
        SetSelectMenu_v2 => !hasFought && IsUnlocked && Player.Press(FindArenaButton(screen)),
        PVPMenu { RewardView.IsShown: true } => Player.PressMain(screen),
        PVPMenu { RoomView.IsShown: false } => PlaceDefence(screen.Object),
        PVPMenu league when !hasFought => FightAll(league),
        PVPMenu when fightCount >= MaxFights => Player.Leave(screen),
        _ => false,
    };

    bool FightAll(PVPMenu league)
    {
        hasFought = Player.Press(league.RoomView.FightAllButton);
        return hasFought;
    }

    /// <summary>Finds the arena's button, the only one outside the sets' cards.</summary>
    static Button? FindArenaButton(CommonMenu sets) =>
        sets.Object.GetInChildren<ClaimableButton>().Find(it => it.Object.GetInParents<SetSelectCard>() == null)?.ClaimButton;

    bool PlaceDefence(SceneObject screen)
    {
        if (screen.GetInChildren<EditDeckView>().FirstOrDefault()?.Grid is not { } grid)
            return false;

        var cell = grid.Cells.FirstOrDefault(it => it.Unit.IsNone);
        var card = grid.CardRow.Buttons.FirstOrDefault(it => !it.Blocked);
        if (cell == null || card == null)
            return SwitchToNextPlan(screen) || Player.PressText("gui.menu.pvp.main.editDeckView.saveDeck", screen);

        Player.ScrollIntoView(card.Object);
        Player.Drag(card.Object, cell.Object);
        return true;
    }

    bool SwitchToNextPlan(SceneObject screen)
    {
        if (hasSwitchedPlan)
            return false;

        hasSwitchedPlan = true;
        var buttons = Finger.FindButtons(screen).OfType<Button>();
        return Player.Press(buttons.FirstOrDefault(it => it.Object.GetInChildren<TextV2>().Exists(IsNextPlan)));
    }

    static bool IsNextPlan(TextV2 label) => label.Text == NextPlan;

    /// <summary>Starts the arena's battle with a tap. The rest is automatic.</summary>
    public override bool Fight(GameController battle)
    {
        if (battle.HasHiring)
            return false;

        if (battle != lastFight)
            fightCount++;

        lastFight = battle;
        Player.TapCenter();
        Player.Finger.Wait(20);
        return true;
    }
}
