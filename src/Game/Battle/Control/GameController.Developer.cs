using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>For developers: drops red barrels on the far half of the road once the bus has stopped.</summary>
public sealed partial class GameController
{
    const int RedBarrelCount = 6;
    const float RedBarrelDelaySeconds = 0.5f, MaxRedBarrelPauseSeconds = 0.3f;

    /// <summary>Distance between two barrels, along the road and across it, ±1 at random.</summary>
    static readonly Vector2 redBarrelSpacing = new(26, 16);

    /// <summary>Called when the bus has arrived and stopped.</summary>
    void BusCarSlowsFinished()
    {
        if (!Game.IsProduction && Skelmoor.Settings.Instance.LocalSave.EnableRedBarrel)
            DropRedBarrels();
    }

    public void DropRedBarrels() => this.RunRoutineOnSceneObject(CoDropRedBarrels(), Segment.FixedStep);

    IEnumerator<float> CoDropRedBarrels()
    {
        yield return Timing.WaitForSeconds(RedBarrelDelaySeconds);

        var positions = GetRedBarrelPositions();
        for (int i = 0; i < RedBarrelCount && positions.Count > 0; i++)
        {
            yield return Timing.WaitForSeconds(Dice.Range(0, MaxRedBarrelPauseSeconds));
            var position = Dice.Pick(positions);
            positions.Remove(position);

            var barrel = LeftTeam.Spawner.SpawnAction(CreatureType.item_red_barrel, position);
            // Otherwise the barrels would count as hired, and wake the zombies.
            barrel?.Get<BarrelDrop>()?.IsBuffObject = true;
        }
    }

    List<Vector3> GetRedBarrelPositions()
    {
        const float center = (DefaultBusBorderX + DefaultBarricadeBorderX) / 2;
        int rows = (int)((RoadMaxZ - RoadMinZ) / (redBarrelSpacing.Y + 1));
        int columns = (int)((DefaultBarricadeBorderX - center) / (redBarrelSpacing.X + 1));
        List<Vector3> positions = [new(center, 0, RoadMinZ)];
        float z = RoadMinZ;
        for (int row = 0; row < rows; row++)
        {
            float x = center;
            for (int column = 0; column < columns; column++)
            {
                x += redBarrelSpacing.X + Dice.Range(-1, 1);
                positions.Add(new Vector3(x, 0, z));
            }

            z += redBarrelSpacing.Y + Dice.Range(-1, 1);
        }

        return positions;
    }
}
