namespace Skelmoor.Engine;

/// <summary>A component that affects the layout. Changing it triggers a new layout.</summary>
public abstract class LayoutComponent : Component
{
    /// <summary>The object's rectangle, added if missing.</summary>
    public Rect Rect => Object.RectOrNull ?? Object.Add<Rect>();

    protected override void OnEnable() => Rect.InvalidateLayout();

    protected override void OnDisable() => Rect.InvalidateLayout();

    /// <summary>Sets a property's field, and triggers a new layout if the value has changed.</summary>
    protected void SetProperty<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;

        field = value;
        // Otherwise, OnEnable triggers it later.
        if (IsActiveInScene)
            Rect.InvalidateLayout();
    }
}
