namespace Skelmoor.Engine;

/// <summary>Something that a canvas draws: a picture, a text, a pattern. An object has at most one.</summary>
public abstract class Graphic : Component
{
    public virtual Color Color { get; set; } = Color.White;

    /// <summary>The material that draws the graphic; null for <see cref="DefaultMaterial"/>.</summary>
    public Material? Material { get; set; }

    /// <summary>The default material for this kind of graphic; null for the plain one.</summary>
    protected internal virtual Material? DefaultMaterial => null;

    /// <summary>Whether the graphic draws letters, which need their own materials.</summary>
    public virtual bool IsText => false;

    /// <summary>Whether pointers hit the graphic; otherwise they hit whatever is behind it.</summary>
    public bool IsRaycastTarget { get; set; } = true;

    /// <summary>The object's rectangle, added if missing.</summary>
    public Rect Rect => Object.RectOrNull ?? Object.Add<Rect>();

    /// <summary>Draws the graphic at the object's position. The batch applies any <see cref="ClipRect"/>.</summary>
    protected internal abstract void Draw(SpriteBatch batch);

    /// <summary>Whether a point of the world is on the graphic; by default, in its rectangle.</summary>
    protected internal virtual bool Contains(Vector2 world) => Rect.Contains(world);
}
