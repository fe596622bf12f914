namespace Skelmoor.Engine;

/// <summary>Something that a canvas shows: a picture, a text, a pattern. An object has one at most, and a rectangle for it.</summary>
public abstract class Graphic : Component
{
    public virtual Color Color { get; set; } = Color.White;

    /// <summary>The material that draws the graphic; null for <see cref="UsualMaterial"/>.</summary>
    public Material? Material { get; set; }

    /// <summary>The material for graphics of this kind that have none of their own; null for the plain one.</summary>
    protected internal virtual Material? UsualMaterial => null;

    /// <summary>Whether the graphic draws letters, which need materials of their own.</summary>
    public virtual bool IsText => false;

    /// <summary>Whether pointers hit the graphic; otherwise they go through to what lies behind it.</summary>
    public bool CatchesPointer { get; set; } = true;

    /// <summary>The object's rectangle, added if it had none.</summary>
    public Rect Rect => Object.RectOrNull ?? Object.Add<Rect>();

    /// <summary>Draws the graphic at the object's place. The batch cuts off what a <see cref="ClipRect"/> hides.</summary>
    protected internal abstract void Draw(SpriteBatch batch);

    /// <summary>Whether a point of the world lies on the graphic.</summary>
    protected internal virtual bool Contains(Vector2 world) => Rect.Contains(world);
}
