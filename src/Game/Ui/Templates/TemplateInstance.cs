using System.Diagnostics.CodeAnalysis;

namespace Skelmoor;

/// <summary>
/// A placeholder for an element that is created from a template, immediately or on first use. In a layout, the placeholder requests the
/// element's size; elsewhere it takes that size. An element without a size fills the placeholder.
/// </summary>
public sealed class TemplateInstance : Component
{
    public required Template Template { get; init; }

    /// <summary>Whether the element is created with the placeholder instead of on first use.</summary>
    public bool InstantiateOnCreate { get; init; } = true;

    /// <summary>Whether the element takes the placeholder's size.</summary>
    public bool UsePlaceholderSize { get; init; }

    /// <summary>Whether the element keeps its own position and size.</summary>
    public bool KeepOwnRect { get; init; }

    public SceneObject? Instance { get; private set; }

    protected override void OnCreate()
    {
        if (InstantiateOnCreate && Instance == null)
            CreateInstance();
    }

    /// <summary>Returns a component of the element, which is created if necessary.</summary>
    public T GetInstance<T>() where T : class
    {
        if (Instance == null)
            CreateInstance();

        return Instance.Require<T>();
    }

    /// <summary>Creates the element, replacing any existing one.</summary>
    [MemberNotNull(nameof(Instance))]
    public void CreateInstance()
    {
        Object.DestroyChildren();
        Instance = Template.Create(Object);
        if (KeepOwnRect || Object.RectOrNull is not { } placeholder || Instance.RectOrNull is not { } element)
            return;

        if (UsePlaceholderSize)
        {
            element.SizeDelta = placeholder.SizeDelta;
            return;
        }

        Object.GetOrAdd<TemplateLayout>();
        if (HasParentGroup)
            return;

        var fitter = Object.GetOrAdd<SizeFitter>();
        fitter.Width = SizeFit.Preferred;
        fitter.Height = SizeFit.Preferred;
    }

    /// <summary>Whether a layout of the parent arranges the placeholder.</summary>
    bool HasParentGroup
    {
        get
        {
            bool ignoresLayout = Object.Get<LayoutElement>() is { IgnoresLayout: true };
            return !ignoresLayout && Object.ParentOrNull?.Get<LayoutGroup>() is { Enabled: true };
        }
    }
}
