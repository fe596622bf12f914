using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>A strip of paper over the stop that tells one thing after the other, and goes.</summary>
sealed class BusStopNews : Component
{
    const float SecondsUntilFirst = 1.2f, SecondsToRead = 3, FadeSeconds = 0.25f;
    const float Width = 330, Height = 30, Below = -44;

    public required IReadOnlyList<string> News { get; init; }

    protected override void OnStart() => this.RunRoutineOnSceneObject(CoTell());

    IEnumerator<float> CoTell()
    {
        yield return Timing.WaitForSeconds(SecondsUntilFirst);
        foreach (string line in News)
        {
            var paper = Object.AddPaper(TextAnchor.UpperCenter, 0, Below, Width, Height);
            paper.AddSentence(line, TextAnchor.MiddleCenter, 0, 0, TextColorPalette.OnPaper);
            var group = paper.Add(new CanvasGroup { Opacity = 0 });
            group.TweenOpacity(1, FadeSeconds);
            SoundManager.TryPlayOn<SoundsMap>(static it => it.NewQuest());
            yield return Timing.WaitForSeconds(SecondsToRead);
            group.TweenOpacity(0, FadeSeconds);
            yield return Timing.WaitForSeconds(FadeSeconds);
            paper.Destroy();
        }
    }
}
