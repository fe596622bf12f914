/*
 * Names the bus's paints, which are saved by name but packed for opponents by number.
 */
namespace Skelmoor;

public sealed partial class PaintManager
{
    public enum Paint
    {
        /// <summary>
        /// Makes yellow 0.
        /// </summary>
        none = -1,
        yellow, blue, deepBlue, gray, olive, red, black, military,
        circus, christmas, specops, heist, retroRed, retroSchool, halloween, xmas19,
    }
}
