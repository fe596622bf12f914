namespace Skelmoor.Engine;

/// <summary>Fades an object with all below it, and says whether pointers and buttons work there.</summary>
public sealed class CanvasGroup : Component
{
    public float Opacity { get; set; } = 1;

    /// <summary>Whether buttons below react.</summary>
    public bool Interactable { get; set; } = true;

    /// <summary>Whether pointers hit what is in the group; otherwise they go through to what lies behind it.</summary>
    public bool CatchesPointer { get; set; } = true;

    /// <summary>Whether the object's own group and all above it let it react.</summary>
    public static bool Allows(SceneObject it)
    {
        for (var at = it; at != null; at = at.ParentOrNull)
        {
            if (at.Get<CanvasGroup>() is { Running: true, Interactable: false })
                return false;
        }
        return true;
    }
}
