namespace Skelmoor;

/// <summary>Finds what a balloon mustn't cover: texts, icons, bars, buttons and faces.</summary>
static class Sights
{
    /// <summary>Default position of the face, from chin to hair, for figures without a part called "head".</summary>
    static readonly Area head = new(-5, 28, 9, 45);

    /// <summary>A full-screen picture more opaque than this hides what is below it.</summary>
    const float LeastCurtain = 0.3f;

    /// <summary>Whether this is a page beside the current one.</summary>
    public static bool IsPageBeside(SceneObject at) => at.Get<CommonContent>() != null && at.Get<CanvasGroup>() is { Interactable: false };

    /// <summary>Whether the picture is an icon that replaces a word, such as beside a number.</summary>
    public static bool IsIcon(Image image) => image.Sprite?.Name.StartsWith("icons/", StringComparison.Ordinal) == true;

    /// <summary>Returns the area of the figure's face in the world, in its current pose.</summary>
    public static Area FaceOf(FigureRenderer figure) => (figure.Measure("head") ?? head).Through(figure.Object.World);

    /// <summary>Returns the areas in the world that a balloon on this canvas mustn't cover.</summary>
    /// <param name="balloon">excluded with everything below it</param>
    /// <param name="source">the element that the balloon points at; also excluded</param>
    public static List<Area> Find(Rect canvas, SceneObject balloon, SceneObject source)
    {
        var found = new List<Area>();
        Add(canvas.Object, Area.Everywhere);
        return found;

        // Adds the areas of an object and everything below it. Returns whether that includes a button.
        bool Add(SceneObject at, Area clip)
        {
            if (at == balloon || at == source || IsHidden(at, source))
                return false;
            if (at.Get<ClipRect>() is { Running: true })
                clip = clip.Within(at.Rect.Area.Through(at.World));
            var image = at.Get<Image>() is { Running: true, Color.A: > LeastCurtain } shown ? shown : null;
            if (image != null && image.Rect.Size.X >= canvas.Size.X && image.Rect.Size.Y >= canvas.Size.Y)
                found.Clear();
            if (image != null && IsIcon(image))
                Note(image.Rect.Area.Through(at.World));
            if (at.Get<TextV2>() is { Running: true } text)
                Note(text.LettersArea);
            if (at.Get<FillBar>() is { Running: true } && at.RectOrNull is { } bar)
                Note(bar.Area.Through(at.World));
            if (at.Get<FigureRenderer>() is { Running: true } figure)
                Note(FaceOf(figure));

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
                Note(button.Area.Through(at.World));
            return true;

            void Note(Area place)
            {
                if (place.Within(clip) is { Width: > 0, Height: > 0 } seen)
                    found.Add(seen);
            }
        }
    }

    static bool IsHidden(SceneObject at, SceneObject source)
    {
        // A window that is about to appear may contain the balloon's source.
        bool isFaded = at.Get<CanvasGroup>() is { Running: true, Opacity: <= 0 } && !at.IsAbove(source);
        bool isUndrawn = at.Get<Canvas>() is { Running: false } or { Visible: false };
        return isFaded || isUndrawn || !at.ActiveInTree || IsPageBeside(at);
    }
}
