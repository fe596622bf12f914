namespace Skelmoor;

/// <summary>Shows the publisher's notices. They look like the game's own alerts, and share their queue.</summary>
public static class PopupView
{
    /// <param name="callback">called when the player chooses "OK"</param>
    /// <param name="singleButton">false adds a "no" button</param>
    public static void Show(Action? callback, string description, bool singleButton = true) =>
        NativeAlert.Instance.Show(description, isTurnedDown =>
        {
            if (!isTurnedDown)
                callback?.Invoke();
        }, negativeButtonText: singleButton ? "" : Texts.Get("AD/CANCEL"));
}
