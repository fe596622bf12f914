namespace Skelmoor;

/// <summary>
/// The elements of a card that shows changing content. The card registers them once. For each new content it clears them all and fills the
/// ones that it needs, which also shows them.
/// </summary>
/// <param name="root">the card itself, which is never hidden</param>
public sealed class RefreshHelper(SceneObject root)
{
    /// <summary>An element and its original state.</summary>
    public sealed class ComponentData(Component target)
    {
        public Component Target => target;

        public Vector2 OriginalPreferedSize { get; } = target is LayoutElement it ? new(it.PreferredWidth, it.PreferredHeight) : default;

        public Vector2 OriginalAnchoredPosition { get; } = (target as Rect)?.AnchoredPosition ?? default;

        /// <summary>Animates the element until it is cleared.</summary>
        public Tween? Tween { get; set; }
    }

    readonly Dictionary<object, ComponentData> elements = [];

    /// <summary>Registers an element.</summary>
    public void Push(object key, Component target) => elements.Add(key, new ComponentData(target));

    public ComponentData GetData(object key) =>
        elements.GetValueOrDefault(key) ?? throw new KeyNotFoundException("Not found element for RefreshHelper: " + key);

    /// <summary>Returns the element; null if it has another type.</summary>
    public T? GetElement<T>(object key) where T : class => GetData(key).Target as T;

    /// <summary>Shows an element.</summary>
    public void Activate(object key) => GetData(key).Target.Object.Active = true;

    public void Deactivate(object key) => GetData(key).Target.Object.Active = false;

    public T Activate<T>(object key) where T : class
    {
        Activate(key);
        return GetElement<T>(key) ?? throw new InvalidOperationException($"The element {key} isn't of type {typeof(T).Name}.");
    }

    /// <summary>Shows an element that is made from a template, and returns its component.</summary>
    public T GetInstance<T>(object key) where T : class => Activate<TemplateInstance>(key).GetInstance<T>();

    /// <summary>Shows an element with this text.</summary>
    public void Text(object key, string text) => Activate<TextV2>(key).Text = text;

    public void TextColor(object key, Color color) => Activate<TextV2>(key).Color = color;

    public void ImageColor(object key, Color color) => Activate<Image>(key).Color = color;

    /// <summary>Shows the picture in its original size.</summary>
    public void ImageSprite(object key, Sprite? sprite) => Activate<Image>(key).SetSprite(sprite);

    public void LocalScale(object key, Vector2 scale) => Activate<Rect>(key).Object.Scale = scale;

    public void CanvasGroupAlpha(object key, float alpha) => Activate<CanvasGroup>(key).Opacity = alpha;

    /// <summary>Shows an element that plays this state of a figure.</summary>
    public void Animator(object key, Figure figure, string stateName)
    {
        var animator = Activate<Animator>(key);
        animator.Figure = figure;
        animator.Enabled = true;
        animator.PlayByDefault(Engine.Animator.Hash(stateName));
    }

    /// <summary>Hides all elements and resets them with <see cref="ClearComponent"/>.</summary>
    public void ClearAll()
    {
        foreach (var data in elements.Values)
        {
            ClearComponent(data);
            if (data.Target.Object != root)
                data.Target.Object.Active = false;
        }
    }

    /// <summary>
    /// Ends the element's animation, and resets its position, scale, opacity or preferred size. Doesn't hide it, and keeps its text,
    /// picture and colour.
    /// </summary>
    public static void ClearComponent(ComponentData data)
    {
        data.Tween?.Kill();
        data.Tween = null;

        switch (data.Target)
        {
            case Animator animator:
                animator.Enabled = false;
                animator.Figure = null;
                break;
            case Rect rect:
                rect.Object.Scale = Vector2.One;
                rect.AnchoredPosition = data.OriginalAnchoredPosition;
                break;
            case CanvasGroup group:
                group.Opacity = 1;
                break;
            case LayoutElement element:
                element.PreferredWidth = data.OriginalPreferedSize.X;
                element.PreferredHeight = data.OriginalPreferedSize.Y;
                break;
        }
    }
}
