using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>Makes creatures of any kind climb out of the road at regular intervals: "z_skeleton 20" is one every 20 seconds.</summary>
public sealed class SkeletonSpawner : Component
{
    public void Init(string text)
    {
        var (creature, seconds) = Parse(text);
        this.RunRoutineOnSceneObject(CoSpawn(creature, seconds), Segment.FixedStep);
    }

    /// <summary>
    /// Reads one creature and one pause, in either order. Throws if the pause is missing, because creatures would come without end.
    /// </summary>
    public static (DeckItem Creature, int Seconds) Parse(string text)
    {
        var cards = Spawner.ParseDeckFromString(text);
        var creature = cards.Find(it => it.Type == DeckItem.ItemType.Creature);
        int seconds = cards.Sum(it => it.DelaySec);
        if (cards.Count != 2 || creature == null || seconds <= 0)
            throw new FormatException("Incorrect length of spawner info from config: " + text);

        return (creature, seconds);
    }

    static IEnumerator<float> CoSpawn(DeckItem creature, int seconds)
    {
        while (true)
        {
            yield return Timing.WaitForSeconds(seconds);
            (GameController.Instance.RightTeam.Spawner as ZombieSpawner)?.SpawnFromRoad(creature);
        }
    }
}
