using System.Diagnostics.CodeAnalysis;

namespace Skelmoor;

/// <summary>
/// The place of an element that is made from a template, at once or when it is first needed. In a layout the place wants the element's
/// size; elsewhere it takes it. An element without a size fills the place.
/// </summary>
public sealed class TemplateInstance : Component
{
    public required Template Template { get; init; }

    /// <summary>Whether the element is made with the place, not when it is first asked for.</summary>
    public bool InstantiateOnAwake { get; init; } = true;

    /// <summary>Whether the element gets the size of its place.</summary>
    public bool ChangeSize { get; init; }

    /// <summary>Whether the element keeps its own place and size.</summary>
    public bool InstantiateOnly { get; init; }

    public SceneObject? Instance { get; private set; }

    protected override void OnCreate()
    {
        if (InstantiateOnAwake && Instance == null)
            CreateInstance();
    }

    public T GetInstance<T>() where T : class
    {
        if (Instance == null)
            CreateInstance();
        return Instance.Require<T>();
    }

    /// <summary>Makes the element, or another in place of the one that is there.</summary>
    [MemberNotNull(nameof(Instance))]
    public void CreateInstance()
    {
        Object.DestroyChildren();
        Instance = Template.Make(Object);
        if (InstantiateOnly || Object.RectOrNull is not { } place || Instance.RectOrNull is not { } element)
            return;
        if (ChangeSize)
        {
            element.SizeDelta = place.SizeDelta;
            return;
        }
        Object.GetOrAdd<TemplatePlace>();
        if (IsInLayout)
            return;
        var fitter = Object.GetOrAdd<SizeFitter>();
        fitter.Width = SizeFit.Preferred;
        fitter.Height = SizeFit.Preferred;
    }

    bool IsInLayout =>
        Object.Get<LayoutElement>() is not { IgnoresLayout: true } && Object.ParentOrNull?.Get<LayoutGroup>() is { Enabled: true };
}
