namespace Skelmoor;

/// <summary>Named colours for a screen to choose from.</summary>
public sealed class ColorContainer : Component
{
    public sealed record NamedColor(string Name, Color Value);

    public IReadOnlyList<NamedColor> Colors { get; init; } = [];

    public Color DefaultColor { get; init; }

    /// <summary>Returns the default colour for an unknown name.</summary>
    public Color GetColor(string name)
    {
        foreach (var color in Colors)
        {
            if (color.Name == name)
                return color.Value;
        }

        Log.Warning("Color not found: " + name);
        return DefaultColor;
    }
}
