namespace Skelmoor.Engine;

/// <summary>
/// An object's position: x to the right and y up in units, and z as depth (smaller is nearer). Angles are in degrees, counter-clockwise; a
/// negative scale mirrors.
/// </summary>
public sealed partial class SceneObject
{
    Vector3 position;
    Vector2 scale = Vector2.One;
    float angle;
    Matrix3x2 world;
    float worldDepth;

    /// <summary>Whether <see cref="world"/> and <see cref="worldDepth"/> must be calculated again before they are read.</summary>
    bool isWorldOutdated = true;

    public Vector3 Position
    {
        get
        {
            // Only a rectangle's position is calculated, from its anchors.
            if (RectOrNull != null && isWorldOutdated)
                UpdateWorld();

            return position;
        }
        set
        {
            position = value;
            if (RectOrNull is { } rect)
                rect.LocalPosition = new Vector2(value.X, value.Y);

            InvalidateWorld();
        }
    }

    /// <summary>The size and position of an interface object. Throws for objects in the world, which have none.</summary>
    public Rect Rect => RectOrNull ?? throw new InvalidOperationException($"'{Name}' has no rectangle.");

    public Rect? RectOrNull { get; private set; }

    public Vector2 Scale
    {
        get => scale;
        set
        {
            scale = value;
            InvalidateWorld();
        }
    }

    public float Angle
    {
        get => angle;
        set
        {
            angle = value;
            InvalidateWorld();
        }
    }

    /// <summary>Transforms the object's local x and y to the world.</summary>
    public Matrix3x2 World
    {
        get
        {
            if (isWorldOutdated)
                UpdateWorld();

            return world;
        }
    }

    /// <summary>The object's z in the world.</summary>
    public float WorldDepth
    {
        get
        {
            if (isWorldOutdated)
                UpdateWorld();

            return worldDepth;
        }
    }

    public Vector3 WorldPosition
    {
        get => new(World.Translation, WorldDepth);
        set
        {
            if (parent == null)
            {
                Position = value;
                return;
            }

            // All positions are the same inside a parent scaled to 0.
            if (!Matrix3x2.Invert(parent.World, out var inverse))
                inverse = default;

            var local = Vector2.Transform(new Vector2(value.X, value.Y), inverse);
            Position = new Vector3(local, value.Z - parent.WorldDepth);
        }
    }

    /// <summary>Marks the world position as outdated, for this object and everything below it.</summary>
    internal void InvalidateWorld()
    {
        if (isWorldOutdated)
            return;

        isWorldOutdated = true;
        foreach (var child in children)
            child.InvalidateWorld();
    }

    void UpdateWorld()
    {
        if (RectOrNull is { } rect)
            position = new Vector3(rect.LocalPosition, position.Z);

        var (sine, cosine) = angle == 0 ? (0f, 1f) : MathF.SinCos(angle * (MathF.PI / 180));
        world = new Matrix3x2(cosine * scale.X, sine * scale.X, -sine * scale.Y, cosine * scale.Y, position.X, position.Y);
        worldDepth = position.Z;
        if (parent != null)
        {
            world *= parent.World;
            worldDepth += parent.WorldDepth;
        }

        isWorldOutdated = false;
    }

    /// <summary>Sets position, scale and angle so that the object's <see cref="World"/> becomes this matrix.</summary>
    void SetWorld(Matrix3x2 matrix, float depth)
    {
        if (parent != null)
        {
            // In a parent scaled to 0, such as a window about to pop up, the position is undefined, so the object keeps its own.
            if (!Matrix3x2.Invert(parent.World, out var inverse))
                return;

            matrix *= inverse;
            depth -= parent.WorldDepth;
        }

        Position = new Vector3(matrix.Translation, depth);

        float width = new Vector2(matrix.M11, matrix.M12).Length();
        float height = width == 0 ? 0 : MathF.Abs(matrix.GetDeterminant()) / width;
        // A mirrored object keeps its angle, and its x scale becomes negative, because that is how figures turn round.
        float mirror = matrix.GetDeterminant() < 0 ? -1 : 1;
        scale = new Vector2(width * mirror, height);
        angle = MathF.Atan2(matrix.M12 * mirror, matrix.M11 * mirror) * (180 / MathF.PI);
        InvalidateWorld();
    }
}
