namespace Skelmoor;

/// <summary>Plays the standard click sound when the button or toggle on the same object is pressed or turned on.</summary>
public sealed class OnClickSound : Component
{
    Button? button;

    protected override void OnCreate()
    {
        button = Object.Get<Button>();
        if (button != null)
            Object.GetOrAdd<PointerEvents>().PointerDown += OnButtonDown;
        else if (Object.Get<Toggle>() is { } toggle)
            toggle.ValueChanged += OnToggleClicked;
    }

    public void OnButtonDown(PointerData data)
    {
        if (button is { IsActiveInScene: true, IsInteractable: true })
            PlaySound();
    }

    public void OnToggleClicked(bool isOn)
    {
        if (isOn)
            PlaySound();
    }

    public static void PlaySound() => SoundManager.TryPlayOn<SoundsCommon>(it => it.ButtonTap());
}
