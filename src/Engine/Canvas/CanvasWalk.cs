namespace Skelmoor.Engine;

/// <summary>
/// Traverses the objects of a canvas: from back to front to draw them, and from front to back to find the one under a pointer.
/// </summary>
public static class CanvasWalk
{
    internal static void Draw(SceneObject canvas, SpriteBatch batch)
    {
        Draw(canvas, batch, Area.Everywhere);
        batch.ShowEverywhere();
    }

    static void Draw(SceneObject at, SpriteBatch batch, in Area clip)
    {
        if (!at.ActiveInTree || IsSwitchedOff(at))
            return;
        float opacity = at.Get<CanvasGroup>() is { Running: true } group ? group.Opacity : 1;
        if (opacity <= 0)
            return;

        int before = batch.Count;
        DrawOwn(at, batch);
        if (at.Get<ClipRect>() is { Running: true } clipRect)
        {
            var inside = clip.Within(clipRect.Area);
            batch.ShowOnlyIn(inside);
            if (inside.Width > 0 && inside.Height > 0)
                DrawChildren(at, batch, inside);
            batch.ShowOnlyIn(clip);
        }
        else
        {
            DrawChildren(at, batch, clip);
        }
        if (opacity < 1)
            batch.ColorAfter(before, Color.White.WithAlpha(opacity), Color.Clear);
    }

    static void DrawChildren(SceneObject at, SpriteBatch batch, in Area clip)
    {
        var children = at.Children;
        for (int i = 0; i < children.Count; i++)
            Draw(children[i], batch, clip);
    }

    static bool IsSwitchedOff(SceneObject at) => at.Canvas?.Object == at && !at.Canvas.Shows;

    static void DrawOwn(SceneObject at, SpriteBatch batch)
    {
        try
        {
            var components = at.Components;
            for (int i = 0; i < components.Count; i++)
            {
                if (!components[i].Running)
                    continue;
                if (components[i] is Graphic graphic)
                    Draw(graphic, batch);
                else if (components[i] is Renderer { Visible: true } renderer and not Canvas)
                    Draw(renderer, batch);
            }
        }
        catch (Exception error)
        {
            // Keep drawing the other objects.
            Log.Exception(error);
        }
    }

    static void Draw(Graphic graphic, SpriteBatch batch)
    {
        int before = batch.Count;
        batch.Use(graphic.Material ?? graphic.UsualMaterial);
        graphic.Draw(batch);
        if (graphic.Object.Get<IMeshEffect>() is Component { Running: true } effect)
            batch.ChangeAfter(before, (IMeshEffect)effect, graphic.Object.World);
    }

    static void Draw(Renderer renderer, SpriteBatch batch)
    {
        if (renderer.HasShadow)
            renderer.ShowShadow(batch);
        renderer.Show(batch);
    }

    /// <summary>Finds the topmost graphic at a screen position that catches pointers.</summary>
    public static Graphic? Hit(Vector2 screenPoint) => Hit(screenPoint, all: null);

    /// <summary>Adds all graphics at a screen position that catch pointers to the list, topmost first.</summary>
    public static void HitAll(Vector2 screenPoint, List<Graphic> into) => Hit(screenPoint, into);

    static Graphic? Hit(Vector2 screenPoint, List<Graphic>? all)
    {
        var canvases = Canvas.FromBackToFront();
        for (int i = canvases.Count - 1; i >= 0; i--)
        {
            var canvas = canvases[i];
            if (canvas.IsInCanvas || canvas.Camera is not { Running: true } camera)
                continue;
            if (Hit(canvas.Object, camera.ToWorld(screenPoint), all) is { } hit)
                return hit;
        }
        return null;
    }

    /// <param name="all">collects every hit; null stops at the first</param>
    static Graphic? Hit(SceneObject at, Vector2 world, List<Graphic>? all)
    {
        if (!at.ActiveInTree || IsSwitchedOff(at) || at.Get<CanvasGroup>() is { Running: true, CatchesPointer: false })
            return null;
        if (at.Get<ClipRect>() is not { Running: true } clipRect || clipRect.Area.Contains(world))
        {
            for (int i = at.Children.Count - 1; i >= 0; i--)
            {
                if (Hit(at.Children[i], world, all) is { } hit)
                    return hit;
            }
        }
        if (at.Get<Graphic>() is not { Running: true, CatchesPointer: true } graphic || !graphic.Contains(world))
            return null;
        if (all == null)
            return graphic;
        all.Add(graphic);
        return null;
    }
}
