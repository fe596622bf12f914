using System.Globalization;

namespace Skelmoor;

/// <summary>Somebody in one of his coats; 0 is the one he came in.</summary>
public readonly partial record struct SkinnedCreature(CreatureType CreatureType, int Skin)
{
    /// <summary>The unit key: "h_cop", or "h_cop#3" in the third coat.</summary>
    public override string ToString() =>
        Skin == 0 ? CreatureType.ToString() : string.Create(CultureInfo.InvariantCulture, $"{CreatureType}#{Skin}");
}
