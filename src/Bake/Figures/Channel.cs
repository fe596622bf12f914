namespace Skelmoor.Bake;

/// <summary>
/// A property that a clip animates, such as a part's position. Drawings use texels, with y down and clockwise angles; the game uses units,
/// with y up and counterclockwise angles. Values are negated by "0 - value", which avoids -0.
/// </summary>
static class Channel
{
    /// <summary>
    /// Whether there is such a channel: position, rotation (r), scale, opacity (a), or how far the far hand reaches for the weapon (grip).
    /// </summary>
    public static bool IsKnown(string channel) => channel is "x" or "y" or "r" or "sx" or "sy" or "a" or "grip";

    /// <summary>Converts a value from a drawing to the game's unit and direction.</summary>
    public static float Convert(string channel, float drawnValue) => channel switch
    {
        "x" => drawnValue / Drawing.TexelsPerUnit,
        "y" => ConvertY(drawnValue),
        "r" => 0 - drawnValue,
        _ => drawnValue,
    };

    public static float ConvertY(float drawnY) => (0 - drawnY) / Drawing.TexelsPerUnit;
}
