namespace Skelmoor;

/// <summary>Lines in two alternating colours. Each instance has its own material, so that its colours can change independently.</summary>
public abstract class LinedGraphic : PatternGraphic
{
    readonly Material lines;
    Color lineColor1;
    Color lineColor2;

    private protected LinedGraphic(string shader, float spacing)
    {
        lines = Materials.CreatePattern(shader);
        Spacing = spacing;
        LineColor1 = new Color(1, 0, 0);
        LineColor2 = new Color(0, 1, 0);
    }

    protected override Material DefaultMaterial => lines;

    /// <summary>Width of a line.</summary>
    public float Spacing
    {
        get => Get("_Spacing");
        set => Set("_Spacing", value);
    }

    public Color LineColor1
    {
        get => lineColor1;
        set
        {
            lineColor1 = value;
            lines.Set("_LineColor1", value);
        }
    }

    public Color LineColor2
    {
        get => lineColor2;
        set
        {
            lineColor2 = value;
            lines.Set("_LineColor2", value);
        }
    }

    private protected float Get(string name) => lines.Get(name).X;

    private protected void Set(string name, float value) => lines.Set(name, value);

    protected override Bounds GetCoordinates(in Bounds area) => GetEdgeDistances(area);
}

/// <summary>A background of horizontal lines.</summary>
public sealed class HorizontalLines() : LinedGraphic(Shaders.UIHorizLines, spacing: 20)
{
    /// <summary>Transparent space between two lines.</summary>
    public float Gap
    {
        get => Get("_Gap");
        set => Set("_Gap", value);
    }
}

/// <summary>Slanted stripes.</summary>
public sealed class DiagonalLines : LinedGraphic
{
    public DiagonalLines() : base(Shaders.UIDiagLines, spacing: 4) => Direction = true;

    /// <summary>Whether the stripes rise to the right. They fall instead if the pivot is in the lower half.</summary>
    public bool Direction
    {
        get => Get("_Direction") > 0;
        set => Set("_Direction", value ? 1 : -1);
    }
}
