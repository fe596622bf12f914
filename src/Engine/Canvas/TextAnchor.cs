namespace Skelmoor.Engine;

/// <summary>The side or corner of a room at which its content stands: lines of a text, members of a layout group.</summary>
public enum TextAnchor
{
    UpperLeft, UpperCenter, UpperRight,
    MiddleLeft, MiddleCenter, MiddleRight,
    LowerLeft, LowerCenter, LowerRight,
}

public static class TextAnchors
{
    /// <summary>Returns this place as shares of the room: 0, 0 is the lower left corner and 1, 1 the upper right one.</summary>
    public static Vector2 Share(this TextAnchor anchor) => new((int)anchor % 3 / 2f, 1 - (int)anchor / 3 / 2f);
}
