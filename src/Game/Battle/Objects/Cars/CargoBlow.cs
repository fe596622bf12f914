namespace Skelmoor;

/// <summary>Throws its children, a car's load, outwards in a ring when its object is activated, and then deactivates it.</summary>
public sealed class CargoBlow : Component
{
    public const float BlowWidth = 480, BlowHeight = 320;

    const float Seconds = 2;

    /// <summary>How far each piece flies: well beyond the corners of the area.</summary>
    static readonly float distance = new Vector2(BlowWidth, BlowHeight).Length() / 2 + 100;

    Sequence? flight;

    protected override void OnEnable()
    {
        var pieces = Object.Children;
        flight = new Sequence().LinkedTo(Object).OnComplete(() => Object.Active = false);
        for (int i = 0; i < pieces.Count; i++)
        {
            var (x, y) = MathF.SinCos(MathF.Tau * i / pieces.Count);
            flight.Insert(0, pieces[i].TweenPosition(new Vector3(x, y, 0) * distance, Seconds).WithEase(Ease.OutExpo));
        }
    }

    protected override void OnDisable()
    {
        flight?.Kill();
        foreach (var piece in Object.Children)
            piece.Position = Vector3.Zero;
    }
}
