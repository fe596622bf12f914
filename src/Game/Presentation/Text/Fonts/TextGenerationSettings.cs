namespace Skelmoor;

public enum HorizontalTextAligment { Left, Center, Right }

public enum VerticalTextAligment { Top, Middle, Bottom }

/// <summary>What a font needs to know to lay out a text.</summary>
public readonly record struct TextGenerationSettings
{
    /// <summary>The colour of all letters that have none of their own.</summary>
    public Color Color { get; init; }

    /// <summary>Units added between lines; fractions are cut off.</summary>
    public float LineSpacing { get; init; }

    public TextAnchor TextAnchor { get; init; }

    /// <summary>Whether lines break at the rectangle's width.</summary>
    public bool Wraps { get; init; }

    /// <summary>Whether lines are made about equally long, so that no word is left alone in the last.</summary>
    public bool HasEvenLines { get; init; }

    /// <summary>Size of the rectangle.</summary>
    public Vector2 GenerationExtents { get; init; }

    /// <summary>The point of the rectangle from which places count, from 0 to 1.</summary>
    public Vector2 Pivot { get; init; }
}
