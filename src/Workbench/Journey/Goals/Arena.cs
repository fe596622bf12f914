namespace Skelmoor.Workbench;

/// <summary>
/// Places a defence, if there is none, and fights the whole table of the league once in a session. Before saving the first defence the
/// player turns to the next plan, and is asked about the changes.
/// </summary>
sealed class Arena : Goal
{
    const string NextPlan = "2";

    bool hasFought, hasTurned;

    public override void WakeUp() => hasFought = false;

    public override int Order => 70;

    static bool IsOpen => !FeaturesLocker.Instance.IsLocked(PVPManager.FeatureKey);

    public override bool Begin() =>
        !hasFought && IsOpen && Player.Press(MapController.Instance.SetChangeButton.Object.Get<Button>());

    public override bool GoOn(CommonMenu screen) => screen switch
    {
        SetSelectMenu_v2 => !hasFought && IsOpen && Player.Press(FindArenaButton(screen)),
        PVPMenu { RewardView.IsShown: true } => Player.PressMain(screen),
        PVPMenu { RoomView.IsShown: false } => Seat(screen.Object),
        PVPMenu league when !hasFought => FightAll(league),
        _ => false,
    };

    bool FightAll(PVPMenu league)
    {
        hasFought = Player.Press(league.RoomView.FightAllButton);
        return hasFought;
    }

    /// <summary>The arena's button is the only one on no set's card.</summary>
    static Button? FindArenaButton(CommonMenu sets) =>
        sets.Object.GetInChildren<ClaimableButton>().Find(static it => it.Object.GetInParents<SetSelectCard>() == null)?.Button;

    bool Seat(SceneObject screen)
    {
        if (screen.GetInChildren<EditDeckView>().FirstOrDefault()?.Grid is not { } grid)
            return false;
        if (grid.Cells.FirstOrDefault(static it => it.Unit.IsNone) is not { } seat
            || grid.Row.Buttons.FirstOrDefault(static it => !it.Blocked) is not { } card)
            return TurnToNextPlan(screen) || Player.PressWords("gui.menu.pvp.main.editDeckView.saveDeck", screen);
        Player.Reveal(card.Object);
        Player.Drag(card.Object, seat.Object);
        return true;
    }

    bool TurnToNextPlan(SceneObject screen)
    {
        if (hasTurned)
            return false;
        hasTurned = true;
        return Player.Press(Finger.FindButtons().FirstOrDefault(it => screen.IsAbove(it.Object)
            && it.Object.GetInChildren<TextV2>().Exists(static label => label.Text == NextPlan)));
    }

    /// <summary>Begins the arena's battle with a tap: it fights by itself.</summary>
    public override bool Fight(GameController battle)
    {
        if (battle.HasHiring)
            return false;
        Player.TapMiddle();
        Player.Finger.Wait(20);
        return true;
    }
}
