namespace Skelmoor;

/// <summary>Hides the part of a person that the frame of the bus door covers, until he has stepped out.</summary>
public sealed class DoorwayMask : Component, ILateFrameHandler
{
    const float InsideSeconds = 0.16f, StepSeconds = 0.14f;

    /// <summary>Distances from the door's position to the edges of the opening.</summary>
    const float LeftWidth = 10.5f, RightWidth = 5.5f;

    /// <summary>How far a body may stick out beyond the opening.</summary>
    public const float MaxOverhang = 30;

    double startTime;

    public required float DoorX { get; init; }
    public required BattleUnit Person { get; init; }

    protected override void OnCreate()
    {
        startTime = Clock.Fixed;
        Person.IsInDoorway = true;
    }

    public void OnLateFrame()
    {
        // Negative while the person is still inside, 1 when he has stepped out.
        float progress = (float)(Clock.Fixed - startTime - InsideSeconds) / StepSeconds;
        if (progress >= 1)
        {
            Person.AnimatorSprite.Opening = Bounds.Infinite;
            Person.IsInDoorway = false;
            Remove();
            return;
        }

        Person.AnimatorSprite.Opening = GetVisibleArea(DoorX, MaxOverhang * Math.Max(0, progress));
    }

    /// <summary>Returns the area in which a person in the doorway is visible.</summary>
    /// <param name="extraWidth">added on both sides for a person who is half out</param>
    public static Bounds GetVisibleArea(float doorX, float extraWidth = 0) =>
        Bounds.Infinite with { Left = doorX - LeftWidth - extraWidth, Right = doorX + RightWidth + extraWidth };
}
