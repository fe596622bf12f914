using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>For developers: drops red barrels on the far half of the road once the bus has stopped.</summary>
public sealed partial class GameController
{
    const int RedBarrelCount = 6;
    const float SecondsBeforeRedBarrels = 0.5f, LongestPauseBetweenRedBarrels = 0.3f;

    /// <summary>Distance between two barrels, along the road and across it, ±1 at random.</summary>
    static readonly Vector2 redBarrelGap = new(26, 16);

    void BusCarSlowsFinished()
    {
        if (!Game.IsProduction && Skelmoor.Settings.Instance.LocalSave.EnableRedBarrel)
            DropRedBarrels();
    }

    public void DropRedBarrels() => this.RunRoutineOnSceneObject(CoDropRedBarrels(), Segment.FixedStep);

    IEnumerator<float> CoDropRedBarrels()
    {
        yield return Timing.WaitForSeconds(SecondsBeforeRedBarrels);
        var places = PlacesForRedBarrels();
        for (int i = 0; i < RedBarrelCount && places.Count > 0; i++)
        {
            yield return Timing.WaitForSeconds(Dice.Range(0, LongestPauseBetweenRedBarrels));
            var place = Dice.Any(places);
            places.Remove(place);
            var barrel = LeftTeam.Spawner.SpawnAction(CreatureType.item_red_barrel, place);
            barrel?.Get<BarrelDrop>()?.IsBuffObject = true;
        }
    }

    List<Vector3> PlacesForRedBarrels()
    {
        const float middle = (DefaultBusBorderX + DefaultBarricadeBorderX) / 2;
        int rows = (int)((RoadMaxZ - RoadMinZ) / (redBarrelGap.Y + 1));
        int columns = (int)((DefaultBarricadeBorderX - middle) / (redBarrelGap.X + 1));
        List<Vector3> places = [new(middle, 0, RoadMinZ)];
        float z = RoadMinZ;
        for (int row = 0; row < rows; row++)
        {
            float x = middle;
            for (int column = 0; column < columns; column++)
            {
                x += redBarrelGap.X + Dice.Range(-1, 1);
                places.Add(new Vector3(x, 0, z));
            }
            z += redBarrelGap.Y + Dice.Range(-1, 1);
        }
        return places;
    }
}
