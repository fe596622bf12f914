namespace Skelmoor;

/// <summary>How dense the screen is, which says how high a finger covers it.</summary>
public static class DpiManager
{
    public const int BaseDPI = 326;

    /// <summary>For trying out other screens; 0 is the real one.</summary>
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
