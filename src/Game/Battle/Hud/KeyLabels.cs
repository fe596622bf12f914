namespace Skelmoor;

/// <summary>Adds the small labels that say which key presses something in a battle.</summary>
static class KeyLabels
{
    /// <summary>Adds a label to the upper right corner.</summary>
    public static TextV2 AddKeyLabel(this SceneObject face, string key)
    {
        var cap = face.AddImage("ui/price-tag", TextAnchor.UpperRight, 1, 2, 12, 11);
        cap.IsRaycastTarget = false;
        return cap.Object.AddBold(key, TextAnchor.MiddleCenter, 0, 0.3f, size: 7);
    }
}
