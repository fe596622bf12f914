namespace Skelmoor.Debugging;

/// <summary>
/// How the player fights in the Rage event, where explosions hit both sides. Thinking players aim ahead of the zombies, away from runners.
/// </summary>
sealed partial class CardPlayer
{
    /// <summary>Seconds from the click to the explosion, for a grenade and for other items.</summary>
    const float GrenadeDelaySeconds = 2.5f, DropDelaySeconds = 0.6f;

    const float SafeDistance = 60;

    void CoverRunners()
    {
        if (policy != Policy.Thinking)
        {
            if (FindDropPosition(CreatureType.item_molotov) is { } position)
                ThrowAnything(new Vector3(position.X, 0, position.Y));
            return;
        }
        if (FindBlastPosition(GrenadeDelaySeconds) is { } far && desk.ThrowGrenade(far))
            DroppedCount++;
        else if (FindBlastPosition(DropDelaySeconds) is { } near && items.Any(it => desk.CanBuy(it) && desk.Drop(it, near)))
            DroppedCount++;
    }

    void ThrowAnything(Vector3 position)
    {
        if (desk.ThrowGrenade(position) || items.Any(it => desk.CanBuy(it) && desk.Drop(it, position)))
            DroppedCount++;
    }

    /// <summary>
    /// Finds the position where an explosion after this delay hits the most zombies but no runner. Witches that haven't charged yet count
    /// most, followed by zombies close behind a runner.
    /// </summary>
    Vector3? FindBlastPosition(float seconds)
    {
        var runners = friends.ConvertAll(it => PredictPosition(seconds, it));
        var places = enemies.ConvertAll(it => (At: PredictPosition(seconds, it), Weight: Weigh(it)));
        var best = places.Where(place => !runners.Exists(it => Vector2.Distance(place.At, it) < SafeDistance))
            .Select(place => (place.At, Weight: places.Where(it => IsHit(place.At, it.At)).Sum(static it => it.Weight)))
            .OrderByDescending(static it => it.Weight)
            .FirstOrDefault();
        return best.Weight >= 2 ? new Vector3(best.At.X, 0, best.At.Y) : null;

        int Weigh(ICommonBehaviour enemy)
        {
            if (enemy is WitchBehaviour { DidCry: false })
                return 3;
            bool isCloseBehind = friends.Exists(it => it.XZ.X < enemy.XZ.X && enemy.XZ.X - it.XZ.X < 3 * itemRange.X);
            return isCloseBehind ? 2 : 1;
        }
    }

    static Vector2 PredictPosition(float seconds, ICommonBehaviour unit) =>
        unit is CommonUnitBehaviour { IsAttackingMeleeTarget: false, Creature.Speed: { } speed } walker
        ? unit.XZ + new Vector2(speed.MoverSpeed * seconds * walker.MoveDirectionX, 0)
        : unit.XZ;

    static bool IsHit(Vector2 blast, Vector2 position) =>
        MathF.Abs(position.X - blast.X) < itemRange.X && MathF.Abs(position.Y - blast.Y) < itemRange.Y;
}
