namespace Skelmoor;

/// <summary>One card of a wave: somebody who comes, or a pause.</summary>
/// <param name="CreatureType">None for a pause</param>
/// <param name="DelaySec">0 for a creature</param>
public sealed record DeckItem(DeckItem.ItemType Type, CreatureType CreatureType, int DelaySec, int Level)
{
    public enum ItemType { Creature, Delay }

    public static DeckItem Creature(CreatureType type, int level) => new(ItemType.Creature, type, 0, level);

    public static DeckItem Delay(int seconds) => new(ItemType.Delay, CreatureType.None, seconds, 0);
}
