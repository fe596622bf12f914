namespace Skelmoor.Engine;

/// <summary>Something that a canvas shows: a picture, a text, a pattern. One an object.</summary>
public abstract class Graphic : Component
{
    public Color Color { get; set; } = Color.White;

    /// <summary>None is the plain one.</summary>
    public Material? Material { get; set; }

    /// <summary>Pointers hit it; otherwise they go through to what lies below.</summary>
    public bool CatchesPointer { get; set; } = true;

    public Rect Rect => Object.Rect!;

    /// <summary>Rectangle and place are those of the object; the batch knows the clip.</summary>
    protected internal abstract void Draw(SpriteBatch batch);
}
