namespace Skelmoor;

/// <summary>Where things hang on a unit's picture. Each figure knows it from its drawing.</summary>
public static class CreaturesOffsets
{
    /// <summary>What <see cref="GetSpawnBarOffset"/> says of most people. Others are larger or smaller by as much.</summary>
    public const float UsualHeight = 54;

    /// <summary>Height of the health bar and the speech balloon over the unit's feet.</summary>
    public static float GetSpawnBarOffset(CreatureType creature) => Find(creature)?.BarHeight ?? 0;

    /// <summary>The way from the unit's feet to the middle of its fallen body, for one that looked right.</summary>
    public static float GetCorpseOffsetInFrame(CreatureType corpseType) => Find(corpseType)?.CorpseX ?? 0;

    static Figure? Find(CreatureType creature) => Figures.TryGet(creature.ToString(), out var figure) ? figure : null;
}
