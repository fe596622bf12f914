namespace Skelmoor;

/// <summary>Where things hang on somebody's picture. Each figure knows it from its drawing.</summary>
public static class CreaturesOffsets
{
    /// <summary>Of the health bar and what he says, over his feet.</summary>
    public static float GetSpawnBarOffset(CreatureType creature) => Find(creature)?.BarHeight ?? 0;

    /// <summary>From his feet to the middle of his fallen body, when he looked right.</summary>
    public static float GetCorpseOffsetInFrame(CreatureType corpseType) => Find(corpseType)?.CorpseX ?? 0;

    static Figure? Find(CreatureType creature) => Figures.TryGet(creature.ToString(), out var figure) ? figure : null;
}
