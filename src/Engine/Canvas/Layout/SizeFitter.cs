namespace Skelmoor.Engine;

/// <summary>Which requested size a rectangle follows.</summary>
public enum SizeFit { Free, Min, Preferred }

/// <summary>Resizes its object to fit its content; the pivot stays in place.</summary>
public sealed class SizeFitter : LayoutComponent
{
    SizeFit width;
    SizeFit height;

    public SizeFit Width
    {
        get => width;
        set => SetProperty(ref width, value);
    }

    public SizeFit Height
    {
        get => height;
        set => SetProperty(ref height, value);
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

    /// <summary>Returns the fitted width or height; null if that axis isn't fitted.</summary>
    internal float? GetSize(int axis)
    {
        var fit = axis == 0 ? width : height;
        return fit switch
        {
            SizeFit.Min => Rect.GetRequest(axis).Min,
            SizeFit.Preferred => Rect.GetRequest(axis).Preferred,
            _ => null,
        };
    }
}
