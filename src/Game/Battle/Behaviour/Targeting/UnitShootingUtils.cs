namespace Skelmoor;

/// <summary>
/// Determines which targets a shooter can hit: those within range along the road, and within a cone in the shooter's direction. Targets
/// count as circles.
/// </summary>
public sealed class UnitShootingUtils
{
    Func<Vector2> getBulletSpawnPos = null!;
    float weaponRangeRadius;

    /// <summary>The cosine and sine of half the cone's angle.</summary>
    float cos, sin;

    /// <summary>Provides the shooter's direction.</summary>
    public UnitTargeter Targeter { get; set; } = null!;

    int Direction => Targeter.MoveDirectionX;

    /// <param name="getBulletSpawnPos">called for each check</param>
    /// <param name="shootAngle">the whole cone, in degrees</param>
    public void Init(UnitTargeter targeter, Func<Vector2> getBulletSpawnPos, float weaponRangeRadius, float shootAngle)
    {
        Targeter = targeter;
        this.getBulletSpawnPos = getBulletSpawnPos;
        this.weaponRangeRadius = weaponRangeRadius;
        (sin, cos) = MathF.SinCos(float.DegreesToRadians(shootAngle * 0.5f));
    }

    /// <summary>Whether the target's near edge is in range, or the muzzle is inside the target.</summary>
    public bool IsTargetInShootRangeRadius(ICommonBehaviour target)
    {
        float center = (target.XZ.X - getBulletSpawnPos().X) * Direction;
        float radius = target.Width * 0.5f;
        return center - radius <= weaponRangeRadius && center + radius >= 0;
    }

    public bool IsPositionInShootRangeRadius(float positionX)
    {
        float distance = (positionX - getBulletSpawnPos().X) * Direction;
        return distance >= 0 && distance <= weaponRangeRadius;
    }

    /// <summary>Whether bullets may hit: the target's middle is in the cone.</summary>
    public bool IsGoodShootAngleCanMiss(ICommonBehaviour target)
    {
        var offset = target.XZ - getBulletSpawnPos();
        return IsAhead(offset) && GetLeftDistance(offset) < 0 && GetRightDistance(offset) < 0;
    }

    /// <summary>Whether an automatic gun may choose this target.</summary>
    public bool TargetFilterCanMiss(ICommonBehaviour target) =>
        target.Type != UnitType.Base && IsTargetInShootRangeRadius(target) && IsGoodShootAngleCanMiss(target);

    /// <summary>Whether bullets will hit: the whole target is in the cone, or fills it.</summary>
    public bool IsGoodShootAngle(ICommonBehaviour target)
    {
        var offset = target.XZ - getBulletSpawnPos();
        float radius = target.Width * 0.5f;
        if (offset.LengthSquared() < radius * radius)
            return true;
        if (!IsAhead(offset))
            return false;

        float left = GetLeftDistance(offset);
        float right = GetRightDistance(offset);
        return IsTargetFullyInShootAngle(left, right, radius) || IsShootAngleFullyCoveredByTarget(left, right, radius);
    }

    static bool IsTargetFullyInShootAngle(float left, float right, float radius) =>
        left < 0 && right < 0 && left + radius <= 0 && right + radius <= 0;

    static bool IsShootAngleFullyCoveredByTarget(float left, float right, float radius)
    {
        if (left <= 0 && right <= 0)
            return left + radius >= 0 && right + radius >= 0;

        // The target's middle is beside the cone, so it has to reach over to the cone's other edge.
        float otherEdge = left > 0 ? right : left;
        return otherEdge + radius >= 0;
    }

    bool IsAhead(Vector2 offset) => offset.X * Direction > 0;

    /// <summary>Returns how far a point lies outside the left edge of the cone; negative on its inner side.</summary>
    float GetLeftDistance(Vector2 offset) => Direction * (offset.Y * cos - offset.X * sin);

    float GetRightDistance(Vector2 offset) => Direction * (-offset.Y * cos - offset.X * sin);
}
