namespace Skelmoor.Engine;

/// <summary>One axis of a scroll view: from where to where the view, or the content behind it, reaches.</summary>
readonly record struct Span(float Low, float High)
{
    /// <summary>Edges that lie nearer meet.</summary>
    const float Rounding = 0.001f;

    public float Size => High - Low;

    public Span Moved(float by) => new(Low + by, High + by);

    /// <summary>Content smaller than the view counts as filling it, grown away from its pivot.</summary>
    public Span GrownTo(float size, float pivot)
    {
        float more = size - Size;
        return more > 0 ? new Span(Low - more * pivot, High + more * (1 - pivot)) : this;
    }

    /// <summary>How far the content must move to cover the whole view again.</summary>
    public float GapOf(Span content)
    {
        float low = Low - content.Low;
        if (low < -Rounding)
            return low;
        float high = High - content.High;
        return high > Rounding ? high : 0;
    }

    /// <summary>Which part of the content shows: 0 its low end, 1 its high end.</summary>
    public float ShareOf(Span content)
    {
        float hidden = content.Size - Size;
        if (hidden <= Rounding)
            return Low > content.Low ? 1 : 0;
        return (Low - content.Low) / hidden;
    }
}
