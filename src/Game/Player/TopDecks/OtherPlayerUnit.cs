namespace Skelmoor;

/// <summary>A card of another player's deck, as unit buttons show it.</summary>
public sealed record OtherPlayerUnit(SkinnedCreature SkinnedCreature, int Level);
