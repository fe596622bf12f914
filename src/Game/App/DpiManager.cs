namespace Skelmoor;

/// <summary>The screen density, which determines how much a finger covers.</summary>
public static class DpiManager
{
    public const int BaseDPI = 326;

    /// <summary>Replaces the real density to try out other screens; 0 for none.</summary>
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
