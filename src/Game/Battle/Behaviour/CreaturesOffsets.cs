namespace Skelmoor;

/// <summary>Tells where things hang on a unit's picture.</summary>
public static class CreaturesOffsets
{
    /// <summary>The <see cref="GetSpawnBarOffset"/> of most people, against which others are large or small.</summary>
    public const float UsualHeight = 54;

    /// <summary>Returns the height of the health bar and the speech balloon over the unit's feet.</summary>
    public static float GetSpawnBarOffset(CreatureType creature) => Find(creature)?.BarHeight ?? 0;

    /// <summary>Returns where the middle of the fallen body is, from the feet of a unit that looked right.</summary>
    public static float GetCorpseOffsetInFrame(CreatureType corpseType) => Find(corpseType)?.CorpseX ?? 0;

    static Figure? Find(CreatureType creature) => Figures.TryGet(creature.ToString(), out var figure) ? figure : null;
}
