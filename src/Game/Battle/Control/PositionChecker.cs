namespace Skelmoor;

/// <summary>Determines where on the road a unit is.</summary>
public static class PositionChecker
{
    /// <summary>The ends of the road that the camera can show.</summary>
    const float LeftEndX = -382, RightEndX = 384;

    /// <summary>
    /// Width at either end that a normal window shows only when the player scrolls. It is the same for all windows, because it decides
    /// which enemies may drop water.
    /// </summary>
    const float ScrollZoneWidth = 63;

    /// <summary>Whether this place is behind the side's line: see <see cref="Spawner.XPosUnderShooterFire"/>.</summary>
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

    /// <summary>Announces each unit and item once, when it reaches the part of the road that is visible without scrolling.</summary>
    public static void CheckBehaviourInClicableZoneLocating(CommonBehaviour behaviour)
    {
        if (behaviour.InClickableZone || !GameController.Instance.Exists() || !AreSidesReady())
            return;

        // The unit is still being initialized.
        if (behaviour is CommonUnitBehaviour { Creature: null })
            return;

        float x = behaviour.Object.WorldPosition.X;
        if (x <= LeftEndX + ScrollZoneWidth || x >= RightEndX - ScrollZoneWidth)
            return;

        behaviour.InClickableZone = true;
        Events.Instance.EnteredInClickableZone(behaviour);
    }

    static bool AreSidesReady()
    {
        var battle = GameController.Instance;
        if (battle.LeftTeam?.Base == null || battle.RightTeam == null)
            return false;

        return battle.RightTeam.Base != null || !battle.BattleMode.HaveRightBase;
    }
}
