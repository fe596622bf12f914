namespace Skelmoor.Engine;

/// <summary>
/// A component that is drawn. Renderers are sorted by order, then by depth, far ones first, then by age. A camera shows those whose
/// object's layer it looks at.
/// </summary>
public abstract class Renderer : Component
{
    /// <summary>Shadows lie on the ground: behind all who stand on the road, in front of stains.</summary>
    internal const float ShadowDepth = 199;

    public int Order { get; set; }
    public bool Visible { get; set; } = true;

    /// <summary>Multiplies all colours; its opacity fades the picture and its shadow.</summary>
    public Color Tint { get; set; } = Color.White;

    /// <summary>Pulls the picture towards a colour, as far as its opacity says: hit blinks, burnt skin.</summary>
    public Color Mix { get; set; } = Color.Clear;

    /// <summary>How the pictures are drawn; null leaves them as they are.</summary>
    public Material? Material { get; set; }

    protected internal virtual bool HasShadow => false;

    /// <summary>
    /// Adds the pictures to the batch, without <see cref="Tint"/> and <see cref="Mix"/>, which are laid over the whole afterwards.
    /// </summary>
    protected internal abstract void Draw(SpriteBatch batch);

    protected internal virtual void DrawShadow(SpriteBatch batch) { }

    /// <summary>Whether a canvas draws this in its turn, whatever its order and depth.</summary>
    internal virtual bool IsInCanvas => Object.Canvas != null;

    internal void ShowShadow(SpriteBatch batch)
    {
        int before = batch.Count;
        batch.Use(Material);
        DrawShadow(batch);
        batch.ColorAfter(before, Color.White.WithAlpha(Tint.A), Color.Clear);
    }

    /// <summary>Adds the renderer to the batch in its colours, or its snapshot.</summary>
    internal void Show(SpriteBatch batch)
    {
        int before = batch.Count;
        if (Snapshot != null)
        {
            batch.Use(null);
            Snapshot.Draw(batch);
        }
        else
        {
            batch.Use(Material);
            Draw(batch);
        }
        batch.ColorAfter(before, Tint, Mix);
    }

    /// <summary>While there is one, it shows in place of the renderer.</summary>
    internal Snapshot? Snapshot { get; private set; }

    /// <summary>
    /// Shows the renderer as one picture from now on: as it looks in the next frame, following only the object's place, and fading as a
    /// whole. The parts of a figure overlap, so fading them one by one would show the joints.
    /// </summary>
    public void Freeze() => Snapshot = new Snapshot(this);

    /// <summary>Shows the renderer itself again.</summary>
    public void Thaw() => Snapshot = null;

    internal override void OnEnlist() => RendererList.Add(this);
}
