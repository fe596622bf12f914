namespace Skelmoor;

/// <summary>A balloon under a bar that tells what the bar counts, and goes by itself. One speaks at a time.</summary>
static class BarNote
{
    const float Width = 150;
    const float PopSeconds = 0.2f, SecondsToRead = 3.5f;

    static SceneObject? shown;

    public static void Show(SceneObject bar, string text)
    {
        if (shown.Exists())
            shown.Destroy();
        var note = shown = bar.AddRect("note", TextAnchor.LowerCenter, 0, -2, 0, 0).Object;
        note.Add(new CanvasGroup { CatchesPointer = false });
        note.AddBalloon(text, Corners.CornerType.Top, Width);
        note.Scale = Vector2.Zero;
        new Sequence()
            .Append(note.TweenScale(1, PopSeconds).Eased(Ease.OutBack))
            .AppendInterval(SecondsToRead)
            .Append(note.TweenScale(0, PopSeconds).Eased(Ease.InBack))
            .On(TweenClock.Unscaled).TiedTo(note).OnComplete(note.Destroy);
    }
}
