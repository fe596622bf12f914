namespace Skelmoor.Debugging;

/// <summary>
/// Controls the bus with the number pad: 1 and 0 start and stop rocking, 8 jumps, 4, 5 and 6 turn the wheels, 9 opens the door.
/// </summary>
sealed class BusDebugController(BusPresenter bus) : Component, IFrameHandler
{
    /// <summary>Change of the wheels' speed per second.</summary>
    const float WheelsAcceleration = 2;

    float wheelsSpeed;

    public void OnFrame()
    {
        if (!bus.Exists())
            return;

        if (Input.IsPressed(Key.Pad1))
            bus.Skin.LayerEffects?.StartRolling(loops: -1);
        else if (Input.IsPressed(Key.Pad0))
            bus.Skin.LayerEffects?.StopRolling();
        else if (Input.IsPressed(Key.Pad8))
            bus.Skin.LayerEffects?.Jump();
        else if (Input.IsDown(Key.Pad6))
            SetWheelSpeed(wheelsSpeed + WheelsAcceleration * Clock.DeltaTime);
        else if (Input.IsDown(Key.Pad4))
            SetWheelSpeed(wheelsSpeed - WheelsAcceleration * Clock.DeltaTime);
        else if (Input.IsPressed(Key.Pad5))
            SetWheelSpeed(0);
        else if (Input.IsPressed(Key.Pad9))
            bus.Skin.DoorAnimation.Restart();
    }

    void SetWheelSpeed(float speed)
    {
        wheelsSpeed = speed;
        bus.Wheels?.SetAnimationSpeed(speed);
    }
}
