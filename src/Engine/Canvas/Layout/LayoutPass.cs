namespace Skelmoor.Engine;

/// <summary>
/// Does the layout of what changed, once a frame before it is drawn: first all widths from the top down, then all heights.
/// Nothing happens, and nothing is allocated, while nothing changes.
/// </summary>
static class LayoutPass
{
    /// <summary>Rectangles may change one another's size in a chain; a chain without an end must not stop the game.</summary>
    const int MostRounds = 10;

    static readonly List<Rect> marked = [];

    /// <summary>Rectangles with a group or a fitter. Their size may change through a parent that knows nothing of them.</summary>
    static readonly List<Rect> watched = [];

    public static void Mark(Rect rect) => marked.Add(rect);

    public static void Watch(Rect rect) => watched.Add(rect);

    public static void Run()
    {
        Canvas.FitAll();
        for (int round = 0; round < MostRounds; round++)
        {
            MarkResized();
            if (marked.Count == 0)
                return;
            // What the layout itself marks belongs to the next round.
            int count = marked.Count;
            for (int i = 0; i < count; i++)
                LayOutRootOf(marked[i]);
            marked.RemoveRange(0, count);
        }
    }

    static void MarkResized()
    {
        int kept = 0;
        for (int i = 0; i < watched.Count; i++)
        {
            var rect = watched[i];
            rect.IsWatched = !rect.Destroyed && rect.HasLayout;
            if (!rect.IsWatched)
                continue;
            watched[kept++] = rect;
            if (rect.Size != rect.LaidOutSize)
                rect.MarkLayout();
        }
        watched.RemoveRange(kept, watched.Count - kept);
    }

    static void LayOutRootOf(Rect rect)
    {
        // A neighbour's turn may have included it.
        if (!rect.IsMarked)
            return;
        rect.IsMarked = false;
        if (rect.Destroyed || !rect.Object.ActiveInTree)
            return;
        var root = rect;
        while (root.Object.ParentOrNull?.RectOrNull is { Group: not null } parent)
            root = parent;
        if (!root.HasLayout)
            return;
        try
        {
            LayOut(root);
        }
        catch (Exception error)
        {
            Log.Exception(error);
        }
    }

    public static void LayOut(Rect root)
    {
        for (int axis = 0; axis < 2; axis++)
        {
            root.Measure(axis);
            Arrange(root, axis);
        }
    }

    static void Arrange(Rect rect, int axis)
    {
        // Whatever waits for the pass below this root has its turn now.
        rect.IsMarked = false;
        if (!rect.HasLayout)
            return;
        if (rect.Fitter?.SizeFor(axis) is { } size)
            rect.SetSize(axis, size);
        if (rect.Group is { } group)
        {
            group.Arrange(axis);
            var members = group.Members;
            for (int i = 0; i < members.Count; i++)
                Arrange(members[i], axis);
        }
        if (axis == 1)
            rect.LaidOutSize = rect.Size;
    }
}
