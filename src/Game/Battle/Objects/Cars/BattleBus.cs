namespace Skelmoor;

/// <summary>The player's bus at the left end of the road. Its door lets people out; its end is the end of the battle.</summary>
public sealed class BattleBus : CommonCar
{
    public HumanSpawner Spawner { get; private set; } = null!;
    public BusBehaviour BusBehaviour { get; private set; } = null!;
    public override CommonBaseBehaviour CarBehaviour => BusBehaviour;

    protected override void OnCreate()
    {
        var door = new SceneObject("door", Object) { Position = new Vector3(DoorX, 0, 0) };
        Spawner = door.Add<HumanSpawner>();
        BusBehaviour = Object.Add<BusBehaviour>();
    }

    const float DoorX = 111;

    /// <summary>It arrives; then the door opens to all who wait.</summary>
    public void ShowWithBill(WaterManager waterManager)
    {
        Spawner.Activate();
        RaiseCarSlowsFinished();
    }
}
