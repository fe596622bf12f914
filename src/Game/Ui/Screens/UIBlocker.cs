namespace Skelmoor;

/// <summary>Covers its siblings, blocks pointers, and shows what the game is waiting for.</summary>
public sealed class UIBlocker : Component
{
    const float CaptionWidth = 440;

    public required TextV2 Caption { private get; init; }

    public string Text
    {
        set => Caption.Text = value;
    }

    /// <summary>Adds a blocker over this canvas, hidden at first.</summary>
    public static UIBlocker Add(SceneObject canvas)
    {
        var root = canvas.AddStretched("blocker").Object;
        root.AddFade();

        var blocker = root.Add(new UIBlocker { Caption = root.AddCaption("", TextAnchor.MiddleCenter, 0, 0, CaptionWidth, size: 20) });
        blocker.SetBlocked(false);
        return blocker;
    }

    public void SetBlocked(bool isBlocked)
    {
        Object.Active = isBlocked;
        if (isBlocked)
            Object.SiblingIndex = int.MaxValue;
    }
}
