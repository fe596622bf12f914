using Paint = Skelmoor.PaintManager.Paint;

namespace Skelmoor.Tests;

public sealed class BusViewTests : BattleTest
{
    static BusPresenter Build(Paint paint = Paint.yellow, params OwnedPart[] parts) =>
        BusPresenter.Create(null, BattleBus.ShadowZ, paint, parts);

    [Fact]
    public void Every_paint_has_a_door_of_its_own_and_every_part_a_picture()
    {
        Paint[] paints = [.. Enum.GetValues<Paint>().Except([Paint.none])];
        Assert.Equal(paints.Length, paints.Select(paint => Build(paint).Skin.DoorAnimation.Sprites[0]).Distinct().Count());

        // such as PipeEnd, the last number reserved for pipes
        static bool IsMarker(CarPartId id) => id == CarPartId.None || $"{id}".EndsWith("End");

        var parts = Enum.GetValues<CarPartId>().Where(id => !IsMarker(id));
        Assert.All(parts, id => Assert.True(Assets.TryGetSprite("bus/" + id, out _)));
    }

    [Fact]
    public void Parts_that_do_not_fit_are_left_out_of_a_rivals_bus()
    {
        // no part, an unknown pipe, a position that doesn't exist, and a window that fits
        var bus =
            Build(Paint.red, new(CarPartId.None, 3), new(CarPartId.Pipe4 + 1, 11), new(CarPartId.Window1, 14), new(CarPartId.Window2, 9));

        // every bus has wheels
        CarPartId[] fittedParts = [.. bus.Object.GetInChildren<CarPartBase>().Select(it => it.Id).Order()];
        Assert.Equal([CarPartId.Window2, CarPartId.BusWheels1], fittedParts);
    }

    [Fact]
    public void Listeners_to_the_door_survive_a_repaint_of_the_bus()
    {
        var bus = Build();
        int eventCount = 0;
        bus.DoorAnimationEvent += _ => eventCount++;
        bus.SpawnBus(Paint.blue, []);
        bus.Skin.DoorAnimation.Restart();
        Seconds(2);
        Assert.Equal(1, eventCount);
    }

    [Fact]
    public void New_wheels_on_a_rocking_bus_leave_its_body_where_it_was()
    {
        var bus = Build();
        var front = bus.Skin.LayerFront.Object;
        var position = bus.Skin.LayerFront.Object.WorldPosition;

        bus.StartSmokeRolling();
        Steps(15);
        Assert.NotEqual(position, front.WorldPosition);

        bus.RemovePart(bus.Wheels!.OwnedPart);
        bus.SpawnPart(new(CarPartId.BusWheels2, position: 13));
        bus.StopSmokeRolling();
        Assert.Equal(position, front.WorldPosition);
    }

    [Fact]
    public void A_jump_of_the_bus_ends_its_rocking_and_lifts_only_the_body_for_a_moment()
    {
        var bus = Build();
        var body = bus.Skin.LayerEffects!;
        var front = bus.Skin.LayerFront.Object;
        var wheels = bus.Wheels!.Object;
        float frontY = front.WorldPosition.Y;
        float wheelsY = wheels.WorldPosition.Y;

        body.StartRolling(Tween.Endless);
        Steps(15);
        Assert.Equal(frontY + 1, front.WorldPosition.Y, 0.1f);

        body.Jump();
        Steps(6);
        Assert.Equal(frontY + 4, front.WorldPosition.Y, 0.1f);
        Assert.Equal(wheelsY, wheels.WorldPosition.Y, 0.001f);
        Seconds(0.6f);
        Assert.Equal(frontY, front.WorldPosition.Y, 0.001f);
    }
}
