namespace Skelmoor.Engine;

/// <summary>
/// Updates the layout of everything that changed, once per frame before drawing: first all widths from the top down, then all heights.
/// While nothing changes, it only compares sizes, and allocates nothing.
/// </summary>
static class LayoutPass
{
    /// <summary>Rectangles may keep resizing one another; this limit prevents an endless loop.</summary>
    const int MaxIterations = 10;

    static readonly List<Rect> queue = [];

    /// <summary>Rectangles with a group or a fitter. A parent without either may resize them.</summary>
    static readonly List<Rect> watchedRects = [];

    public static void Enqueue(Rect rect) => queue.Add(rect);

    public static void Watch(Rect rect) => watchedRects.Add(rect);

    public static void Run()
    {
        Canvas.FitAll();

        for (int round = 0; round < MaxIterations; round++)
        {
            InvalidateResized();
            if (queue.Count == 0)
                return;

            // Rectangles marked during the layout wait for the next round.
            int count = queue.Count;
            for (int i = 0; i < count; i++)
                UpdateRoot(queue[i]);

            queue.RemoveRange(0, count);
        }
    }

    /// <summary>Queues the watched rectangles whose size has changed, and stops watching those that no longer have a layout.</summary>
    static void InvalidateResized()
    {
        int kept = 0;
        for (int i = 0; i < watchedRects.Count; i++)
        {
            var rect = watchedRects[i];
            rect.IsWatched = !rect.Destroyed && rect.HasLayout;

            if (!rect.IsWatched)
                continue;

            watchedRects[kept++] = rect;
            if (rect.Size != rect.LastLayoutSize)
                rect.InvalidateLayout();
        }

        watchedRects.RemoveRange(kept, watchedRects.Count - kept);
    }

    static void UpdateRoot(Rect rect)
    {
        // Already done together with a neighbour.
        if (!rect.IsLayoutDirty)
            return;

        rect.IsLayoutDirty = false;
        if (rect.Destroyed || !rect.Object.ActiveInTree)
            return;

        var root = rect;
        while (root.Object.ParentOrNull?.RectOrNull is { Group: not null } parent)
            root = parent;

        if (!root.HasLayout)
            return;

        try
        {
            UpdateLayout(root);
        }
        catch (Exception error)
        {
            Log.Exception(error);
        }
    }

    public static void UpdateLayout(Rect root)
    {
        for (int axis = 0; axis < 2; axis++)
        {
            root.Measure(axis);
            Arrange(root, axis);
        }
    }

    static void Arrange(Rect rect, int axis)
    {
        // Everything below this root is laid out now and needn't wait for its own turn.
        rect.IsLayoutDirty = false;
        if (!rect.HasLayout)
            return;

        if (rect.Fitter?.GetSize(axis) is { } size)
            rect.SetSize(axis, size);

        if (rect.Group is { } group)
        {
            group.Arrange(axis);
            var members = group.Members;
            for (int i = 0; i < members.Count; i++)
                Arrange(members[i], axis);
        }

        if (axis == 1)
            rect.LastLayoutSize = rect.Size;
    }
}
