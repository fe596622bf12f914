namespace Skelmoor;

/// <summary>
/// Plays the waves where the Toll has a bus of its own: the living get off through its door, one round of the wave each time that it
/// halts, and zombies walk in beside it.
/// </summary>
public sealed class BanditSpawner : ZombieSpawner
{
    /// <summary>What the waves need of the vehicle that carries them.</summary>
    public interface ITruck
    {
        /// <summary>Along the road.</summary>
        float DoorX { get; }
        bool DoorActive { get; }

        /// <summary>Whoever is deeper in the road than this would walk through it.</summary>
        float GetSafePositionZ();

        void InitDoor(InitOptions options);
        void QueueAtDoor(CreatureType bandit);
        void ActivateDoor();
        void LockDoorNow();
    }

    public const float DistanceBetweenBumperAndSpawner = 120;

    public ITruck Truck { get; private set; } = null!;
    public override float XPosUnderShooterFire => Truck.DoorX - DistanceBetweenBumperAndSpawner;

    /// <summary>The mission's waves begin, and wait for the first halt.</summary>
    public void InitBanditSpawner(UnitTeam team, ITruck truck)
    {
        Truck = truck;
        truck.InitDoor(new InitOptions { Team = team, UnitUpgradesProvider = CreatureUpgradesProvider.Zero });
        InitZombieSpawner(new ZombieSpawnerInitOptions
        {
            Team = team,
            BaseTransform = Object,
            UnitUpgradesProvider = CreatureUpgradesProvider.Zombie,
        });
        DeactivateSpawner();
        BeginSpawn(GameController.Settings.Mission!);
        WaveRestarting += DeactivateSpawner;
    }

    /// <summary>The truck has halted: one round of the wave is played.</summary>
    public void ActivateSpawner()
    {
        FreezeOnFirstCard = false;
        if (!Truck.DoorActive)
            Truck.ActivateDoor();
    }

    public void DeactivateSpawner()
    {
        FreezeOnFirstCard = true;
        Truck.LockDoorNow();
    }

    public override void RequestSpawn(Options options)
    {
        if (UnitsManager.IsBandit(options.RealType))
        {
            Truck.QueueAtDoor(options.VisualType);
            return;
        }
        options.Z = Math.Min(options.Z, Truck.GetSafePositionZ());
        base.RequestSpawn(options);
    }
}
