namespace Skelmoor.Engine;

/// <summary>
/// Traverses the objects of a canvas: from back to front to draw them, and from front to back to find the one under a pointer.
/// </summary>
public static class CanvasWalk
{
    internal static void Draw(SceneObject canvas, SpriteBatch batch)
    {
        Draw(canvas, batch, Bounds.Infinite);
        batch.ClearClip();
    }

    static void Draw(SceneObject node, SpriteBatch batch, in Bounds clip)
    {
        if (!node.ActiveInTree || IsHidden(node))
            return;

        float opacity = node.Get<CanvasGroup>() is { IsActiveInScene: true } group ? group.Opacity : 1;
        if (opacity <= 0)
            return;

        int firstQuad = batch.Count;
        DrawComponents(node, batch);

        if (node.Get<ClipRect>() is { IsActiveInScene: true } clipRect)
        {
            var innerClip = clip.Intersect(clipRect.Bounds);
            batch.SetClip(innerClip);

            if (innerClip.Width > 0 && innerClip.Height > 0)
                DrawChildren(node, batch, innerClip);

            batch.SetClip(clip);
        }
        else
        {
            DrawChildren(node, batch, clip);
        }

        if (opacity < 1)
            batch.ApplyColor(firstQuad, Color.White.WithAlpha(opacity), mix: Color.Clear);
    }

    static void DrawChildren(SceneObject node, SpriteBatch batch, in Bounds clip)
    {
        var children = node.Children;
        for (int i = 0; i < children.Count; i++)
            Draw(children[i], batch, clip);
    }

    /// <summary>Whether the object has a canvas of its own, and that isn't shown.</summary>
    static bool IsHidden(SceneObject node) => node.Canvas?.Object == node && !node.Canvas.IsShown;

    static void DrawComponents(SceneObject node, SpriteBatch batch)
    {
        try
        {
            var components = node.Components;
            for (int i = 0; i < components.Count; i++)
            {
                if (!components[i].IsActiveInScene)
                    continue;

                // A nested canvas draws nothing itself: its objects are reached like all others.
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
        int firstQuad = batch.Count;
        batch.Use(graphic.Material ?? graphic.DefaultMaterial);
        graphic.Draw(batch);

        if (graphic.Object.Get<IMeshEffect>() is Component { IsActiveInScene: true } effect)
            batch.ApplyEffect(firstQuad, (IMeshEffect)effect, graphic.Object.World);
    }

    static void Draw(Renderer renderer, SpriteBatch batch)
    {
        if (renderer.HasShadow)
            renderer.ShowShadow(batch);

        renderer.Show(batch);
    }

    /// <summary>Finds the topmost graphic at a screen position that catches pointers.</summary>
    public static Graphic? Raycast(Vector2 screenPoint) => Raycast(screenPoint, all: null);

    /// <summary>Adds all graphics at a screen position that catch pointers to the list, topmost first.</summary>
    public static void RaycastAll(Vector2 screenPoint, List<Graphic> into) => Raycast(screenPoint, into);

    static Graphic? Raycast(Vector2 screenPoint, List<Graphic>? all)
    {
        var canvases = Canvas.GetInDrawOrder();
        for (int i = canvases.Count - 1; i >= 0; i--)
        {
            var canvas = canvases[i];
            if (canvas.IsInCanvas)
                continue;
            if (canvas.Camera is not { IsActiveInScene: true } camera)
                continue;
            if (Raycast(canvas.Object, camera.ToWorld(screenPoint), all) is { } hit)
                return hit;
        }

        return null;
    }

    /// <param name="all">collects every hit; null stops at the first</param>
    static Graphic? Raycast(SceneObject node, Vector2 world, List<Graphic>? all)
    {
        if (!node.ActiveInTree || IsHidden(node))
            return null;
        if (node.Get<CanvasGroup>() is { IsActiveInScene: true, BlocksRaycasts: false })
            return null;

        bool isClipped = node.Get<ClipRect>() is { IsActiveInScene: true } clipRect && !clipRect.Bounds.Contains(world);
        if (!isClipped)
        {
            for (int i = node.Children.Count - 1; i >= 0; i--)
            {
                if (Raycast(node.Children[i], world, all) is { } hit)
                    return hit;
            }
        }

        if (node.Get<Graphic>() is not { IsActiveInScene: true, IsRaycastTarget: true } graphic)
            return null;
        if (!graphic.Contains(world))
            return null;
        if (all == null)
            return graphic;

        all.Add(graphic);
        return null;
    }
}
