namespace Skelmoor.Engine;

/// <summary>One axis of a scroll view: from where to where the view, or the content behind it, reaches.</summary>
readonly record struct Span(float Low, float High)
{
    /// <summary>Edges that lie nearer to each other than this count as meeting.</summary>
    const float Rounding = 0.001f;

    public float Size => High - Low;

    public Span Moved(float by) => new(Low + by, High + by);

    /// <summary>Returns the span, grown to this size if it is smaller. So small content counts as filling the view.</summary>
    public Span GrownTo(float size, float pivot)
    {
        float more = size - Size;
        return more > 0 ? new Span(Low - more * pivot, High + more * (1 - pivot)) : this;
    }

    /// <summary>Returns how far the content must move to cover the whole view again; 0 if it does.</summary>
    public float GapOf(Span content)
    {
        float low = Low - content.Low;
        if (low < -Rounding)
            return low;
        float high = High - content.High;
        return high > Rounding ? high : 0;
    }

    /// <summary>Returns which part of the content shows: from 0, its low end, to 1, its high end.</summary>
    public float ShareOf(Span content)
    {
        float hidden = content.Size - Size;
        if (hidden <= Rounding)
            return Low > content.Low ? 1 : 0;
        return (Low - content.Low) / hidden;
    }
}
