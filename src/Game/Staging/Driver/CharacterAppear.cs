namespace Skelmoor;

/// <summary>
/// A character who appears and disappears with a sound. A click, Space, Enter or Escape skips the speech, or dismisses the character.
/// </summary>
public sealed class CharacterAppear : Character, IFrameHandler
{
    protected override void OnBeginAppearing() => PlaySound();

    protected override void OnBeginDisappearing() => PlaySound();

    static void PlaySound() => SoundManager.TryPlayOn<SoundsCommon>(it => it.MenuShow());

    public void OnFrame()
    {
        bool isKeyPressed = TwoFingerInputModule.IsEnterOrSpacePressed || Input.IsBackPressed;
        bool isClicked = Input.PointerChanges.Any(change => change.IsPress);
        if ((isKeyPressed || isClicked) && CurrentState == State.Active)
            SkipOrBeginDisappearing();
    }
}
