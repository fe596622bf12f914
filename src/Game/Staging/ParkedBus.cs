namespace Skelmoor;

/// <summary>The number 14 at its stop, door open.</summary>
static class ParkedBus
{
    /// <summary>Where its middle stands on the road of a battle; people who pass in front of it stand nearer.</summary>
    static readonly Vector3 place = new(-347, 98, 64);

    /// <summary>At the left end of a road, its windows from the fifth on covered.</summary>
    public static BusPresenter Build(SceneObject parent) => Build(parent, place, 0, 0, 0, 0, 2, 1, 4, 3, 2);

    /// <param name="plates">the kind on each window, from the rear to the door; 0 is glass</param>
    public static BusPresenter Build(SceneObject parent, Vector3 at, params ReadOnlySpan<int> plates)
    {
        List<OwnedPart> parts = [new(CarPartId.BusWheels1, 13), new(CarPartId.Pipe1, 11), new(CarPartId.Step1, 10)];
        for (int i = 0; i < plates.Length; i++)
        {
            if (plates[i] > 0)
                parts.Add(new OwnedPart(CarPartId.PipeEnd + plates[i], i + 1));
        }
        var bus = BusPresenter.Template.Make(parent, at).Require<BusPresenter>();
        bus.SpawnBus(parts: parts, roof: (Money: 0, Stamina: 100, Items: 10));
        bus.Skin.HoldDoorOpen();
        return bus;
    }
}
