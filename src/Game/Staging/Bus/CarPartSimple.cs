namespace Skelmoor;

/// <summary>A part without animation: a plate, a step, a pipe.</summary>
public sealed class CarPartSimple : CarPartBase
{
    /// <summary>Whether smoke can come out of it.</summary>
    public bool IsExhaust { get; init; }

    protected override void OnCreate()
    {
        var picture = Assets.GetSprite("bus/" + Id);
        Object.Add(new SpriteRenderer { Sprite = picture });

        if (!IsExhaust || picture == null)
            return;

        var end = picture.Size - picture.Pivot;
        // Pipes under the bus end at the side, pipes beside the cab at the top.
        if (Category == CarPartCategory.Pipe)
            end.Y = 0;
        else
            end.X = 0;

        Smokes = [Object.Add(new CarPartSmoke { Offset = new Vector3(end, -0.01f) })];
    }
}
