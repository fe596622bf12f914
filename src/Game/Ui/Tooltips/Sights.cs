namespace Skelmoor;

/// <summary>What a player must be able to see beside a balloon: texts, icons, bars, buttons and faces.</summary>
static class Sights
{
    /// <summary>The face from chin to hair, for a figure that has no head of its own.</summary>
    static readonly Area head = new(-5, 28, 9, 45);

    /// <summary>A picture that fills the screen hides what lies below, unless it only tints it.</summary>
    const float LeastCurtain = 0.3f;

    /// <summary>A page that waits beside the one that is read.</summary>
    public static bool IsPageBeside(SceneObject at) => at.Get<CommonContent>() != null && at.Get<CanvasGroup>() is { Interactable: false };

    /// <summary>It stands for a word, as beside a number.</summary>
    public static bool IsIcon(Image image) => image.Sprite?.Name.StartsWith("icons/", StringComparison.Ordinal) == true;

    /// <summary>The place of the figure's face in the world, wherever it holds its head.</summary>
    public static Area FaceOf(FigureRenderer figure) => (figure.Measure("head") ?? head).Through(figure.Object.World);

    /// <summary>Finds what a balloon on that canvas mustn't hide, in the world.</summary>
    /// <param name="balloon">left out, with all that belongs to it</param>
    /// <param name="source">what the balloon points at; so is that</param>
    public static List<Area> Find(Rect canvas, SceneObject balloon, SceneObject source)
    {
        var found = new List<Area>();
        Add(canvas.Object, Area.Everywhere);
        return found;

        // says whether there was a button
        bool Add(SceneObject at, Area clip)
        {
            // a window that is about to show comes with the balloon in it
            bool isFaded = at.Get<CanvasGroup>() is { Running: true, Opacity: <= 0 } && !at.IsAbove(source);
            if (at == balloon || at == source || isFaded || !at.ActiveInTree || at.Get<Canvas>() is { Running: false } or { Visible: false }
                || IsPageBeside(at))
            {
                return false;
            }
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
            if (at.Get<Selectable>() is not { Running: true })
                return holdsButton;
            // a card or window that reacts as a whole is only the ground for those on it, and without a picture it only widens another one
            // a person who can be tapped may stand in much room: face and name are noted
            bool isPerson = image == null && at.GetInChildren<FigureRenderer>().Any();
            if (!holdsButton && !isPerson && (image != null || at.Children.Count > 0) && at.RectOrNull is { } button)
                Note(button.Area.Through(at.World));
            return true;

            void Note(Area place)
            {
                if (place.Within(clip) is { Width: > 0, Height: > 0 } seen)
                    found.Add(seen);
            }
        }
    }
}
