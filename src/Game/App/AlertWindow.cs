namespace Skelmoor;

/// <summary>
/// A modal message with one or two buttons, over any scene. Pauses the game. Enter presses the first button, Escape the last one.
/// </summary>
sealed class AlertWindow : Component, ILateFrameHandler
{
    const float Width = 420, Margin = 16, ButtonHeight = 44, MaxTextHeight = 150;

    bool isAnswered;

    public required bool IsQuestion { private get; init; }

    public required NativeAlertCallback Answered { private get; init; }

    public required EventSystem.FocusState PreviousFocus { private get; init; }

    /// <param name="negativeText">empty for a message with a single button</param>
    public static void Open(string message, string positiveText, string negativeText, NativeAlertCallback onClicked)
    {
        bool isQuestion = negativeText != "";
        var alert = new AlertWindow { IsQuestion = isQuestion, Answered = onClicked, PreviousFocus = EventSystem.Focus };
        var canvas = Overlay.Open("alert", SceneLayers.Alert);
        canvas.Add(alert);

        var paper = canvas.AddPaper(TextAnchor.MiddleCenter, 0, 0, Width, 0);
        float height = AddMessage(paper, message);
        paper.Rect.SizeDelta = new Vector2(Width, height + ButtonHeight + 3 * Margin);

        float positiveX = isQuestion ? 80 : 0;
        var buttonPositive = paper.AddGreenButton(positiveText, TextAnchor.LowerCenter, positiveX, Margin, 140, ButtonHeight, size: 15);
        buttonPositive.Clicked = () => alert.Answer(isNegative: false);

        if (!isQuestion)
            return;

        var buttonNegative = paper.AddBlueButton(negativeText, TextAnchor.LowerCenter, -80, Margin, 140, ButtonHeight);
        buttonNegative.Clicked = () => alert.Answer(isNegative: true);
    }

    protected override void OnCreate()
    {
        Input.CaptureKeys();
        Clock.IsHalted = true;
    }

    public void OnLateFrame()
    {
        bool isEnterPressed = Input.IsCapturedPress(Key.Enter) || Input.IsCapturedPress(Key.PadEnter);
        if (isEnterPressed && !DoubleClickGuard.TryIgnore(Object, position: null))
            Answer(isNegative: false);
        else if (Input.IsCapturedPress(Key.Escape))
            Answer(isNegative: IsQuestion);
    }

    void Answer(bool isNegative)
    {
        if (isAnswered)
            return;

        isAnswered = true;
        Input.StopCapturingKeys();
        Clock.IsHalted = false;
        // The screen below may have shown its button for Enter meanwhile.
        if (!EventSystem.Focus.Default.Exists())
            EventSystem.RestoreFocus(PreviousFocus, useDefault: false);

        Overlay.Close(Object);
        // of a double press, the second mustn't pay for something below
        PressSeries.OnAppeared();
        Answered(isNegative);
    }

    /// <summary>Adds the message, which scrolls if it is too long.</summary>
    /// <returns>the visible height of the message</returns>
    static float AddMessage(SceneObject paper, string message)
    {
        const float textWidth = Width - 2 * Margin;
        var view = paper.AddRect("view", TextAnchor.UpperCenter, 0, -Margin, textWidth, MaxTextHeight);
        view.Object.Add<ClipRect>();

        var text =
            view.Object.AddText(
                message, TextAnchor.UpperLeft, 0, 0, textWidth, 0, BMFont.FontFamily.Arial10, size: 10, TextColorPalette.OnPaper);
        text.IsRaycastTarget = true;

        float height = text.PreferredHeight;
        text.Rect.SizeDelta = new Vector2(textWidth, height);
        view.SizeDelta = new Vector2(textWidth, Math.Min(height, MaxTextHeight));

        if (height > MaxTextHeight)
            view.Object.Add(new ScrollRect { Content = text.Rect, Horizontal = false });

        return view.SizeDelta.Y;
    }
}
