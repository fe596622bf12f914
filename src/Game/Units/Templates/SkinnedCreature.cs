using System.Globalization;

namespace Skelmoor;

/// <summary>A unit in one of its skins; 0 is the default.</summary>
public readonly record struct SkinnedCreature(CreatureType CreatureType, int Skin)
{
    const char SkinSeparator = '#';

    public static SkinnedCreature None => default;

    public bool IsNone => CreatureType == CreatureType.None;

    /// <summary>Returns the unit's key: "h_cop", or "h_cop#3" in skin 3.</summary>
    public override string ToString() =>
        Skin == 0 ? CreatureType.ToString() : string.Create(CultureInfo.InvariantCulture, $"{CreatureType}{SkinSeparator}{Skin}");

    /// <summary>Reads a unit's key. An unknown name is logged and gives the type None; an empty key throws.</summary>
    public static SkinnedCreature Parse(string key)
    {
        string[] parts = key.Split(SkinSeparator, StringSplitOptions.RemoveEmptyEntries);
        if (parts.Length == 0)
            throw new FormatException("SkinnedCreature parse failed: no tokens, " + key);

        CreatureTemplate.TryParseUnit(parts[0], out var type, warnIfFailed: true);
        return new SkinnedCreature(type, parts.Length > 1 ? ContentNumber.ParseInt(parts[1]) : 0);
    }
}
