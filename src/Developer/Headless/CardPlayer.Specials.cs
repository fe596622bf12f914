namespace Skelmoor.Debugging;

/// <summary>Uses the buttons above the player's units.</summary>
sealed partial class CardPlayer
{
    /// <summary>Seconds from the tap until a grenade lands.</summary>
    const float SecondsToBlast = 0.6f + GrenadeBehaviour.FlightSeconds;

    void UseSpecials()
    {
        foreach (var friend in friends)
        {
            if (friend is IHasManualSpecial { Special.IsAvailable: true } && (friend is not GrenaderBehaviour thrower || WouldHit(thrower)))
                hand.UseSpecialOf(friend);
        }
    }

    /// <summary>Whether the grenade would hit an enemy, if those who aren't fighting keep walking until it lands.</summary>
    bool WouldHit(GrenaderBehaviour thrower)
    {
        var landing = GrenadeBehaviour.GetLanding(thrower);
        return enemies.OfType<CommonUnitBehaviour>().Any(enemy =>
        {
            float way = enemy.IsAttackingMeleeTarget ? 0 : enemy.Creature.Speed.MoverSpeed * SecondsToBlast * enemy.MoveDirectionX;
            return MathF.Abs(enemy.XZ.X + way - landing.X) < reach.X && MathF.Abs(enemy.XZ.Y - landing.Z) < reach.Y;
        });
    }
}
