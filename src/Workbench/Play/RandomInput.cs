using Skelmoor.Debugging;

namespace Skelmoor.Workbench;

/// <summary>Taps, drags and presses Escape without a plan, mostly where there is something to click.</summary>
sealed class RandomInput(Dice dice, Finger finger)
{
    /// <summary>Chances of a touch beside the cards, and of Escape: rare enough to see the end of most battles.</summary>
    const float Distraction = 0.003f, Impatience = 0.03f;

    /// <summary>Frames between two gestures.</summary>
    const int LongestRest = 45;

    /// <summary>Most pauses are stumbled into. If any button there might be pressed, no battle would last to its end.</summary>
    const float Loyalty = 0.85f;

    /// <summary>Now and then the player leaves the keyboard for a while, which is how battles are lost.</summary>
    const float Thirst = 0.002f;
    const int TeaFrames = 100 * 60;

    /// <summary>How often the player taps the map in place of a button.</summary>
    const float Wanderlust = 0.2f;

    /// <summary>Gestures until the player goes back to the road: the shop has so many buttons that it would never leave.</summary>
    const int Boredom = 25;

    static readonly Key[] keys = [Key.Enter, Key.Escape, Key.Left, Key.Right, Key.Up, Key.Down];

    int gesturesIndoors;

    public int Gestures { get; private set; }

    static bool IsFighting => GameController.Instance is { IsBattlePaused: false, BattleState: GameController.BattleStateEnum.InProgress };

    Vector2 AnyPlace => new(dice.Range(0, Screen.Width), dice.Range(0, Screen.Height));

    public void Move()
    {
        Gestures++;
        // Any tap might say yes, and the hour would be over.
        var screen = MenuManager.Instance?.CurrentMenu;
        gesturesIndoors = IsFighting || WholeGame.IsMapIdle ? 0 : gesturesIndoors + 1;
        bool isBored = gesturesIndoors > Boredom && dice.Happens(0.5f);
        if (isBored || screen is QuitConfirmMenu || screen is PauseMenu && dice.Happens(Loyalty))
        {
            PressEscape();
            finger.Wait(LongestRest);
            return;
        }
        if (IsFighting && dice.Happens(Thirst))
            WaitIdly();
        var target = ChooseTile() ?? (ChooseButton() is { } button ? Finger.MiddleOf(button.Object) : AnyPlace);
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
                if (!IsFighting || dice.Happens(Impatience))
                    PressEscape();
                break;
        }
        finger.Wait(dice.Next(0, LongestRest));
    }

    /// <summary>The end of a battle ends the break.</summary>
    void WaitIdly()
    {
        for (int i = 0; i < TeaFrames && IsFighting; i++)
            finger.Wait();
    }

    /// <summary>On the bare map: a tile in sight with something to do.</summary>
    Vector2? ChooseTile()
    {
        if (!WholeGame.IsMapIdle || !dice.Happens(Wanderlust))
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

    Selectable? ChooseButton()
    {
        var all = Finger.FindButtons();
        if (IsFighting && !dice.Happens(Distraction))
            all = [.. all.Where(static it => it.Object.GetInParents<CommonHireButton>() != null)];
        return all.Count == 0 ? null : dice.Any(all);
    }

    void PressEscape() => finger.Press(Key.Escape);
}
