namespace Skelmoor;

/// <summary>A card of another player's deck.</summary>
public sealed record OtherPlayerUnit(SkinnedCreature SkinnedCreature, int Level);
