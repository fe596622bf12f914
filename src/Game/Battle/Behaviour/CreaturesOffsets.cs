namespace Skelmoor;

/// <summary>Offsets of bars, balloons and corpses from a unit's feet.</summary>
public static class CreaturesOffsets
{
    /// <summary>The <see cref="GetSpawnBarOffset"/> of most people, used as the standard size.</summary>
    public const float NormalHeight = 54;

    /// <summary>Returns the height of the health bar and the speech balloon over the unit's feet.</summary>
    public static float GetSpawnBarOffset(CreatureType creature) => Find(creature)?.BarHeight ?? 0;

    /// <summary>Returns the offset from the feet to the middle of the fallen body, for a unit that looked right.</summary>
    public static float GetCorpseOffsetInFrame(CreatureType corpseType) => Find(corpseType)?.CorpseX ?? 0;

    static Figure? Find(CreatureType creature) => Figures.TryGet(creature.ToString(), out var figure) ? figure : null;
}
