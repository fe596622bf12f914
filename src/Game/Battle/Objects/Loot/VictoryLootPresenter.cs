using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>Shows the rewards of a won mission: they fall out of the destroyed barricade one after another, and are opened.</summary>
public sealed class VictoryLootPresenter(GameController battle)
{
    const float SecondsToFirst = 0.7f, SecondsBetweenItems = 0.35f;

    /// <summary>Seconds for which all rewards are on the road together.</summary>
    const float TimeOnRoad = 3;

    /// <summary>Half the size of the area in which the rewards land.</summary>
    const int HalfWidth = 20, HalfDepth = 45;

    /// <summary>How many coins fly to the bus. They are only an effect: the player is paid later.</summary>
    const int Coins = 12;
    const float SecondsBetweenCoins = 0.08f, CoinFlightSeconds = 0.7f, CoinFlightHeight = 90;
    const float ThrowSeconds = 0.45f, ThrowHeight = 55;

    int itemsToOpen;

    /// <summary>Raised when all rewards have been opened, or at once if there are none.</summary>
    public event Action Finished = delegate { };

    /// <param name="centerSpawnPos">the middle of the destroyed base</param>
    public void PresentLoot(Vector3 centerSpawnPos)
    {
        CollectableItem[] items = [.. battle.BattleLoot.ActualMissionItemsReward?.Reward.ItemsList ?? []];
        itemsToOpen = items.Length;

        if (BattleEffects.IsShown)
            battle.RunRoutineOnSceneObject(CoShowCoins(centerSpawnPos), Segment.FixedStep);

        if (items.Length == 0)
        {
            Finished();
            return;
        }

        // In front of the barricade, in the middle of the road.
        var dropCenter = new Vector3(centerSpawnPos.X - 60, centerSpawnPos.Y, 50);
        battle.RunRoutineOnSceneObject(CoPresent(items, dropCenter), Segment.FixedStep);
    }

    IEnumerator<float> CoPresent(CollectableItem[] items, Vector3 center)
    {
        yield return Timing.WaitForSeconds(SecondsToFirst);

        float secondsUntilOpened = TimeOnRoad + (items.Length - 1) * SecondsBetweenItems;
        for (int i = 0; i < items.Length; i++)
        {
            if (i > 0)
                yield return Timing.WaitForSeconds(SecondsBetweenItems);

            Drop(items[i], center, secondsUntilOpened);
        }
    }

    void Drop(CollectableItem item, Vector3 center, float seconds)
    {
        // The fight is decided, so this doesn't use its dice.
        int offsetX = GameRandom.Shared.Next(-HalfWidth, HalfWidth + 1);
        int offsetZ = GameRandom.Shared.Next(-HalfDepth, HalfDepth + 1);
        var position = center + new Vector3(offsetX, 0, offsetZ);
        var from = center with { X = battle.RightTeam.Base?.XYZ.X ?? center.X };
        var loot = FxLootItem.Create(from);
        loot.Init(item, itemCount: 1, seconds, giveItemOnOpen: false);
        loot.Opened += OnLootOpened;
        Throw(loot.Object, position, ThrowHeight, ThrowSeconds);
    }

    static Tweener Throw(SceneObject it, Vector3 to, float height, float seconds)
    {
        var from = it.Position;
        return Tweener.FromTo(0, 1, Fly, seconds).WithEase(Ease.Linear).On(TweenClock.Fixed).LinkedTo(it);

        void Fly(float share)
        {
            it.Position = Vector3.Lerp(from, to, share) + new Vector3(0, height * MathF.Sin(share * MathF.PI), 0);
        }
    }

    IEnumerator<float> CoShowCoins(Vector3 from)
    {
        yield return Timing.WaitForSeconds(SecondsToFirst);

        var bus = new Vector3(BusBehaviour.BusCenterX + 100, 70, GameController.RoadMiddleZ);
        for (int i = 0; i < Coins; i++)
        {
            // The coins start at three heights and rise to four, so that they don't fly in a row.
            float startY = 20 + i % 3 * 8;
            float riseHeight = CoinFlightHeight + i % 4 * 14;
            var start = new Vector3(from.X, startY, GameController.RoadMiddleZ);
            var coin = new SceneObject("coin", battle.Object) { Position = start };
            coin.Add(new SpriteRenderer { Sprite = Assets.GetSprite("icons/award_coins"), Order = 1 });
            Throw(coin, bus, riseHeight, CoinFlightSeconds).OnComplete(coin.Destroy);

            if (i % 3 == 0)
                SoundManager.TryPlayAt<SoundsBattle>(start, it => it.DoLoot());

            yield return Timing.WaitForSeconds(SecondsBetweenCoins);
        }
    }

    void OnLootOpened()
    {
        if (--itemsToOpen == 0)
            Finished();
    }
}
