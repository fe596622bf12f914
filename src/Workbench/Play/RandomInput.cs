using Skelmoor.Debugging;

namespace Skelmoor.Workbench;

/// <summary>Taps, drags and presses Escape without a plan, mostly where there is something to click.</summary>
/// <param name="wait">lets a frame pass</param>
sealed class RandomInput(Dice dice, Action wait)
{
    /// <summary>Who wants to see the end of a battle rarely touches anything but his cards, and Escape even less.</summary>
    const float Distraction = 0.003f, Impatience = 0.03f;

    /// <summary>Frames between two gestures.</summary>
    const int LongestRest = 45;

    /// <summary>Most pauses are stumbled into. If any button there might be pressed, no battle would last to its end.</summary>
    const float Loyalty = 0.85f;

    /// <summary>Now and then he goes to make tea, which is how battles are lost.</summary>
    const float Thirst = 0.002f;
    const int TeaFrames = 100 * 60;

    /// <summary>How often he turns to the county in place of a button.</summary>
    const float Wanderlust = 0.2f;

    static readonly Key[] keys = [Key.Enter, Key.Escape, Key.Left, Key.Right, Key.Up, Key.Down];

    public int Gestures { get; private set; }

    static bool IsFighting => GameController.Instance is { IsBattlePaused: false, BattleState: GameController.BattleStateEnum.InProgress };

    Vector2 AnyPlace => new(dice.Range(0, Screen.Width), dice.Range(0, Screen.Height));

    public void Move()
    {
        Gestures++;
        // Any tap might say yes, and the hour would be over.
        var screen = MenuManager.Instance?.CurrentMenu;
        if (screen is QuitConfirmMenu || screen is PauseMenu && dice.Happens(Loyalty))
        {
            PressEscape();
            Wait(LongestRest);
            return;
        }
        if (IsFighting && dice.Happens(Thirst))
            MakeTea();
        var target = ChooseTile() ?? (ChooseButton() is { } button ? MiddleOf(button) : AnyPlace);
        switch (dice.Percent())
        {
            case < 60:
                Hold(target, dice.Next(0, 8));
                break;
            case < 70:
                Hold(AnyPlace, dice.Next(0, 8));
                break;
            case < 76 when !IsFighting:
                UseKeyOrWheel(target);
                break;
            case < 95:
                Drag(target, AnyPlace);
                break;
            case < 98:
                Drag(AnyPlace, AnyPlace);
                break;
            default:
                if (!IsFighting || dice.Happens(Impatience))
                    PressEscape();
                break;
        }
        Wait(dice.Next(0, LongestRest));
    }

    /// <summary>The bang at a battle's end calls him back.</summary>
    void MakeTea()
    {
        for (int i = 0; i < TeaFrames && IsFighting; i++)
            wait();
    }

    /// <summary>All that a click would reach now.</summary>
    public static IReadOnlyList<Button> FindButtons() =>
        [.. Scene.Roots.SelectMany(static root => root.GetInChildren<Button>()).Where(IsReachable)];

    /// <summary>On the bare map: a tile in sight that has something for him.</summary>
    Vector2? ChooseTile()
    {
        if (!WholeGame.IsMapIdle || !dice.Happens(Wanderlust))
            return null;
        Vector2[] places =
        [
            .. TilesStorage.Instance.CellCollection.MainTiles
                .Where(static cell => cell.IsClickableMission || cell.CanBeOpenedForFuel || cell.HasRewardWaiting)
                .Select(static cell => TileUtils.Map2RealCoords(cell.Coord) + new Vector2(0, TileUtils.TileHeight / 2))
                .Select(MapController.Instance.MainCamera.ToScreen)
                .Where(static at => at.X > 0 && at.X < Screen.Width && at.Y > 0 && at.Y < Screen.Height),
        ];
        return places.Length == 0 ? null : dice.Any(places);
    }

    void UseKeyOrWheel(Vector2 at)
    {
        Input.Move(at);
        if (dice.Happens(0.5f))
            Input.Turn(dice.Next(-2, 3));
        else
            Press(dice.Any(keys));
    }

    Button? ChooseButton()
    {
        var all = FindButtons();
        if (IsFighting && !dice.Happens(Distraction))
            all = [.. all.Where(static it => it.Object.GetInParents<CommonHireButton>() != null)];
        return all.Count == 0 ? null : dice.Any(all);
    }

    static bool IsReachable(Button button) =>
        button is { Running: true, IsInteractable: true } && button.Object.Canvas?.Camera != null
            && PointerHit.At(MiddleOf(button)).Object.FindHandler<IPointerClickHandler>() == button.Object;

    static Vector2 MiddleOf(Button button) => button.Object.Canvas!.Camera!.ToScreen(button.Object.Rect!.ToWorld(new Vector2(0.5f)));

    /// <param name="frames">0 for down and up within one frame</param>
    void Hold(Vector2 at, int frames)
    {
        Input.Press(at);
        Wait(frames);
        Input.Release(at);
        wait();
    }

    void Drag(Vector2 from, Vector2 to)
    {
        int frames = dice.Next(2, 20);
        Input.Press(from);
        for (int i = 1; i <= frames; i++)
        {
            wait();
            Input.Move(Vector2.Lerp(from, to, i / (float)frames));
        }
        Input.Release(to);
        wait();
    }

    void PressEscape() => Press(Key.Escape);

    void Press(Key key)
    {
        Input.Press(key);
        wait();
        Input.Release(key);
    }

    void Wait(int frames)
    {
        for (int i = 0; i < frames; i++)
            wait();
    }
}
