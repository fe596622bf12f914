namespace Skelmoor;

/// <summary>Finds what a balloon mustn't cover: texts, icons, bars, buttons and faces.</summary>
static class BalloonObstacles
{
    /// <summary>Default position of the face, from chin to hair, for figures without a part called "head".</summary>
    static readonly Bounds head = new(-5, 28, 9, 45);

    /// <summary>A full-screen picture more opaque than this hides what is below it.</summary>
    const float MinCoverOpacity = 0.3f;

    /// <summary>Whether this is a page beside the current one.</summary>
    public static bool IsNeighbourPage(SceneObject node) =>
        node.Get<CommonContent>() != null && node.Get<CanvasGroup>() is { Interactable: false };

    /// <summary>Whether the picture is an icon that replaces a word, such as beside a number.</summary>
    public static bool IsIcon(Image image) => image.Sprite != null && image.Sprite.Name.StartsWith("icons/", StringComparison.Ordinal);

    /// <summary>Returns the area of the figure's face in the world, in its current pose.</summary>
    public static Bounds GetFace(FigureRenderer figure)
    {
        var face = figure.Measure("head") ?? head;
        return face.Transform(figure.Object.World);
    }

    /// <summary>Returns the areas in the world that a balloon on this canvas mustn't cover.</summary>
    /// <param name="balloon">excluded with everything below it</param>
    /// <param name="source">the element that the balloon points at; also excluded</param>
    public static List<Bounds> Find(Rect canvas, SceneObject balloon, SceneObject source)
    {
        var obstacles = new List<Bounds>();
        bool isSourcePassed = false, isSourceCovered = false;
        Add(canvas.Object, Bounds.Infinite);
        return obstacles;

        // Adds the areas of an object and everything below it. Returns whether that includes a button.
        bool Add(SceneObject node, Bounds clip)
        {
            isSourcePassed |= node == source;
            if (isSourceCovered || node == balloon || node == source || IsHidden(node, source))
                return false;

            if (node.Get<ClipRect>() is { IsActiveInScene: true })
                clip = clip.Intersect(node.Rect.Bounds.Transform(node.World));

            var image = node.Get<Image>() is { IsActiveInScene: true, Color.A: > MinCoverOpacity } visibleImage ? visibleImage : null;
            bool fillsScreen = image != null && image.Rect.Size.X >= canvas.Size.X && image.Rect.Size.Y >= canvas.Size.Y;
            // The picture belongs to a screen that hides the source. The balloon is seen once that screen has closed, so ignore it.
            if (fillsScreen && isSourcePassed)
            {
                isSourceCovered = true;
                return false;
            }

            // Everything found so far is behind the picture.
            if (fillsScreen)
                obstacles.Clear();

            if (image != null && IsIcon(image))
                AddVisiblePart(image.Rect.Bounds.Transform(node.World));
            if (node.Get<TextV2>() is { IsActiveInScene: true } text)
                AddVisiblePart(text.TextBounds);
            if (node.Get<FillBar>() is { IsActiveInScene: true } && node.RectOrNull is { } bar)
                AddVisiblePart(bar.Bounds.Transform(node.World));
            if (node.Get<FigureRenderer>() is { IsActiveInScene: true } figure)
                AddVisiblePart(GetFace(figure));

            bool hasButton = false;
            for (int i = 0; i < node.Children.Count; i++)
                hasButton |= Add(node.Children[i], clip);

            // A card or window that is clickable as a whole is only the background of its buttons.
            if (hasButton || node.Get<Selectable>() is not { IsActiveInScene: true })
                return hasButton;

            // A person who can be tapped may have a large touch area, so only the face and name are added.
            bool isPerson = image == null && node.GetInChildren<FigureRenderer>().Any();
            // An empty button only extends the touch area of another one.
            bool isEmpty = image == null && node.Children.Count == 0;
            if (!isPerson && !isEmpty && node.RectOrNull is { } button)
                AddVisiblePart(button.Bounds.Transform(node.World));

            return true;

            void AddVisiblePart(Bounds area)
            {
                if (area.Intersect(clip) is { Width: > 0, Height: > 0 } visible)
                    obstacles.Add(visible);
            }
        }
    }

    static bool IsHidden(SceneObject node, SceneObject source)
    {
        // A window that is about to appear may contain the balloon's source.
        bool isFaded = node.Get<CanvasGroup>() is { IsActiveInScene: true, Opacity: <= 0 } && !node.Contains(source);
        bool isUndrawn = node.Get<Canvas>() is { IsActiveInScene: false } or { Visible: false };
        return isFaded || isUndrawn || !node.ActiveInTree || IsNeighbourPage(node);
    }
}
