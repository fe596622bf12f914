namespace Skelmoor.Debugging;

/// <summary>Uses the buttons above the player's units.</summary>
sealed partial class CardPlayer
{
    /// <summary>Seconds from the tap until a grenade lands.</summary>
    const float BlastDelaySeconds = 0.6f + GrenadeBehaviour.FlightSeconds;

    void UseSpecials()
    {
        foreach (var friend in friends)
        {
            if (friend is IHasManualSpecial { Special.IsAvailable: true } && (friend is not GrenaderBehaviour thrower || WouldHit(thrower)))
                hand.UseSpecial(friend);
        }
    }

    /// <summary>Whether the grenade would hit an enemy, if those who aren't fighting keep walking until it lands.</summary>
    bool WouldHit(GrenaderBehaviour thrower)
    {
        var landing = GrenadeBehaviour.GetLandingPosition(thrower);
        return enemies.OfType<CommonUnitBehaviour>().Any(enemy =>
        {
            float offset = enemy.IsAttackingMeleeTarget ? 0 : enemy.Creature.Speed.MoverSpeed * BlastDelaySeconds * enemy.MoveDirectionX;
            return MathF.Abs(enemy.XZ.X + offset - landing.X) < itemRange.X && MathF.Abs(enemy.XZ.Y - landing.Z) < itemRange.Y;
        });
    }
}
