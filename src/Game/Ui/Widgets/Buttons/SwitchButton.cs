namespace Skelmoor;

/// <summary>A button that turns something on and off, and shows the current state.</summary>
public sealed class SwitchButton : GreenButton
{
    bool isOn = true;

    /// <summary>Crosses the icon out.</summary>
    public required Image OffIcon { get; init; }

    /// <summary>Says "on" or "off".</summary>
    public required TextV2 StateText { get; init; }

    public event Action<bool> Switched = delegate { };

    public bool IsOn
    {
        get => isOn;
        set
        {
            isOn = value;
            UpdateVisuals();
        }
    }

    protected override void OnCreate()
    {
        base.OnCreate();

        Clicked = () =>
        {
            IsOn = !IsOn;
            Log.SafeInvoke(Switched, IsOn);
        };

        UpdateVisuals();
    }

    void UpdateVisuals()
    {
        // The state may be set before the button has an object.
        if (Object == null)
            return;

        var sprite = Assets.GetSprite(isOn ? "ui/button-round" : "ui/button-round-grey");
        SetSprites(sprite, Assets.GetSprite("ui/button-round-pressed"));
        Icon.Color = Engine.Color.White.WithAlpha(isOn ? 1 : 0.55f);
        OffIcon.Object.Active = !isOn;
        StateText.Text = Texts.Get(isOn ? "gui.switch.on" : "gui.switch.off");
        StateText.PaletteIndex = isOn ? TextColorPalette.GoodNote : TextColorPalette.FaintNote;
    }
}
