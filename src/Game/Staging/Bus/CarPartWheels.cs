/*
 * Creates two wheel pictures under the part and turns them in each frame, at the signed speed last
 * given to SetAnimationSpeed.
 */
namespace Skelmoor;

/// <summary>The wheels of the bus, initially at rest.</summary>
public sealed class CarPartWheels : CarPartBase, IFrameHandler
{
    /// <summary>The distance from the front axle to the rear one.</summary>
    const float RearWheelX = -227;

    const float DegreesPerSecond = 420;
    const float MinSpeed = 0.001f;

    readonly SceneObject[] wheels = new SceneObject[2];
    float speed;

    protected override void OnCreate()
    {
        for (int i = 0; i < wheels.Length; i++)
        {
            wheels[i] = new SceneObject("wheel", Object) { Position = new Vector3(i * RearWheelX, 0, 0) };
            wheels[i].Add(new SpriteRenderer { Sprite = Assets.GetSprite("bus/" + Id) });
        }
    }

    /// <summary>
    /// Snaps tiny speeds in either direction to exactly 0, which OnFrame tests for to skip resting
    /// wheels.
    /// </summary>
    public override void SetAnimationSpeed(float speed) => this.speed = MathF.Abs(speed) < MinSpeed ? 0 : speed;

    public void OnFrame()
    {
        if (speed == 0)
            return;

        // At speed 1, a frame of 0.02 seconds turns each wheel by 8.4 degrees.
        foreach (var wheel in wheels)
            wheel.Angle -= speed * DegreesPerSecond * Clock.DeltaTime;
    }
}
