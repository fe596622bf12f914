namespace Skelmoor.Engine;

/// <summary>A component that influences the layout. When it changes, the layout is done again.</summary>
public abstract class LayoutComponent : Component
{
    /// <summary>The object's rectangle, added if it had none.</summary>
    public Rect Rect => Object.RectOrNull ?? Object.Add<Rect>();

    protected override void OnEnable() => Rect.MarkLayout();

    protected override void OnDisable() => Rect.MarkLayout();

    /// <summary>Sets a property's field. If that changes it, the layout is done again.</summary>
    protected void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        if (Running)
            Rect.MarkLayout();
    }
}
