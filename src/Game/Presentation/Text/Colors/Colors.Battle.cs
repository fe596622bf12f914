namespace Skelmoor;

public static partial class Colors
{
    static readonly Color waterOffColor = Color.FromHex("5db4e0");
    static readonly Color rageOffColor = Color.FromHex("f08a70");

    /// <summary>The colours in which a full bar blinks.</summary>
    public static IReadOnlyDictionary<WaterManager.Resource, Color> BlinkingBarColors { get; } =
        new Dictionary<WaterManager.Resource, Color>
        {
            [WaterManager.Resource.Water] = FromBytes(0, 157, 239),
            [WaterManager.Resource.Rage] = FromBytes(194, 2, 2),
        };

    /// <summary>Returns the text palette index for amounts of water or rage.</summary>
    public static int GetResourceColorPaletteIndex(WaterManager.Resource resource) =>
        resource == WaterManager.Resource.Rage ? RagePaletteIndex : WaterPaletteIndex;

    /// <summary>Returns the colour of a card's price: that of its resource, slightly duller while the card can't be used.</summary>
    public static Color GetActiveBattleButtonColors(WaterManager.Resource resource, bool isEnabled)
    {
        if (isEnabled)
            return TextColorPalette.Instance.GetFromPalette(GetResourceColorPaletteIndex(resource))!.TextColor;

        return resource == WaterManager.Resource.Rage ? rageOffColor : waterOffColor;
    }
}
