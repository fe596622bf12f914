using Rarity = Skelmoor.CreatureTemplate.CreatureRarity;

namespace Skelmoor;

public static partial class Colors
{
    static readonly Color[] commonGradient = [FromBytes(1, 92, 140), FromBytes(37, 87, 109), FromBytes(0, 199, 255)];
    static readonly Color[] rareGradient = [FromBytes(130, 14, 167), FromBytes(143, 36, 175), FromBytes(222, 0, 255)];

    /// <summary>Whether people of this rarity count as rare, both on cards and in fights.</summary>
    public static bool IsRareOrHigher(Rarity rarity) => rarity is Rarity.Rare or Rarity.Epic or Rarity.Legendary or Rarity.Exclusive;

    /// <summary>Returns three colours, for a picture's dark, middle and light parts.</summary>
    public static IReadOnlyList<Color> GetRarityColors(Rarity rarity) => IsRareOrHigher(rarity) ? rareGradient : commonGradient;
}
