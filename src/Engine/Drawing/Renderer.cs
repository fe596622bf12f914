namespace Skelmoor.Engine;

/// <summary>
/// A component that draws something. Renderers are sorted by order, then depth (far to near), then age. A camera shows those on its
/// layers.
/// </summary>
public abstract class Renderer : Component
{
    /// <summary>Shadows are on the ground: behind everyone on the road, in front of stains.</summary>
    internal const float ShadowDepth = 199;

    public int Order { get; set; }
    public bool Visible { get; set; } = true;

    /// <summary>Multiplies all colours; its opacity also fades the shadow.</summary>
    public Color Tint { get; set; } = Color.White;

    /// <summary>A colour blended over the picture by its opacity, for hit flashes and burnt skin.</summary>
    public Color Mix { get; set; } = Color.Clear;

    /// <summary>The material for the pictures; null for the plain one.</summary>
    public Material? Material { get; set; }

    /// <summary>Whether <see cref="DrawShadow"/> draws anything.</summary>
    protected internal virtual bool HasShadow => false;

    /// <summary>Adds the pictures to the batch, without <see cref="Tint"/> and <see cref="Mix"/>, which are applied afterwards.</summary>
    protected internal abstract void Draw(SpriteBatch batch);

    /// <summary>Adds the shadow to the batch, if <see cref="HasShadow"/>.</summary>
    protected internal virtual void DrawShadow(SpriteBatch batch) { }

    /// <summary>Whether a canvas draws this renderer, ignoring its order and depth.</summary>
    internal virtual bool IsInCanvas => Object.Canvas != null;

    internal void ShowShadow(SpriteBatch batch)
    {
        int firstQuad = batch.Count;
        batch.Use(Material);
        DrawShadow(batch);
        batch.ApplyColor(firstQuad, Color.White.WithAlpha(Tint.A), mix: Color.Clear);
    }

    /// <summary>Adds the pictures, or their snapshot, to the batch, and applies <see cref="Tint"/> and <see cref="Mix"/>.</summary>
    internal void Show(SpriteBatch batch)
    {
        int firstQuad = batch.Count;
        if (Snapshot != null)
        {
            // The snapshot was already drawn with the renderer's material.
            batch.Use(null);
            Snapshot.Draw(batch);
        }
        else
        {
            batch.Use(Material);
            Draw(batch);
        }

        batch.ApplyColor(firstQuad, Tint, Mix);
    }

    /// <summary>The snapshot shown instead of the renderer; null for none.</summary>
    internal Snapshot? Snapshot { get; private set; }

    /// <summary>
    /// Replaces the renderer with a snapshot of its next frame, which follows only the object's position and fades as a whole. A figure's
    /// parts overlap, so fading them separately would show the joints.
    /// </summary>
    public void Freeze() => Snapshot = new Snapshot(this);

    /// <summary>Shows the renderer itself again.</summary>
    public void Unfreeze() => Snapshot = null;

    internal override void OnRegister() => RendererList.Add(this);
}
