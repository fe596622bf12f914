namespace Skelmoor.Engine;

/// <summary>
/// Draws the interface below it, parents before children and elder siblings before younger ones. One on the root fills the
/// picture of its camera; one below another can be switched off as a whole, without its objects noticing.
/// </summary>
public sealed class Canvas : Renderer
{
    /// <summary>Screen pixels a unit, for a canvas that fills the screen.</summary>
    public float ScaleFactor { get; set; } = 1;

    /// <summary>The camera that shows the canvas, through which pointers reach it.</summary>
    public Camera? Camera { get; set; }

    protected internal override void Draw(SpriteBatch batch) => CanvasWalk.Draw(Object, batch);
}
