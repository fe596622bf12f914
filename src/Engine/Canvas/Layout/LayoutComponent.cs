namespace Skelmoor.Engine;

/// <summary>A component that affects the layout. Changing it triggers a new layout.</summary>
public abstract class LayoutComponent : Component
{
    /// <summary>The object's rectangle, added if missing.</summary>
    public Rect Rect => Object.RectOrNull ?? Object.Add<Rect>();

    protected override void OnEnable() => Rect.MarkLayout();

    protected override void OnDisable() => Rect.MarkLayout();

    /// <summary>Sets a property's field, and triggers a new layout if the value has changed.</summary>
    protected void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        if (Running)
            Rect.MarkLayout();
    }
}
