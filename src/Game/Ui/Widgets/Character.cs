namespace Skelmoor;

/// <summary>Somebody who has a word with the player: his portrait swings in from the left, and slides out again. He does so in a pause too.</summary>
public sealed class Character : Component
{
    public enum State { None, Appearing, Active, Hiding }

    const float AppearShift = 76, AppearAngle = 20;
    const float AppearSeconds = 0.85f, DisappearSeconds = 0.1f;

    Tween? activeTween;
    float startX;

    /// <summary>Stands where it shall come to rest; the character's own object is inactive until he appears.</summary>
    public required SceneObject CharacterImg { get; init; }

    public State CurrentState { get; private set; }

    protected override void OnCreate() => startX = CharacterImg.Position.X;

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
        CharacterImg.Position = CharacterImg.Position with { X = startX - AppearShift };
        CharacterImg.Angle = AppearAngle;
        activeTween = new Sequence()
            .Append(CharacterImg.TweenX(startX, AppearSeconds).Eased(Ease.OutElastic))
            .Join(CharacterImg.TweenAngle(0, AppearSeconds).Eased(Ease.OutElastic))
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
        // An entrance that is cut short still tells whoever waits for it.
        StopTweens(complete: true);
        CurrentState = State.Hiding;
        activeTween = CharacterImg.TweenX(startX - AppearShift, DisappearSeconds).Eased(Ease.InQuad).On(TweenClock.Unscaled)
            .OnComplete(() => Object.Active = false);
    }

    public void StopTweens(bool complete) => TweenUtils.KillAndNull(ref activeTween, complete);
}
