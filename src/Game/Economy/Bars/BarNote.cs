using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>A balloon under a bar that tells what the bar counts, and goes by itself. One speaks at a time.</summary>
sealed class BarNote : Component
{
    const float SecondsToRead = 4;

    static BalloonMessage? shown;

    /// <param name="source">what was tapped</param>
    public static void Show(SceneObject source, string text)
    {
        if (shown.Exists())
            shown.Close();
        var note = shown = BalloonMessageManager.SpawnBalloon(
            text, source, MenuManager.Instance.Object, Corners.CornerType.Top, closeOnClick: true, overlap: 0, closeOnScroll: false,
            fitToScreen: true);
        note.Object.Add<BarNote>();
        Timing.CallDelayed(SecondsToRead, () => note.Close(), note.Object);
    }

    protected override void OnCreate() => CommonMenu.AnyMenuShowed += Vanish;

    protected override void OnDestroy() => CommonMenu.AnyMenuShowed -= Vanish;

    /// <summary>At once, or it would stay in the blurred picture behind the screen.</summary>
    void Vanish()
    {
        Object.Active = false;
        Object.Destroy();
    }
}
