namespace Skelmoor.Engine;

/// <summary>Quads that were made once and are drawn often, such as the letters of a text.</summary>
public sealed partial class SpriteBatch
{
    /// <param name="corners">four for each quad</param>
    /// <param name="place">leads from the corners' units to the world's</param>
    public void Draw(Texture? from, ReadOnlySpan<Vertex> corners, in Matrix3x2 place)
    {
        if (corners.IsEmpty)
            return;
        if (from != texture || texture == null)
            UseTexture(from);
        int first = quads * 4;
        int needed = first + corners.Length;
        if (needed > vertices.Length)
            Array.Resize(ref vertices, Math.Max(needed, vertices.Length * 2));
        quads += corners.Length / 4;
        var room = vertices.AsSpan(first, corners.Length);
        for (int i = 0; i < room.Length; i++)
        {
            ref readonly var corner = ref corners[i];
            ref var moved = ref room[i];
            moved = corner;
            moved.X = corner.X * place.M11 + corner.Y * place.M21 + place.M31;
            moved.Y = corner.X * place.M12 + corner.Y * place.M22 + place.M32;
        }
    }
}
