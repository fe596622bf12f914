namespace Skelmoor;

/// <summary>Finds what a balloon mustn't cover: texts, icons, bars, buttons and faces.</summary>
static class BalloonObstacles
{
    /// <summary>Default position of the face, from chin to hair, for figures without a part called "head".</summary>
    static readonly Bounds head = new(-5, 28, 9, 45);

    /// <summary>A full-screen picture more opaque than this hides what is below it.</summary>
    const float MinCoverOpacity = 0.3f;

    /// <summary>Whether this is a page beside the current one.</summary>
    public static bool IsNeighbourPage(SceneObject at) => at.Get<CommonContent>() != null && at.Get<CanvasGroup>() is { Interactable: false };

    /// <summary>Whether the picture is an icon that replaces a word, such as beside a number.</summary>
    public static bool IsIcon(Image image) => image.Sprite?.Name.StartsWith("icons/", StringComparison.Ordinal) == true;

    /// <summary>Returns the area of the figure's face in the world, in its current pose.</summary>
    public static Bounds GetFace(FigureRenderer figure) => (figure.Measure("head") ?? head).Transform(figure.Object.World);

    /// <summary>Returns the areas in the world that a balloon on this canvas mustn't cover.</summary>
    /// <param name="balloon">excluded with everything below it</param>
    /// <param name="source">the element that the balloon points at; also excluded</param>
    public static List<Bounds> Find(Rect canvas, SceneObject balloon, SceneObject source)
    {
        var found = new List<Bounds>();
        Add(canvas.Object, Bounds.Infinite);
        return found;

        // Adds the areas of an object and everything below it. Returns whether that includes a button.
        bool Add(SceneObject at, Bounds clip)
        {
            if (at == balloon || at == source || IsHidden(at, source))
                return false;
            if (at.Get<ClipRect>() is { Running: true })
                clip = clip.Intersect(at.Rect.Bounds.Transform(at.World));
            var image = at.Get<Image>() is { Running: true, Color.A: > MinCoverOpacity } shown ? shown : null;
            if (image != null && image.Rect.Size.X >= canvas.Size.X && image.Rect.Size.Y >= canvas.Size.Y)
                found.Clear();
            if (image != null && IsIcon(image))
                Note(image.Rect.Bounds.Transform(at.World));
            if (at.Get<TextV2>() is { Running: true } text)
                Note(text.TextBounds);
            if (at.Get<FillBar>() is { Running: true } && at.RectOrNull is { } bar)
                Note(bar.Bounds.Transform(at.World));
            if (at.Get<FigureRenderer>() is { Running: true } figure)
                Note(GetFace(figure));

            bool holdsButton = false;
            for (int i = 0; i < at.Children.Count; i++)
                holdsButton |= Add(at.Children[i], clip);
            // A card or window that is clickable as a whole is only the background of its buttons.
            if (holdsButton || at.Get<Selectable>() is not { Running: true })
                return holdsButton;
            // A person who can be tapped may have a large touch area, so only the face and name are added.
            bool isPerson = image == null && at.GetInChildren<FigureRenderer>().Any();
            // An empty button only extends the touch area of another one.
            bool isEmpty = image == null && at.Children.Count == 0;
            if (!isPerson && !isEmpty && at.RectOrNull is { } button)
                Note(button.Bounds.Transform(at.World));
            return true;

            void Note(Bounds place)
            {
                if (place.Intersect(clip) is { Width: > 0, Height: > 0 } seen)
                    found.Add(seen);
            }
        }
    }

    static bool IsHidden(SceneObject at, SceneObject source)
    {
        // A window that is about to appear may contain the balloon's source.
        bool isFaded = at.Get<CanvasGroup>() is { Running: true, Opacity: <= 0 } && !at.Contains(source);
        bool isUndrawn = at.Get<Canvas>() is { Running: false } or { Visible: false };
        return isFaded || isUndrawn || !at.ActiveInTree || IsNeighbourPage(at);
    }
}
