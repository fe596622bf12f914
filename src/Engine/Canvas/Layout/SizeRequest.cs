namespace Skelmoor.Engine;

/// <summary>The width or height that an object requests. Negative values mean no preference.</summary>
/// <param name="Flexible">its share of the room left over after all preferred sizes</param>
public readonly record struct SizeRequest(float Min, float Preferred, float Flexible = -1)
{
    public static readonly SizeRequest None = new(-1, -1);

    public static SizeRequest Prefer(float size) => new(0, size);
}

/// <summary>A component that knows what size its object needs. The height may depend on the width, which is set first.</summary>
public interface ISized
{
    SizeRequest WidthRequest { get; }
    SizeRequest HeightRequest { get; }

    /// <summary>Among components of one object, the highest priority wins, and at equal priority the larger size.</summary>
    int RequestPriority => 0;
}
