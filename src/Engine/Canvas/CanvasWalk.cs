namespace Skelmoor.Engine;

/// <summary>Walks down the objects of a canvas in the order in which they lie upon one another.</summary>
static class CanvasWalk
{
    public static void Draw(SceneObject at, SpriteBatch batch)
    {
        if (!at.ActiveInTree)
            return;
        if (at.Get<Graphic>() is { Running: true } graphic)
            graphic.Draw(batch);
        foreach (var child in at.Children)
            Draw(child, batch);
    }
}
