namespace Skelmoor;

/// <summary>
/// A character who appears and disappears with a sound. A click, Space, Enter or Escape skips the speech, or dismisses the character.
/// </summary>
public sealed class CharacterAppear : Character, IFrameHandler
{
    /// <summary>
    /// Minimum time between two presses that count. Otherwise a double click, or the last clicks of a fight, would dismiss the character before
    /// his text can be read.
    /// </summary>
    const double SecondsBetweenPresses = 0.3;

    double lastPressTime = double.NegativeInfinity;

    protected override void OnBeginAppearing() => PlaySound();

    protected override void OnBeginDisappearing() => PlaySound();

    static void PlaySound() => SoundManager.TryPlayOn<SoundsCommon>(it => it.MenuShow());

    public void OnFrame()
    {
        bool isKeyPressed = TwoFingerInputModule.IsEnterOrSpacePressed || Input.IsBackPressed;
        bool isClicked = Input.PointerChanges.Any(change => change.IsPress);
        bool isPressed = isKeyPressed || isClicked;
        bool isTooEarly = Clock.PlayerTime - lastPressTime < SecondsBetweenPresses - Clock.Tolerance;
        if (!isPressed || isTooEarly || CurrentState != State.Active)
            return;

        lastPressTime = Clock.PlayerTime;
        SkipOrBeginDisappearing();
    }
}
