namespace Skelmoor;

/// <summary>The density of the screen, by which the game knows how much a finger covers.</summary>
public static class DpiManager
{
    public const int BaseDPI = 326;

    /// <summary>A density to use in place of the real one, for trying out other screens; 0 for none.</summary>
    public static int EditorDPIOverride { get; set; }

    public static float DPI
    {
        get
        {
            if (EditorDPIOverride != 0)
                return EditorDPIOverride;
            return Screen.DotsPerInch > 0 ? Screen.DotsPerInch : BaseDPI;
        }
    }
}
