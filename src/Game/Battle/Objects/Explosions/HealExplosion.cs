namespace Skelmoor;

/// <summary>Does good once to everybody of one side who is on a piece of the road, or comes there while it lasts.</summary>
public sealed class HealExplosion : Component
{
    const float Seconds = 0.4f;
    const float ColliderRadius = 20, ColliderLength = 130;

    UnitTeam teamForHealing;
    int healValue;

    /// <summary>Along the road and into its depth.</summary>
    public static Vector2 Size => new(ColliderLength, 2 * ColliderRadius);

    public static void Make(Vector3 at, UnitTeam teamForHealing, int healValue)
    {
        var place = new SceneObject("heal explosion") { Position = at, Layer = BattleLayers.AllAttacker };
        var pulse = place.Add(new HealExplosion { teamForHealing = teamForHealing, healValue = healValue });
        place.Add(new Footprint { Size = Size - new Vector2(2 * ColliderRadius), Radius = ColliderRadius }).Entered += pulse.OnEntered;
        place.DestroyAfter(Seconds);
        SoundManager.TryPlayOn<SoundsBattle>(static it => it.UseMedkit());
    }

    void OnEntered(Footprint other)
    {
        if (other.Object.GetInParents<CommonBehaviour>() is { } friend && friend.Team == teamForHealing)
            friend.Heal(healValue);
    }
}
