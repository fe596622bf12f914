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
    public static Vector2 ToPivot(this TextAnchor anchor)
    {
        // The members of the enumeration are three rows of three, from the upper left.
        int column = (int)anchor % 3;
        int row = (int)anchor / 3;
        return new Vector2(column / 2f, 1 - row / 2f);
    }
}
