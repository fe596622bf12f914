namespace Skelmoor;

/// <summary>Tells where on the road a unit is.</summary>
public static class PositionChecker
{
    /// <summary>The part that the camera can show.</summary>
    const float LeftEnd = -382, RightEnd = 384;

    /// <summary>What the usual window shows only after a pull. Water falls within the rest alone, so the real window has no say.</summary>
    const float HalfElasticZone = 63;

    /// <summary>Behind the line of that side, where units aren't shot at.</summary>
    public static bool IsPointInsideBase(UnitTeam team, Vector2 xz)
    {
        var battle = GameController.Instance;
        return team switch
        {
            UnitTeam.Right => xz.X > battle.RightTeam.Spawner.XPosUnderShooterFire,
            UnitTeam.Left => xz.X < battle.LeftTeam.Spawner.XPosUnderShooterFire,
            _ => false,
        };
    }

    /// <summary>Announces each unit and thing once, when it first stands where the player can see it.</summary>
    public static void CheckBehaviourInClicableZoneLocating(CommonBehaviour behaviour)
    {
        if (behaviour.InClickableZone || !GameController.Instance.Exists() || !AreSidesReady())
            return;
        if (behaviour is CommonUnitBehaviour { Creature: null })
            return;
        float x = behaviour.Object.WorldPosition.X;
        if (x <= LeftEnd + HalfElasticZone || x >= RightEnd - HalfElasticZone)
            return;
        behaviour.InClickableZone = true;
        Events.Instance.EnteredInClickableZone(behaviour);
    }

    static bool AreSidesReady()
    {
        var battle = GameController.Instance;
        return battle.LeftTeam is { Base: not null } && battle.RightTeam is { } right
            && (right.Base != null || !battle.BattleMode.HaveRightBase);
    }
}
