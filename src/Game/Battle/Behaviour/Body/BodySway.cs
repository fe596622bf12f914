namespace Skelmoor;

/// <summary>
/// Tilts a body when it is hit, farther for harder hits, and lets it swing back. A frightened unit leans back and shakes. Only the picture
/// moves.
/// </summary>
public sealed class BodySway : Component, ILateFrameHandler
{
    /// <summary>The spring that pulls the body upright, with one small overshoot.</summary>
    const float Stiffness = 300, Friction = 14.5f;

    /// <summary>Initial speed that tilts the body by one degree, in degrees per second.</summary>
    const float SpeedPerDegree = 30;

    const float MaxDegrees = 28, MinDegrees = 0.2f, MinSpeed = 6;

    /// <summary>How far the feet shift per degree of tilt.</summary>
    const float UnitsPerDegree = 0.28f;

    const float CoweringDegrees = 13, ShakeAmplitude = 0.55f;

    /// <summary>In radians per second.</summary>
    const float ShakeSpeed = 52;

    float degrees, speed, originalX;

    /// <summary>Whether the unit is frightened, and leans back and shakes.</summary>
    public bool IsCowering
    {
        get;
        set
        {
            field = value;
            Enabled = true;
        }
    }

    /// <summary>Tilts the body to the right, or to the left if negative.</summary>
    public void Push(float byDegrees)
    {
        const float maxSpeed = MaxDegrees * SpeedPerDegree;
        speed = Math.Clamp(speed + byDegrees * SpeedPerDegree, -maxSpeed, maxSpeed);
        Enabled = true;
    }

    protected override void OnCreate() => originalX = Object.Position.X;

    public void OnLateFrame()
    {
        // a negative scale means that the unit looks left
        float restDegrees = IsCowering ? -CoweringDegrees * MathF.Sign(Object.Scale.X) : 0;
        speed += (-Stiffness * (degrees - restDegrees) - Friction * speed) * Clock.DeltaTime;
        degrees = Math.Clamp(degrees + speed * Clock.DeltaTime, -MaxDegrees, MaxDegrees);
        if (!IsCowering && MathF.Abs(degrees) < MinDegrees && MathF.Abs(speed) < MinSpeed)
        {
            degrees = 0;
            speed = 0;
            Enabled = false;
        }

        Object.Angle = -degrees;

        float shake = IsCowering ? ShakeAmplitude * MathF.Sin((float)(Clock.Fixed * ShakeSpeed)) : 0;
        Object.Position = Object.Position with { X = originalX + degrees * UnitsPerDegree + shake };
    }
}
