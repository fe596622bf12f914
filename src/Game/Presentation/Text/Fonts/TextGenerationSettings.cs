namespace Skelmoor;

public enum HorizontalTextAligment { Left, Center, Right }

public enum VerticalTextAligment { Top, Middle, Bottom }

/// <summary>Settings for laying out a text.</summary>
public readonly record struct TextGenerationSettings
{
    /// <summary>The colour of letters without a colour tag.</summary>
    public Color Color { get; init; }

    /// <summary>Units added between lines, rounded towards zero.</summary>
    public float LineSpacing { get; init; }

    public TextAnchor TextAnchor { get; init; }

    /// <summary>Whether lines wrap at the rectangle's width.</summary>
    public bool Wraps { get; init; }

    /// <summary>Whether lines are balanced to about equal length, so that the last one isn't a single word.</summary>
    public bool HasBalancedLines { get; init; }

    /// <summary>Size of the rectangle.</summary>
    public Vector2 GenerationExtents { get; init; }

    /// <summary>The point of the rectangle that positions are relative to, from 0 to 1.</summary>
    public Vector2 Pivot { get; init; }
}
