namespace Skelmoor;

public static partial class Colors
{
    static readonly Color waterOff = FromBytes(59, 93, 86);
    static readonly Color rageOff = FromBytes(97, 42, 60);

    /// <summary>In which a full bar lights up.</summary>
    public static IReadOnlyDictionary<WaterManager.Resource, Color> BlinkingBarColors { get; } =
        new Dictionary<WaterManager.Resource, Color>
        {
            [WaterManager.Resource.Water] = FromBytes(0, 157, 239),
            [WaterManager.Resource.Rage] = FromBytes(194, 2, 2),
        };

    /// <summary>The text palette's pair in which amounts of water or rage are written.</summary>
    public static int GetResourceColorPaletteIndex(WaterManager.Resource resource) =>
        resource == WaterManager.Resource.Rage ? RagePaletteIndex : WaterPaletteIndex;

    /// <summary>Of the price on a card: bright while it can be had, else like old print.</summary>
    public static Color GetActiveBattleButtonColors(WaterManager.Resource resource, bool isEnabled)
    {
        if (isEnabled)
            return TextColorPalette.Instance.GetFromPalette(GetResourceColorPaletteIndex(resource))!.TextColor;
        return resource == WaterManager.Resource.Rage ? rageOff : waterOff;
    }
}
