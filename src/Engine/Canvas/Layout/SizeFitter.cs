namespace Skelmoor.Engine;

/// <summary>Which of an object's wishes its rectangle follows.</summary>
public enum SizeFit { Free, Min, Preferred }

/// <summary>Makes its object as large as its content wants it; the pivot stays in its place.</summary>
public sealed class SizeFitter : LayoutComponent
{
    SizeFit width;
    SizeFit height;

    public SizeFit Width
    {
        get => width;
        set => Change(ref width, value);
    }

    public SizeFit Height
    {
        get => height;
        set => Change(ref height, value);
    }

    protected override void OnEnable()
    {
        Rect.Fitter = this;
        base.OnEnable();
    }

    protected override void OnDisable()
    {
        Rect.Fitter = null;
        base.OnDisable();
    }

    /// <summary>Returns the width or height that the object gets; null if that is free.</summary>
    internal float? SizeFor(int axis) => (axis == 0 ? width : height) switch
    {
        SizeFit.Min => Rect.Wish(axis).Min,
        SizeFit.Preferred => Rect.Wish(axis).Preferred,
        _ => null,
    };
}
