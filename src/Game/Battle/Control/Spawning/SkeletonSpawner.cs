using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>Lets one kind come up from under the road again and again, written as "z_skeleton 20".</summary>
public sealed class SkeletonSpawner : Component
{
    public void Init(string text)
    {
        var cards = DeckText.Parse(text);
        var creature = cards.Find(static it => it.Type == DeckItem.ItemType.Creature);
        int seconds = cards.Sum(static it => it.DelaySec);
        if (cards.Count != 2 || creature == null || seconds <= 0)
            throw new FormatException("Incorrect length of spawner info from config: " + text);
        this.RunRoutineOnSceneObject(CoSpawn(creature, seconds), Segment.FixedStep);
    }

    static IEnumerator<float> CoSpawn(DeckItem creature, int seconds)
    {
        while (true)
        {
            yield return Timing.WaitForSeconds(seconds);
            GameController.Instance.ZombieSpawner?.SpawnFromRoad(creature);
        }
    }
}
