namespace Skelmoor.Engine;

/// <summary>How wide or high an object wants to be. Numbers below 0 say that it doesn't mind.</summary>
/// <param name="Flexible">its share of the room that is left when all have the preferred size</param>
public readonly record struct SizeWish(float Min, float Preferred, float Flexible = -1)
{
    public static readonly SizeWish None = new(-1, -1);

    public static SizeWish Prefer(float size) => new(0, size);
}

/// <summary>A component that knows how large its object wants to be. The height may depend on the width, which is settled first.</summary>
public interface ISized
{
    SizeWish WishedWidth { get; }
    SizeWish WishedHeight { get; }

    /// <summary>Decides between components of one object: the highest number counts, and among equals the larger wish.</summary>
    int WishPriority => 0;
}
