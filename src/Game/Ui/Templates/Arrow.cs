namespace Skelmoor;

/// <summary>A bouncing arrow that points at something.</summary>
public sealed class Arrow : Component
{
    const float ArrowShift = 20;

    /// <summary>The picture that bounces.</summary>
    public required SceneObject ArrowIcon { get; init; }

    protected override void OnCreate() =>
        ArrowIcon.TweenY(ArrowIcon.Position.Y - ArrowShift, 0.7f).WithEase(Ease.InOutQuad).WithYoyo().LinkedTo(Object);
}
