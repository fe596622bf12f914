namespace Skelmoor.Debugging;

/// <summary>
/// How the player fights in the Rage event, where explosions also hurt the runners: people on their way to the bus. Thinking players aim
/// ahead of the zombies, away from runners.
/// </summary>
sealed partial class CardPlayer
{
    /// <summary>Seconds from the click to the explosion, for a grenade and for other items.</summary>
    const float GrenadeDelaySeconds = 2.5f, DropDelaySeconds = 0.6f;

    /// <summary>The distance from an explosion at which runners aren't hurt.</summary>
    const float SafeDistance = 60;

    /// <summary>The total weight of zombies that is worth an explosion. A single ordinary zombie isn't.</summary>
    const int MinBlastWeight = 2;

    void CoverRunners()
    {
        if (policy != Policy.Thinking)
        {
            if (FindDropPosition(CreatureType.item_molotov) is { } position)
                ThrowAnything(new Vector3(position.X, 0, position.Y));

            return;
        }

        if (FindBlastPosition(GrenadeDelaySeconds) is { } grenadeTarget && desk.ThrowGrenade(grenadeTarget))
            DroppedCount++;
        else if (FindBlastPosition(DropDelaySeconds) is { } itemTarget && DropAnyItem(itemTarget))
            DroppedCount++;
    }

    void ThrowAnything(Vector3 position)
    {
        if (desk.ThrowGrenade(position) || DropAnyItem(position))
            DroppedCount++;
    }

    /// <summary>Drops the first item of the deck that can be bought now.</summary>
    /// <returns>false if there is none</returns>
    bool DropAnyItem(Vector3 position)
    {
        foreach (var item in items)
        {
            if (desk.BuyAndDrop(item, position))
                return true;
        }

        return false;
    }

    /// <summary>
    /// Finds the position where an explosion after this delay hits the most zombies but no runner. Witches that haven't charged yet count
    /// most, followed by zombies close behind a runner.
    /// </summary>
    Vector3? FindBlastPosition(float seconds)
    {
        var runnerPositions = friends.ConvertAll(it => PredictPosition(seconds, it));
        var zombies = enemies.ConvertAll(it => (Position: PredictPosition(seconds, it), Weight: Weigh(it)));
        var safePositions = zombies.Select(it => it.Position)
            .Where(blast => !runnerPositions.Exists(it => Vector2.Distance(blast, it) < SafeDistance));
        // the default, with weight 0, if there is no safe position
        var best = safePositions.Select(blast => (Position: blast, Weight: GetHitWeight(blast)))
            .OrderByDescending(it => it.Weight)
            .FirstOrDefault();
        return best.Weight >= MinBlastWeight ? new Vector3(best.Position.X, 0, best.Position.Y) : null;

        int GetHitWeight(Vector2 blast) => zombies.Where(it => IsHit(blast, it.Position)).Sum(it => it.Weight);

        int Weigh(ICommonBehaviour enemy)
        {
            if (enemy is WitchBehaviour { DidCry: false })
                return 3;

            bool isCloseBehind = friends.Exists(it => it.XZ.X < enemy.XZ.X && enemy.XZ.X - it.XZ.X < 3 * itemRange.X);
            return isCloseBehind ? 2 : 1;
        }
    }

    /// <summary>Returns where the unit will be after this time, if it keeps walking or fighting as it does now.</summary>
    static Vector2 PredictPosition(float seconds, ICommonBehaviour unit)
    {
        if (unit is not CommonUnitBehaviour walker || walker.IsAttackingMeleeTarget)
            return unit.XZ;

        float distance = walker.Creature.Speed.MoverSpeed * seconds;
        return unit.XZ + new Vector2(distance * walker.MoveDirectionX, 0);
    }

    static bool IsHit(Vector2 blast, Vector2 position) =>
        MathF.Abs(position.X - blast.X) < itemRange.X && MathF.Abs(position.Y - blast.Y) < itemRange.Y;
}
