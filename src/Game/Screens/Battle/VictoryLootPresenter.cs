using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>What a won mission brings falls out of the broken barricade, one thing after the other, and is picked up.</summary>
public sealed class VictoryLootPresenter(GameController battle)
{
    /// <summary>In seconds: until the first thing falls, and between two of them.</summary>
    const float FirstDelay = 0.7f, Delay = 0.35f;

    /// <summary>Long enough to see all of them lie there.</summary>
    const float TimeOnRoad = 3;

    const int Width = 20, Depth = 45;

    int itemsToOpen;

    /// <summary>All have been opened, or there were none.</summary>
    public event Action Finished = delegate { };

    /// <param name="centerSpawnPos">of the base that fell</param>
    public void PresentLoot(Vector3 centerSpawnPos)
    {
        CollectableItem[] items = [.. battle.BattleLoot.ActualMissionItemsReward?.Reward.ItemsList ?? []];
        itemsToOpen = items.Length;
        if (items.Length == 0)
            Finished();
        else
            battle.RunRoutineOnSceneObject(CoPresent(items, new Vector3(centerSpawnPos.X - 60, centerSpawnPos.Y, 50)), Segment.FixedStep);
    }

    IEnumerator<float> CoPresent(CollectableItem[] items, Vector3 center)
    {
        yield return Timing.WaitForSeconds(FirstDelay);
        for (int i = 0; i < items.Length; i++)
        {
            if (i > 0)
                yield return Timing.WaitForSeconds(Delay);
            Drop(items[i], center, TimeOnRoad + (items.Length - 1) * Delay);
        }
    }

    void Drop(CollectableItem item, Vector3 center, float seconds)
    {
        // The fight is decided, so its dice need not know of this.
        var at = center + new Vector3(Random.Shared.Next(-Width, Width + 1), 0, Random.Shared.Next(-Depth, Depth + 1));
        var loot = FxLootItem.Make(at, new FxLootItem { ItemSprite = "items/" + item.Id, TimeToAutoPick = seconds });
        loot.Opened += OnLootOpened;
    }

    void OnLootOpened()
    {
        if (--itemsToOpen == 0)
            Finished();
    }
}
