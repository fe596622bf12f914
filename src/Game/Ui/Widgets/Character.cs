namespace Skelmoor;

/// <summary>A character who talks to the player. The portrait swings in from the left and slides out again, even during a pause.</summary>
public class Character : Component
{
    public enum State { None, Appearing, Active, Hiding }

    const float AppearShift = 76, AppearAngle = 20;
    const float AppearSeconds = 0.85f, DisappearSeconds = 0.1f;

    const float FadeAlpha = 0.6f, FadeSeconds = 0.3f;

    Tween? activeTween, fadeTween;
    float startX;

    /// <summary>The portrait at its final position. The character's object is inactive until he appears.</summary>
    public required SceneObject FigureObject { get; init; }

    public State CurrentState { get; private set; }

    /// <summary>Dims the background behind the character.</summary>
    public Graphic? Fade { get; init; }

    /// <summary>Whether the text is still being typed, so that a key press or click only completes it.</summary>
    public bool IsSkipNeed { get; set; }

    public event Action CharacterStartedDisappearing = delegate { };
    public event Action CharacterDisappeared = delegate { };

    /// <summary>Raised when the player wants to see the whole text at once.</summary>
    public event Action SkipPrint = delegate { };

    protected virtual void OnBeginAppearing() { }

    protected virtual void OnBeginDisappearing() { }

    protected override void OnCreate() => startX = FigureObject.Position.X;

    protected override void OnDisable()
    {
        StopTweens(complete: false);
        CurrentState = State.None;
        Object.Active = false;
    }

    public void BeginAppearing(Action? onAppeared = null)
    {
        if (CurrentState != State.None)
        {
            Log.Warning($"Character.BeginAppearing state is {CurrentState}");
            return;
        }

        Object.Active = true;
        CurrentState = State.Appearing;
        OnBeginAppearing();
        FadeTo(FadeAlpha, FadeSeconds);

        FigureObject.Position = FigureObject.Position with { X = startX - AppearShift };
        FigureObject.Angle = AppearAngle;
        activeTween = new Sequence()
            .Append(FigureObject.TweenX(startX, AppearSeconds).WithEase(Ease.OutElastic))
            .Join(FigureObject.TweenAngle(0, AppearSeconds).WithEase(Ease.OutElastic))
            .On(TweenClock.Unscaled)
            .OnComplete(() =>
            {
                CurrentState = State.Active;
                onAppeared?.Invoke();
            });
    }

    public void BeginDisappearing()
    {
        if (CurrentState is not (State.Appearing or State.Active))
        {
            Log.Warning($"Character.BeginDisappearing state is {CurrentState}");
            return;
        }

        // A skipped entrance still raises its event.
        StopTweens(complete: true);
        CurrentState = State.Hiding;
        OnBeginDisappearing();
        FadeTo(0, DisappearSeconds);

        activeTween = FigureObject.TweenX(startX - AppearShift, DisappearSeconds).WithEase(Ease.InQuad).On(TweenClock.Unscaled)
            .OnComplete(() =>
            {
                Object.Active = false;
                CharacterDisappeared();
            });

        CharacterStartedDisappearing();
    }

    /// <summary>Completes the text that is being typed; if there is none, makes the character leave.</summary>
    public void SkipOrBeginDisappearing()
    {
        if (IsSkipNeed)
            SkipPrint();
        else
            BeginDisappearing();
    }

    void FadeTo(float alpha, float seconds)
    {
        if (Fade is not { } fade)
            return;

        fadeTween?.Kill();
        fade.Object.Active = true;
        fadeTween = fade.TweenAlpha(alpha, seconds).On(TweenClock.Unscaled).OnComplete(() => fade.Object.Active = alpha > 0);
    }

    public void StopTweens(bool complete) => TweenUtils.KillAndNull(ref activeTween, complete);
}
