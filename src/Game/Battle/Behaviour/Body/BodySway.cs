namespace Skelmoor;

/// <summary>
/// Gives blows their weight: a body tilts about its feet and swings back, as far as the hit was hard. It is added with the first one, and
/// rests when nothing moves. Only the picture tilts.
/// </summary>
public sealed class BodySway : Component, ILate
{
    /// <summary>Of the spring that pulls the body upright: it is back after one small swing to the other side.</summary>
    const float Stiffness = 300, Friction = 14.5f;

    /// <summary>So many degrees a second carry the body one degree away.</summary>
    const float SpeedPerDegree = 30;

    const float MostDegrees = 28, StillDegrees = 0.2f, StillSpeed = 6;

    /// <summary>The feet give way a little, too.</summary>
    const float UnitsPerDegree = 0.28f;

    float degrees, speed, restingX;

    /// <summary>To the right.</summary>
    public void Push(float byDegrees)
    {
        speed = Math.Clamp(speed + byDegrees * SpeedPerDegree, -MostDegrees * SpeedPerDegree, MostDegrees * SpeedPerDegree);
        Enabled = true;
    }

    protected override void OnCreate() => restingX = Object.Position.X;

    public void OnLate()
    {
        speed += (-Stiffness * degrees - Friction * speed) * Clock.Delta;
        degrees = Math.Clamp(degrees + speed * Clock.Delta, -MostDegrees, MostDegrees);
        if (MathF.Abs(degrees) < StillDegrees && MathF.Abs(speed) < StillSpeed)
        {
            degrees = speed = 0;
            Enabled = false;
        }
        Object.Angle = -degrees;
        Object.Position = Object.Position with { X = restingX + degrees * UnitsPerDegree };
    }
}
