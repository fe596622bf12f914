namespace Skelmoor;

/// <summary>What a player must be able to see beside a balloon: texts, icons, bars, buttons and faces.</summary>
static class Sights
{
    /// <summary>Where the face is, from chin to hair, in a figure without a part that is called head.</summary>
    static readonly Area head = new(-5, 28, 9, 45);

    /// <summary>A picture as large as the screen hides what lies below, if it is more opaque than this; else it only tints it.</summary>
    const float LeastCurtain = 0.3f;

    /// <summary>Whether this is a page that waits beside the one that is read.</summary>
    public static bool IsPageBeside(SceneObject at) => at.Get<CommonContent>() != null && at.Get<CanvasGroup>() is { Interactable: false };

    /// <summary>Whether the picture stands for a word, as beside a number.</summary>
    public static bool IsIcon(Image image) => image.Sprite?.Name.StartsWith("icons/", StringComparison.Ordinal) == true;

    /// <summary>Returns the place of the figure's face in the world, wherever it holds its head.</summary>
    public static Area FaceOf(FigureRenderer figure) => (figure.Measure("head") ?? head).Through(figure.Object.World);

    /// <summary>Returns the places in the world that a balloon on this canvas mustn't hide.</summary>
    /// <param name="balloon">left out, with all that belongs to it</param>
    /// <param name="source">what the balloon points at; left out too</param>
    public static List<Area> Find(Rect canvas, SceneObject balloon, SceneObject source)
    {
        var found = new List<Area>();
        Add(canvas.Object, Area.Everywhere);
        return found;

        // Notes the places of an object and of all below it. Returns whether there is a button among them.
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
            // A card or window that reacts as a whole is only the ground for the buttons on it.
            if (holdsButton || at.Get<Selectable>() is not { Running: true })
                return holdsButton;
            // A person who can be tapped may stand in much room: face and name are noted.
            bool isPerson = image == null && at.GetInChildren<FigureRenderer>().Any();
            // A button with nothing to see only widens another one.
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
        // A window that is about to show comes with the balloon in it.
        bool isFaded = at.Get<CanvasGroup>() is { Running: true, Opacity: <= 0 } && !at.IsAbove(source);
        bool isUndrawn = at.Get<Canvas>() is { Running: false } or { Visible: false };
        return isFaded || isUndrawn || !at.ActiveInTree || IsPageBeside(at);
    }
}
