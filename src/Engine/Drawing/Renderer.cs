namespace Skelmoor.Engine;

/// <summary>
/// Something that shows. Renderers are drawn by order first, then by depth, far ones first, then by age; a camera shows
/// those whose object's layer it looks at.
/// </summary>
public abstract class Renderer : Component
{
    /// <summary>Shadows lie on the ground: behind everybody who stands on the road, in front of stains.</summary>
    internal const float ShadowDepth = 199;

    public int Order { get; set; }
    public bool Visible { get; set; } = true;

    /// <summary>None is the plain one.</summary>
    public Material? Material { get; set; }

    protected internal virtual bool HasShadow => false;

    protected internal abstract void Draw(SpriteBatch batch);

    protected internal virtual void DrawShadow(SpriteBatch batch) { }

    internal override void OnEnlist() => RendererList.Add(this);
}
