namespace Skelmoor;

/// <summary>Lays a colour over the picture or figure of its object, as strong as the colour's opacity, and flashes it.</summary>
public sealed class LerpImageColor : Blinker
{
    public Color LerpColor { get; private set; }

    /// <summary>Shows this colour; while the component is off, it is only kept.</summary>
    public void SetLerpColorColor(Color newColor)
    {
        LerpColor = newColor;
        if (Running && !IsBlinking)
            Mix = newColor;
    }

    protected override void OnEnable() => Mix = LerpColor;

    protected override void OnDisable() => Mix = Color.Clear;
}
