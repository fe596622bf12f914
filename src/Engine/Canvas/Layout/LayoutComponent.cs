namespace Skelmoor.Engine;

/// <summary>Something that has a say in the layout; whatever changes in it has the layout done again.</summary>
public abstract class LayoutComponent : Component
{
    public Rect Rect => Object.RectOrNull ?? Object.Add<Rect>();

    protected override void OnEnable() => Rect.MarkLayout();

    protected override void OnDisable() => Rect.MarkLayout();

    protected void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        if (Running)
            Rect.MarkLayout();
    }
}
