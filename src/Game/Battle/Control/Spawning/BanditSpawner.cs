namespace Skelmoor;

/// <summary>
/// Plays the waves of a battle with a bandits' truck. Each time the truck stops, bandits get off through its door for one round of the
/// wave, and zombies walk in beside it.
/// </summary>
public sealed class BanditSpawner : ZombieSpawner
{
    public const float DistanceBetweenBumperAndSpawner = 120;

    public BanditTruckController Truck { get; private set; } = null!;

    public override float XPosUnderShooterFire => Door.XPosUnderShooterFire - DistanceBetweenBumperAndSpawner;

    /// <summary>Whether all waves are over and nobody is left inside the truck.</summary>
    public override bool HaveWavesEnded => base.HaveWavesEnded && Door.SpawnQueue.Count == 0;

    BanditTruckSpawner Door => Truck.DoorSpawner;

    /// <summary>Sets the mission's waves, which start when the truck first stops.</summary>
    public void InitBanditSpawner(UnitTeam team, BanditTruckController truck)
    {
        Truck = truck;
        Door.InitTruckSpawner(team, truck);

        InitZombieSpawner(new ZombieSpawnerInitOptions
        {
            Team = team,
            BaseTransform = Object,
            UnitUpgradesProvider = CreatureUpgradesProvider.Zombie,
        });

        // The wave has begun, but waits at its first card until the truck stops, and again after each round.
        DeactivateSpawner();
        BeginSpawn(GameController.Settings.Mission);
        WaveRestarting += DeactivateSpawner;
    }

    /// <summary>Opens the door and plays one round of the wave. Called when the truck has stopped.</summary>
    public void ActivateSpawner()
    {
        FreezeOnFirstCard = false;
        if (!Door.DoorActive)
            Door.Activate();
    }

    public void DeactivateSpawner()
    {
        FreezeOnFirstCard = true;
        Door.LockDoorNow();
    }

    public override void RequestSpawn(Options options)
    {
        if (UnitsManager.IsBandit(options.RealType))
        {
            Door.SpawnQueue.Enqueue(options.VisualType);
            return;
        }

        // Zombies walk in at the near side of the road, past the truck.
        options.Z = Math.Min(options.Z, Truck.GetSafePositionZ());
        base.RequestSpawn(options);
    }
}
