namespace Skelmoor;

/// <summary>
/// Shows somebody who gets off only as far as he is seen through the doorway, until he has stepped out of it.
/// </summary>
public sealed class DoorwayFrame : Component, ILate
{
    const float InsideSeconds = 0.16f, StepSeconds = 0.14f;

    /// <summary>The frame from the door's place, and how far a body reaches beyond it.</summary>
    const float LeftSide = 10.5f, RightSide = 5.5f;
    public const float Reach = 30;

    double since;

    public required float DoorX { get; init; }
    public required BattleUnit Person { get; init; }

    protected override void OnCreate()
    {
        since = Clock.Fixed;
        Person.IsInDoorway = true;
    }

    public void OnLate()
    {
        float stepped = (float)(Clock.Fixed - since - InsideSeconds) / StepSeconds;
        if (stepped >= 1)
        {
            Person.Sprite.Opening = Area.Everywhere;
            Person.IsInDoorway = false;
            Remove();
            return;
        }
        Person.Sprite.Opening = At(DoorX, Reach * Math.Max(0, stepped));
    }

    /// <summary>Returns the area in which somebody is seen who stands in the doorway.</summary>
    /// <param name="wider">on both sides, for whoever is half out</param>
    public static Area At(float doorX, float wider = 0) =>
        Area.Everywhere with { Left = doorX - LeftSide - wider, Right = doorX + RightSide + wider };
}
