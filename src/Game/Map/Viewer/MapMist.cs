namespace Skelmoor;

/// <summary>The colours of the fog over a set's map, all derived from the darkest one, which is configured.</summary>
public readonly record struct MapMist(Color Ground)
{
    public static MapMist ForActiveSet => new(SetManager.Instance.MistColor);

    public Color Bank => Brighten(factor: 1.55f, grey: 0.055f);
    public Color LitBank => Brighten(factor: 2.2f, grey: 0.12f);

    Color Brighten(float factor, float grey) =>
        new(Math.Min(1, Ground.R * factor + grey), Math.Min(1, Ground.G * factor + grey), Math.Min(1, Ground.B * factor + grey));
}
