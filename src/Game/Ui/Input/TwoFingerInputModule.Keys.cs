namespace Skelmoor;

/// <summary>Sends events for keys: the arrows, and those that press or cancel.</summary>
public sealed partial class TwoFingerInputModule
{
    static readonly Dictionary<string, (Key Less, Key More)> axes = new()
    {
        ["Horizontal"] = (Key.Left, Key.Right),
        ["Vertical"] = (Key.Down, Key.Up),
    };

    static readonly Dictionary<string, Key[]> buttons = new()
    {
        ["Submit"] = [Key.Enter, Key.PadEnter, Key.Space],
        ["Cancel"] = [Key.Escape],
    };

    static readonly Key[] arrows = [Key.Left, Key.Right, Key.Up, Key.Down];

    int consecutiveMoveCount;
    double lastMoveTime;
    Vector2 lastMoveVector;

    /// <summary>Repeats per second of a held arrow key.</summary>
    public float InputActionsPerSecond { get; set; } = 10;

    /// <summary>Seconds before a held arrow key first repeats.</summary>
    public float RepeatDelay { get; set; } = 0.5f;

    /// <summary>The only horizontal axis, in spite of the number.</summary>
    public string HorizontalAxis1 { get; set; } = "Horizontal";

    public string VerticalAxis { get; set; } = "Vertical";
    public string SubmitButton { get; set; } = "Submit";
    public string CancelButton { get; set; } = "Cancel";

    static bool IsPressed(string button) => Array.Exists(buttons[button], Input.IsPressed);

    static float GetAxisValue(string axis)
    {
        var (less, more) = axes[axis];
        return Input.GetAxis(less, more);
    }

    Vector2 GetRawMoveVector() => new(GetAxisValue(HorizontalAxis1), GetAxisValue(VerticalAxis));

    static bool SendUpdateEventToSelectedObject()
    {
        if (EventSystem.Selected == null)
            return false;

        var data = new EventData();
        EventSystem.Selected.Send(EventKinds.UpdateSelected, data);
        return data.IsUsed;
    }

    bool SendMoveEventToSelectedObject()
    {
        var move = GetRawMoveVector();
        if (move == default)
        {
            consecutiveMoveCount = 0;
            return false;
        }

        bool isNewPress = Array.Exists(arrows, Input.IsPressed);
        bool isRepeat = !isNewPress && Vector2.Dot(move, lastMoveVector) > 0;
        if (isRepeat)
        {
            float wait = consecutiveMoveCount == 1 ? RepeatDelay : 1 / InputActionsPerSecond;
            if (Clock.Unscaled <= lastMoveTime + wait)
                return false;
        }

        // Two held arrow keys move sideways, not diagonally.
        var direction = move.X != 0 ? new Vector2(move.X, 0) : move;
        var data = new MoveData(direction);
        // Nobody uses the event if nothing is selected.
        EventSystem.Selected.Send(EventKinds.Move, data);

        if (!data.IsUsed)
            KeyboardNavigation.Move(data);

        consecutiveMoveCount = isRepeat ? consecutiveMoveCount + 1 : 1;
        lastMoveTime = Clock.Unscaled;
        lastMoveVector = move;

        return data.IsUsed;
    }

    void SendSubmitEventToSelectedObject()
    {
        if (EventSystem.Selected is not { } selected)
            return;

        // A screen that opens behind the question which progress to keep selects its own button.
        var menu = selected.GetInParents<CommonMenu>();
        bool isCovered = menu != null && menu != KeyboardNavigation.Menu;
        // A screen's lock also blocks keys.
        if (isCovered || menu is { Locked: true })
            return;

        if (menu is { IgnoresInput: true })
        {
            if (IsEnterPressed)
                ExplainEarlyPress(selected);

            return;
        }

        bool isSubmitted = IsPressed(SubmitButton) && CanSubmit(selected, isSpace: !IsEnterPressed);
        bool isIgnored = isSubmitted && DoubleClickGuard.TryIgnore(selected, position: null);
        if (isSubmitted && !isIgnored && (!GreenButton.HasPrice(selected) || PressSeries.TryPay()))
            selected.Send(EventKinds.Submit, new EventData());
        if (IsPressed(CancelButton))
            selected.Send(EventKinds.Cancel, new EventData());
    }

    public static bool IsEnterPressed => Input.IsPressed(Key.Enter) || Input.IsPressed(Key.PadEnter);

    public static bool IsEnterOrSpacePressed => IsPressed("Submit");

    /// <summary>
    /// Whether Enter or the space bar can press this button. The space bar never pays, because it also picks things up in a battle and may
    /// be pressed by mistake. No key presses anything under a spinner.
    /// </summary>
    public static bool CanSubmit(SceneObject to, bool isSpace)
    {
        if (isSpace && GreenButton.HasPrice(to))
            return false;
        if (isSpace && to.GetInParents<CommonMenu>() is { IgnoresSpace: true })
            return false;

        return !WaitingIndicator.Covers(to);
    }
}
