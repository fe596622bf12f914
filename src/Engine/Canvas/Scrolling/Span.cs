namespace Skelmoor.Engine;

/// <summary>The extent of the view, or of the content, along one axis.</summary>
readonly record struct Span(float Low, float High)
{
    /// <summary>Edges closer together than this count as touching.</summary>
    const float Tolerance = 0.001f;

    public float Size => High - Low;

    public Span Moved(float by) => new(Low + by, High + by);

    /// <summary>Returns the span, enlarged to this size if it is smaller, so that small content counts as filling the view.</summary>
    public Span WithMinSize(float size, float pivot)
    {
        float more = size - Size;
        return more > 0 ? new Span(Low - more * pivot, High + more * (1 - pivot)) : this;
    }

    /// <summary>Returns how far the content must move to fill the view again; 0 if it does.</summary>
    public float GetGap(Span content)
    {
        float lowGap = Low - content.Low;
        if (lowGap < -Tolerance)
            return lowGap;

        float highGap = High - content.High;
        return highGap > Tolerance ? highGap : 0;
    }

    /// <summary>Returns the scroll position, from 0 at the content's low end to 1 at its high end.</summary>
    public float GetPosition(Span content)
    {
        float hiddenLength = content.Size - Size;
        if (hiddenLength <= Tolerance)
            return Low > content.Low ? 1 : 0;

        return (Low - content.Low) / hiddenLength;
    }
}
