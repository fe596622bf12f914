using Skelmoor.Debugging;

namespace Skelmoor.Workbench;

/// <summary>Taps, drags and presses keys at random, mostly where there is something to press.</summary>
sealed class RandomInput(Dice dice, Finger finger)
{
    /// <summary>
    /// In a fight, the chances of pressing a button other than a card, and Escape. Low, so that most fights are finished.
    /// </summary>
    const float OtherButtonChance = 0.003f, EscapeChance = 0.03f;

    /// <summary>The longest pause after a gesture.</summary>
    const int MaxIdleFrames = 45;

    /// <summary>How often the player leaves the pause screen immediately. Its other buttons would end most battles.</summary>
    const float LeavePauseChance = 0.85f;

    /// <summary>How often the player does nothing for a while, so that some fights are lost.</summary>
    const float BreakChance = 0.002f;
    const int BreakFrames = 100 * 60;

    /// <summary>How often the player taps a map tile instead of a button.</summary>
    const float TileChance = 0.2f;

    /// <summary>Gestures after which the player starts to leave all screens. Otherwise he would never get out of the shop.</summary>
    const int MaxMenuGestures = 25;

    static readonly Key[] keys = [Key.Enter, Key.Escape, Key.Left, Key.Right, Key.Up, Key.Down];

    int menuGestures;

    public int GestureCount { get; private set; }

    static bool IsFighting => GameController.Instance is { IsBattlePaused: false, IsInProgress: true };

    Vector2 RandomPosition => new(dice.Range(0, Screen.Width), dice.Range(0, Screen.Height));

    public void Move()
    {
        GestureCount++;

        var screen = MenuManager.Instance?.CurrentMenu;
        menuGestures = IsFighting || WholeGame.IsMapIdle ? 0 : menuGestures + 1;

        if (WantsToLeave(screen))
        {
            PressEscape();
            finger.Wait(MaxIdleFrames);
            return;
        }

        if (IsFighting && dice.Chance(BreakChance))
            WaitIdly();

        var target = ChooseTile() ?? ChooseButton() ?? RandomPosition;
        switch (dice.Percent())
        {
            case < 60:
                finger.Hold(target, dice.Next(0, 8));
                break;
            case < 70:
                finger.Hold(RandomPosition, dice.Next(0, 8));
                break;
            // in fights, a FidgetyPlayer presses the keys
            case < 76 when !IsFighting:
                UseKeyOrWheel(target);
                break;
            case < 95:
                finger.Drag(target, RandomPosition, dice.Next(2, 20));
                break;
            case < 98:
                finger.Drag(RandomPosition, RandomPosition, dice.Next(2, 20));
                break;
            default:
                if (!IsFighting || dice.Chance(EscapeChance))
                    PressEscape();
                break;
        }

        finger.Wait(dice.Next(0, MaxIdleFrames));
    }

    bool WantsToLeave(CommonMenu? screen)
    {
        if (menuGestures > MaxMenuGestures && dice.Chance(0.5f))
            return true;

        // a tap might confirm, which would end the test
        if (screen is QuitConfirmMenu)
            return true;

        return screen is PauseMenu && dice.Chance(LeavePauseChance);
    }

    void WaitIdly()
    {
        for (int i = 0; i < BreakFrames && IsFighting; i++)
            finger.Wait();
    }

    Vector2? ChooseTile()
    {
        if (!WholeGame.IsMapIdle || !dice.Chance(TileChance))
            return null;

        var tiles = Finger.FindTiles();
        return tiles.Count == 0 ? null : dice.Pick(tiles).Position;
    }

    void UseKeyOrWheel(Vector2 position)
    {
        Input.Move(position);

        if (dice.Chance(0.5f))
            Input.Scroll(dice.Next(-2, 3));
        else
            finger.Press(dice.Pick(keys));
    }

    Vector2? ChooseButton()
    {
        var all = Finger.FindButtons();
        if (IsFighting && !dice.Chance(OtherButtonChance))
            all = [.. all.Where(it => it.Object.GetInParents<CommonHireButton>() != null)];

        return all.Count == 0 ? null : Finger.GetCenter(dice.Pick(all).Object);
    }

    void PressEscape() => finger.Press(Key.Escape);
}
