namespace Skelmoor;

/// <summary>The marker on the road while the player chooses a landing place.</summary>
/// <param name="IconOffset">from the position on the road to the picture's bottom</param>
/// <param name="OverlayName">a second picture on top, to distinguish markers with the same icon</param>
/// <param name="BattleY">the height above the road at which the player aims</param>
public sealed record DropMarker(string IconName, Vector2 IconOffset, string? OverlayName = null, float BattleY = 0)
{
    /// <returns>null for a unit that isn't dropped</returns>
    public static DropMarker? Read(ConfigValues row)
    {
        string iconName = row.GetString("marker", "", TextKinds.StagePicture);
        if (iconName == "")
            return null;

        string overlay = row.GetString("markerSign", "", TextKinds.StagePicture);
        var offset = new Vector2(row.GetFloat("markerX", 0), row.GetFloat("markerY", 0));
        return new DropMarker(iconName, offset, overlay == "" ? null : overlay, row.GetFloat("markerHeight", 0));
    }
}
