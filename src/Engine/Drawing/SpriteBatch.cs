using System.Runtime.InteropServices;

namespace Skelmoor.Engine;

/// <summary>
/// A corner of a quad as the graphics card reads it: its place, its share of the texture (counted downwards), a tint and a mix.
/// Four of them, in turn round it, are a quad.
/// </summary>
[StructLayout(LayoutKind.Sequential)]
public struct Vertex
{
    public float X, Y, U, V;
    public uint Tint, Mix;
}

/// <summary>Quads that the graphics card draws in one go: they share texture, material and clip.</summary>
/// <param name="First">number of the first quad</param>
readonly record struct Run(int First, Texture? Texture, Material Material, Area Clip);

/// <summary>
/// Collects pictures and sends them to the graphics card together. What is collected later lies on top. Only a change of
/// texture, material or clip costs something: a hundred changes are fine, a thousand are not.
/// </summary>
public sealed partial class SpriteBatch
{
    readonly List<Run> runs = [];
    Vertex[] vertices = new Vertex[4096];
    int quads;
    Texture? texture;
    Material material = Material.Plain;

    /// <summary>The area to which <see cref="ShowAll"/> returns.</summary>
    Area frame = Area.Everywhere;
    Area clip = Area.Everywhere;

    /// <summary>How many quads wait to be drawn.</summary>
    public int Count => quads;

    /// <summary>Adds a picture in its own size.</summary>
    /// <param name="sprite">drawn with its pivot on the origin of the place</param>
    /// <param name="place">maps the sprite's units, counted from its pivot, to the world's</param>
    /// <param name="tint">multiplies; see <see cref="Color.Premultiplied"/>. <see cref="Color.Light"/> adds light.</param>
    /// <param name="mix">pulls towards a colour by its opacity; see <see cref="Color.Straight"/></param>
    public void Draw(Sprite sprite, in Matrix3x2 place, uint tint = 0xFFFFFFFF, uint mix = 0) =>
        Add(sprite.Texture, sprite.Corners, sprite.Shares, place, tint, mix);

    void Add(Texture? from, in Area corners, in Area shares, in Matrix3x2 place, uint tint, uint mix)
    {
        if (from != texture)
            UseTexture(from);
        float leftX = corners.Left * place.M11 + place.M31;
        float leftY = corners.Left * place.M12 + place.M32;
        float rightX = corners.Right * place.M11 + place.M31;
        float rightY = corners.Right * place.M12 + place.M32;
        float bottomX = corners.Bottom * place.M21;
        float bottomY = corners.Bottom * place.M22;
        float topX = corners.Top * place.M21;
        float topY = corners.Top * place.M22;

        var quad = NextQuad();
        quad[3] = new Vertex { X = rightX + topX, Y = rightY + topY, U = shares.Right, V = shares.Top, Tint = tint, Mix = mix };
        quad[0] = new Vertex { X = leftX + topX, Y = leftY + topY, U = shares.Left, V = shares.Top, Tint = tint, Mix = mix };
        quad[1] = new Vertex { X = leftX + bottomX, Y = leftY + bottomY, U = shares.Left, V = shares.Bottom, Tint = tint, Mix = mix };
        quad[2] = new Vertex { X = rightX + bottomX, Y = rightY + bottomY, U = shares.Right, V = shares.Bottom, Tint = tint, Mix = mix };
    }

    Span<Vertex> NextQuad()
    {
        int at = quads * 4;
        if (at == vertices.Length)
            Array.Resize(ref vertices, at * 2);
        quads++;
        return vertices.AsSpan(at, 4);
    }

    /// <summary>Draws all that follows with this material; null is the plain one.</summary>
    public void Use(Material? wanted)
    {
        wanted ??= Material.Plain;
        if (material == wanted)
            return;
        material = wanted;
        BreakRun();
    }

    /// <summary>Draws only what lies inside this area of the world, until <see cref="ShowEverywhere"/>.</summary>
    public void ShowOnlyIn(Area area)
    {
        frame = area;
        Clip(area);
    }

    public void ShowEverywhere() => ShowOnlyIn(Area.Everywhere);

    /// <summary>Draws nothing below this height in the world, until <see cref="ShowAll"/>.</summary>
    public void HideBelow(float worldY) => Clip(frame with { Bottom = Math.Max(frame.Bottom, worldY) });

    /// <summary>Ends <see cref="HideBelow"/>.</summary>
    public void ShowAll() => Clip(frame);

    void Clip(Area area)
    {
        if (clip == area)
            return;
        clip = area;
        BreakRun();
    }

    /// <summary>Makes the next quad look for a run that it can join.</summary>
    void BreakRun() => texture = null;

    void UseTexture(Texture? wanted)
    {
        texture = wanted;
        if (runs.Count > 0)
        {
            var last = runs[^1];
            // Plain quads have no texels, so they lie in the run of whatever texture comes before or after.
            bool fitsTexture = last.Texture == wanted || last.Texture == null || wanted == null;
            if (fitsTexture && last.Material == material && last.Clip == clip)
            {
                texture = last.Texture ?? wanted;
                runs[^1] = last with { Texture = texture };
                return;
            }
        }
        runs.Add(new Run(quads, wanted, material, clip));
    }

    /// <summary>
    /// Colours all quads but the first ones. Quads that already have a full mix, as the line around a figure, only take another full one.
    /// </summary>
    /// <param name="count">how many quads stay as they are</param>
    internal void ColorAfter(int count, Color tint, Color mix)
    {
        var corners = vertices.AsSpan(count * 4, (quads - count) * 4);
        if (tint != Color.White)
        {
            uint factor = tint.Premultiplied;
            foreach (ref var corner in corners)
                corner.Tint = Color.Multiply(corner.Tint, factor);
        }
        if (mix.A > 0)
        {
            const uint Full = 0xFF000000;
            uint straight = mix.Straight;
            foreach (ref var corner in corners)
            {
                if (corner.Mix < Full || straight >= Full)
                    corner.Mix = straight;
            }
        }
    }

    /// <summary>The smallest area that holds all that was collected, clipped or not.</summary>
    internal Area Covered
    {
        get
        {
            var low = new Vector2(float.PositiveInfinity);
            var high = new Vector2(float.NegativeInfinity);
            foreach (ref readonly var corner in vertices.AsSpan(0, quads * 4))
            {
                var at = new Vector2(corner.X, corner.Y);
                low = Vector2.Min(low, at);
                high = Vector2.Max(high, at);
            }
            return new Area(low.X, low.Y, high.X, high.Y);
        }
    }

    internal void Flush(in View view) => Flush(FindCover(view) ?? 0, view);

    /// <summary>Empties the batch without drawing it, but loads its textures for the moment when they show again.</summary>
    internal void FlushUnseen() => Flush(quads, default);

    /// <summary>Draws the quads and empties the batch.</summary>
    /// <param name="hidden">how many of the first quads aren't drawn</param>
    void Flush(int hidden, in View view)
    {
        try
        {
            if (quads > 0)
                SpriteBuffers.Draw(vertices.AsSpan(0, quads * 4), CollectionsMarshal.AsSpan(runs), hidden, view);
        }
        finally
        {
            Forget();
        }
    }

    /// <summary>Empties the batch without drawing it, and puts back material and clip.</summary>
    public void Forget()
    {
        quads = 0;
        runs.Clear();
        texture = null;
        material = Material.Plain;
        frame = Area.Everywhere;
        clip = Area.Everywhere;
    }
}
