using Skelmoor.Debugging;

namespace Skelmoor.Workbench;

/// <summary>Taps, drags and presses keys at random, mostly where there is something to press.</summary>
sealed class RandomInput(Dice dice, Finger finger)
{
    /// <summary>
    /// In a fight, the chances of pressing a button other than a card, and Escape. Low, so that most fights are finished.
    /// </summary>
    const float ChanceOfOtherButton = 0.003f, ChanceOfEscape = 0.03f;

    /// <summary>In frames.</summary>
    const int LongestRest = 45;

    /// <summary>How often the player leaves a pause immediately. Its other buttons would end most battles.</summary>
    const float ChanceToLeavePause = 0.85f;

    /// <summary>How often the player does nothing for a while, so that some fights are lost.</summary>
    const float ChanceOfBreak = 0.002f;
    const int BreakFrames = 100 * 60;

    /// <summary>How often the player taps a map tile instead of a button.</summary>
    const float ChanceOfTile = 0.2f;

    /// <summary>Gestures after which the player starts to leave all screens. Otherwise he would never get out of the shop.</summary>
    const int MostGesturesIndoors = 25;

    static readonly Key[] keys = [Key.Enter, Key.Escape, Key.Left, Key.Right, Key.Up, Key.Down];

    int gesturesIndoors;

    public int Gestures { get; private set; }

    static bool IsFighting => GameController.Instance is { IsBattlePaused: false, BattleState: GameController.BattleStateEnum.InProgress };

    Vector2 AnyPlace => new(dice.Range(0, Screen.Width), dice.Range(0, Screen.Height));

    public void Move()
    {
        Gestures++;
        var screen = MenuManager.Instance?.CurrentMenu;
        gesturesIndoors = IsFighting || WholeGame.IsMapIdle ? 0 : gesturesIndoors + 1;
        bool isBored = gesturesIndoors > MostGesturesIndoors && dice.Happens(0.5f);
        // a tap might confirm, which would end the test
        bool isAskedToQuit = screen is QuitConfirmMenu;
        if (isBored || isAskedToQuit || screen is PauseMenu && dice.Happens(ChanceToLeavePause))
        {
            PressEscape();
            finger.Wait(LongestRest);
            return;
        }
        if (IsFighting && dice.Happens(ChanceOfBreak))
            WaitIdly();
        var target = ChooseTile() ?? ChooseButton() ?? AnyPlace;
        switch (dice.Percent())
        {
            case < 60:
                finger.Hold(target, dice.Next(0, 8));
                break;
            case < 70:
                finger.Hold(AnyPlace, dice.Next(0, 8));
                break;
            case < 76 when !IsFighting:
                UseKeyOrWheel(target);
                break;
            case < 95:
                finger.Drag(target, AnyPlace, dice.Next(2, 20));
                break;
            case < 98:
                finger.Drag(AnyPlace, AnyPlace, dice.Next(2, 20));
                break;
            default:
                if (!IsFighting || dice.Happens(ChanceOfEscape))
                    PressEscape();
                break;
        }
        finger.Wait(dice.Next(0, LongestRest));
    }

    void WaitIdly()
    {
        for (int i = 0; i < BreakFrames && IsFighting; i++)
            finger.Wait();
    }

    Vector2? ChooseTile()
    {
        if (!WholeGame.IsMapIdle || !dice.Happens(ChanceOfTile))
            return null;
        var tiles = Finger.FindTiles();
        return tiles.Count == 0 ? null : dice.Any(tiles).At;
    }

    void UseKeyOrWheel(Vector2 at)
    {
        Input.Move(at);
        if (dice.Happens(0.5f))
            Input.Turn(dice.Next(-2, 3));
        else
            finger.Press(dice.Any(keys));
    }

    Vector2? ChooseButton()
    {
        var all = Finger.FindButtons();
        if (IsFighting && !dice.Happens(ChanceOfOtherButton))
            all = [.. all.Where(static it => it.Object.GetInParents<CommonHireButton>() != null)];
        return all.Count == 0 ? null : Finger.MiddleOf(dice.Any(all).Object);
    }

    void PressEscape() => finger.Press(Key.Escape);
}
