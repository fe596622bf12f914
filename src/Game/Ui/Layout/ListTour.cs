namespace Skelmoor;

/// <summary>Scrolls through a whole list by itself, so that the player sees everything in it.</summary>
public static class ListTour
{
    /// <summary>
    /// The opacity of the list while it is fast. More than three bright cards per second pass each place then, and so many flashes can cause a
    /// seizure.
    /// </summary>
    const float FastOpacity = 0.3f;

    /// <param name="movement">scrolls the list in this many seconds</param>
    public static Sequence Create(ScrollRect list, Tweener movement, float seconds)
    {
        var content = list.Content.Object.GetOrAdd<CanvasGroup>();
        float fadeSeconds = seconds / 4;
        return new Sequence()
            .Append(movement.WithEase(Ease.InOutQuart))
            .Join(content.TweenOpacity(FastOpacity, fadeSeconds))
            .Insert(seconds - fadeSeconds, content.TweenOpacity(1, fadeSeconds))
            .OnKill(() => content.Opacity = 1);
    }
}
