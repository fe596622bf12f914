namespace Skelmoor.Engine;

/// <summary>The side or corner to which content is aligned: the lines of a text, the members of a layout group.</summary>
public enum TextAnchor
{
    UpperLeft, UpperCenter, UpperRight,
    MiddleLeft, MiddleCenter, MiddleRight,
    LowerLeft, LowerCenter, LowerRight,
}

public static class TextAnchors
{
    /// <summary>Returns this anchor as a fraction of the area: 0, 0 is the lower left corner and 1, 1 the upper right one.</summary>
    public static Vector2 ToPivot(this TextAnchor anchor) => new((int)anchor % 3 / 2f, 1 - (int)anchor / 3 / 2f);
}
