namespace Skelmoor;

/// <summary>Blends a colour over the picture or figure of its object by the colour's opacity, and can flash it.</summary>
public sealed class LerpImageColor : Blinker
{
    public Color LerpColor { get; private set; }

    /// <summary>Sets the colour. It takes effect once the component is enabled.</summary>
    public void SetLerpColorColor(Color newColor)
    {
        LerpColor = newColor;
        if (IsActiveInScene && !IsBlinking)
            Mix = newColor;
    }

    protected override void OnEnable() => Mix = LerpColor;

    protected override void OnDisable() => Mix = Color.Clear;
}
