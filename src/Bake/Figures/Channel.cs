namespace Skelmoor.Bake;

/// <summary>
/// What a clip changes of a part, such as its place or size. Drawings count in texels downwards and turn clockwise; the game counts in
/// units upwards and turns the other way.
/// </summary>
static class Channel
{
    public static bool IsKnown(string channel) => channel is "x" or "y" or "r" or "sx" or "sy" or "a" or "grip";

    /// <summary>Converts a drawn number into the game's unit and direction.</summary>
    public static float Convert(string channel, float drawn) => channel switch
    {
        "x" => drawn / Drawing.TexelsPerUnit,
        "y" => Up(drawn),
        "r" => 0 - drawn,
        _ => drawn,
    };

    /// <summary>Converts a height. Written so that 0 doesn't become -0.</summary>
    public static float Up(float drawn) => (0 - drawn) / Drawing.TexelsPerUnit;
}
