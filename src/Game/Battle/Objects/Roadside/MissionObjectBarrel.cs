namespace Skelmoor;

/// <summary>An explosive barrel that is on a mission's road from the start. It counts as the player's, so zombies attack it.</summary>
public sealed class MissionObjectBarrel : SimpleMissionObject
{
    public override void InitGame(MissionInfo.MissionObject record)
    {
        base.InitGame(record);
        var barrel = Object.Add(new RedBarrelBehaviour { IsMissionObject = true });
        barrel.Init(new Spawner.SpawnInfo
        {
            Spawner = GameController.Instance.LeftTeam.Spawner,
            Options = new Spawner.Options(barrel.CreatureType, record.X, record.Z, level: 0),
        });
    }
}
