namespace Skelmoor.Engine;

/// <summary>Something that a canvas shows: a picture, a text, a pattern. One an object, which has a rectangle.</summary>
public abstract class Graphic : Component
{
    public virtual Color Color { get; set; } = Color.White;

    /// <summary>How it is drawn; without a material as is usual for its kind.</summary>
    public Material? Material { get; set; }

    /// <summary>What it is drawn with unless another material was set; none is the plain one.</summary>
    protected internal virtual Material? UsualMaterial => null;

    /// <summary>It draws from pages of letters, which need materials of their own.</summary>
    public virtual bool IsText => false;

    /// <summary>Pointers hit it; otherwise they go through to what lies below.</summary>
    public bool CatchesPointer { get; set; } = true;

    public Rect Rect => Object.RectOrNull ?? Object.Add<Rect>();

    /// <summary>Rectangle and place are those of the object; the batch knows the clip.</summary>
    protected internal abstract void Draw(SpriteBatch batch);

    /// <summary>Whether a point of the world touches it.</summary>
    protected internal virtual bool Contains(Vector2 world) => Rect.Contains(world);
}
