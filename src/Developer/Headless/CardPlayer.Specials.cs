namespace Skelmoor.Debugging;

/// <summary>Uses the buttons above the player's units.</summary>
sealed partial class CardPlayer
{
    /// <summary>Seconds from the tap until a grenade lands: the swing of the throw, and the flight.</summary>
    const float BlastDelaySeconds = 0.6f + GrenadeBehaviour.FlightSeconds;

    void UseSpecials()
    {
        foreach (var friend in friends)
        {
            if (friend is not IHasManualSpecial { Special.IsActionRequestAvailable: true })
                continue;

            bool wouldMiss = friend is GrenaderBehaviour thrower && !WouldHit(thrower);
            if (!wouldMiss)
                hand.UseSpecial(friend);
        }
    }

    /// <summary>Whether the grenade would hit an enemy, if those who aren't fighting keep walking until it lands.</summary>
    bool WouldHit(GrenaderBehaviour thrower)
    {
        var landingPosition = GrenadeBehaviour.GetLandingPosition(thrower);
        var blast = new Vector2(landingPosition.X, landingPosition.Z);
        return enemies.OfType<CommonUnitBehaviour>().Any(enemy => IsHit(blast, PredictPosition(BlastDelaySeconds, enemy)));
    }
}
