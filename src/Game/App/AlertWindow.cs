namespace Skelmoor;

/// <summary>
/// A sheet of paper with a message and one or two buttons. It needs nothing of the scene below, lies over all of it, and goes on
/// in a pause.
/// </summary>
static class AlertWindow
{
    const float Width = 420, Rim = 16, Button = 44, LongestText = 150;

    /// <param name="onClicked">gets true for the negative button</param>
    public static void Open(string message, string positive, string negative, Action<bool> onClicked)
    {
        var canvas = Overlay.Open("alert", SceneLayers.Alert);
        var paper = canvas.AddPaper(TextAnchor.MiddleCenter, 0, 0, Width, 0);
        float height = AddMessage(paper, message);
        paper.Rect!.SizeDelta = new Vector2(Width, height + Button + 3 * Rim);

        void Answer(bool isNegative)
        {
            Overlay.Close(canvas);
            onClicked(isNegative);
        }
        bool isQuestion = negative != "";
        paper.AddGreenButton(positive, TextAnchor.LowerCenter, isQuestion ? 80 : 0, Rim, 140, Button, size: 15).Clicked = () => Answer(false);
        if (isQuestion)
            paper.AddBlueButton(negative, TextAnchor.LowerCenter, -80, Rim, 140, Button).Clicked = () => Answer(true);
    }

    /// <summary>One that is too long can be scrolled.</summary>
    /// <returns>the height that it takes</returns>
    static float AddMessage(SceneObject paper, string message)
    {
        const float room = Width - 2 * Rim;
        var view = paper.AddRect("view", TextAnchor.UpperCenter, 0, -Rim, room, LongestText);
        view.Object.Add<ClipRect>();
        var text = view.Object.AddText(message, BMFont.FontFamily.Arial10, 10, TextAnchor.UpperLeft, 0, 0, room, 0, TextColorPalette.OnPaper);
        text.CatchesPointer = true;
        float height = text.PreferredHeight;
        text.Rect.SizeDelta = new Vector2(room, height);
        view.SizeDelta = new Vector2(room, Math.Min(height, LongestText));
        if (height > LongestText)
            view.Object.Add(new ScrollRect { Content = text.Rect, Horizontal = false });
        return view.SizeDelta.Y;
    }
}
