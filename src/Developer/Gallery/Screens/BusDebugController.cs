namespace Skelmoor.Debugging;

/// <summary>
/// The number pad plays with the bus: 1 and 0 rock it and let it rest, 8 is a jump, 4, 5 and 6 turn the wheels, 9 opens the door.
/// </summary>
sealed class BusDebugController(BusPresenter bus) : Component, IFrame
{
    /// <summary>By how much the wheels turn faster each second.</summary>
    const float WheelsAcceleration = 2;

    float wheelsSpeed;

    public void OnFrame()
    {
        if (!bus.Exists())
            return;
        if (Input.IsPressed(Key.Pad1))
            bus.Skin.LayerEffects?.StartRolling(-1);
        else if (Input.IsPressed(Key.Pad0))
            bus.Skin.LayerEffects?.StopRolling();
        else if (Input.IsPressed(Key.Pad8))
            bus.Skin.LayerEffects?.Jump();
        else if (Input.IsDown(Key.Pad4) || Input.IsDown(Key.Pad6))
            Turn(wheelsSpeed + (Input.IsDown(Key.Pad6) ? 1 : -1) * WheelsAcceleration * Clock.Delta);
        else if (Input.IsPressed(Key.Pad5))
            Turn(0);
        else if (Input.IsPressed(Key.Pad9))
            bus.Skin.DoorAnimation.Restart();
    }

    void Turn(float speed)
    {
        wheelsSpeed = speed;
        bus.Wheels?.SetAnimationSpeed(speed);
    }
}
