using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>Types out the text on the same object letter by letter.</summary>
public sealed class TextV2Typer : Component
{
    const float ShowLetterTime = 0.066f;

    RoutineHandle coPrintText;

    /// <summary>Whether the text waits for <see cref="BeginTyping"/> instead of being typed whenever it appears.</summary>
    public bool DontPrintOnEnable { get; set; }

    protected override void OnEnable()
    {
        if (!DontPrintOnEnable)
            BeginTyping();
    }

    protected override void OnDisable() => Stop();

    void Stop()
    {
        Timing.KillRoutines(coPrintText);
        AudioPlayer.Instance.EndDucking(this);
    }

    /// <summary>Types the text from its first letter.</summary>
    /// <param name="callback">called after the last letter, but not if the typing was skipped</param>
    public void BeginTyping(Action? callback = null)
    {
        Timing.KillRoutines(coPrintText);
        coPrintText = this.RunRoutineOnSceneObject(CoPrintText(callback), Segment.Realtime);
    }

    IEnumerator<float> CoPrintText(Action? callback)
    {
        if (Object.Get<TextV2>() is not { } text)
            yield break;

        // The number of letters depends on the layout.
        Canvas.UpdateLayouts();
        AudioPlayer.Instance.BeginDucking(this);

        float start = Timing.LocalTime;
        int shownCount = 0;
        // The text may change meanwhile, so its letters are counted each time.
        while (shownCount < text.GetActualPrintedLettersCount())
        {
            // In a slow frame, several letters are due.
            int dueCount = (int)((Timing.LocalTime - start) / ShowLetterTime) + 1;
            shownCount = Math.Clamp(dueCount, shownCount + 1, text.GetActualPrintedLettersCount());
            SoundManager.TryPlayOn<SoundsBattle>(sounds => sounds.PlayPrintTextSound());
            text.DrawNLetters(shownCount);
            yield return Timing.WaitForSeconds(ShowLetterTime);
        }

        AudioPlayer.Instance.EndDucking(this);
        callback?.Invoke();
    }

    /// <summary>Shows the whole text at once, without calling the callback of <see cref="BeginTyping"/>.</summary>
    public void SkipPrint()
    {
        Stop();
        if (Object.Get<TextV2>() is { } text)
            text.DrawNLetters(text.Text.Length);
    }
}
