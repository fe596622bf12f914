/*
 * Throws a charge whose picture and blast share one landing point and one flight time, both
 * settled at the throw. SpawnGrenade sets this up on an object of its own, and CoFly waits out the
 * flight, sets off the blast and removes the object.
 */
using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>A quarry charge that somebody throws far ahead. It goes off where it lands.</summary>
public sealed class GrenadeBehaviour : Component
{
    const float FlightSeconds = 0.9f;
    const float ThrownAhead = 190, ThrownNearer = 11;
    const float TopHeight = 95, Turn = 540;

    Vector3 landing;

    /// <param name="unit">may have fallen already</param>
    public static void SpawnGrenade(CommonUnitBehaviour unit)
    {
        var grenade = new SceneObject("grenade") { Position = unit.XYZ }.Add<GrenadeBehaviour>();
        // Clamped to the road: a thrower 4 above RoadMinZ gets RoadMinZ itself, not 7 below it.
        float z = Math.Clamp(unit.XZ.Y - ThrownNearer, GameController.RoadMinZ, GameController.RoadMaxZ);
        grenade.landing = new Vector3(unit.XZ.X + ThrownAhead * unit.MoveDirectionX, 0, z);
        ThrownPicture.Throw(grenade.Object, "items/item_grenade", 0.3f, grenade.landing, FlightSeconds, TopHeight, Turn);
        // Filled in at the throw, so that CoFly doesn't need the unit 0.9 seconds later.
        var cause = new Spawner.SpawnInfo { Spawner = unit.SpawnInfo.Spawner, Options = unit.SpawnInfo.Options, SpawnedByUnit = unit.CreatureType };
        grenade.RunRoutineOnSceneObject(grenade.CoFly(cause), Segment.FixedStep);
    }

    IEnumerator<float> CoFly(Spawner.SpawnInfo cause)
    {
        yield return Timing.WaitForSeconds(FlightSeconds);
        GameController.Instance.AoeTemplates.Spawn(Aoe.Template.GrenadeExplosion, landing, cause);
        SoundManager.TryPlayOn<SoundsBattle>(static it => it.PlayGrenadeBlast());
        Object.Destroy();
    }
}
