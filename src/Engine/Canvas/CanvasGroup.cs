namespace Skelmoor.Engine;

/// <summary>Sets the opacity of an object and everything below it, and whether pointers and buttons work there.</summary>
public sealed class CanvasGroup : Component
{
    public float Opacity { get; set; } = 1;

    /// <summary>Whether buttons below react.</summary>
    public bool Interactable { get; set; } = true;

    /// <summary>Whether pointers hit objects in the group; otherwise they hit whatever is behind it.</summary>
    public bool BlocksRaycasts { get; set; } = true;

    /// <summary>Whether all groups on and above the object are interactable.</summary>
    public static bool IsInteractable(SceneObject it)
    {
        for (var current = it; current != null; current = current.ParentOrNull)
        {
            if (current.Get<CanvasGroup>() is { IsActiveInScene: true, Interactable: false })
                return false;
        }

        return true;
    }
}
