namespace Skelmoor;

/// <summary>Builds a parked bus with an open door.</summary>
static class ParkedBus
{
    /// <summary>The bus's position on the road of a battle. People can pass in front of it.</summary>
    static readonly Vector3 roadPosition = new(-347, 98, 64);

    /// <summary>Builds the bus at the left end of a road, with plates on all windows except the four at the rear.</summary>
    public static BusPresenter Build(SceneObject parent) => Build(parent, roadPosition, plates: [0, 0, 0, 0, 2, 1, 4, 3, 2]);

    /// <param name="plates">the type of plate on each window, from the rear to the door; 0 for none</param>
    public static BusPresenter Build(SceneObject parent, Vector3 position, params ReadOnlySpan<int> plates)
    {
        List<OwnedPart> parts =
            [new(CarPartId.BusWheels1, position: 13), new(CarPartId.Pipe1, position: 11), new(CarPartId.Step1, position: 10)];
        for (int i = 0; i < plates.Length; i++)
        {
            if (plates[i] > 0)
            {
                // the plates' ids follow those of the pipes, and the windows are the positions from 1
                var plate = CarPartId.PipeEnd + plates[i];
                parts.Add(new OwnedPart(plate, position: i + 1));
            }
        }

        var bus = BusPresenter.Template.Create(parent, position).Require<BusPresenter>();
        bus.SpawnBus(parts: parts, roof: (Money: 0, Stamina: 100, Items: 10));
        bus.Skin.HoldDoorOpen();

        return bus;
    }
}
