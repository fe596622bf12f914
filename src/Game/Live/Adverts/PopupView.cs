namespace Skelmoor;

/// <summary>The publisher's notice. It looks like the game's own alerts, and takes its turn among them.</summary>
public static class PopupView
{
    /// <param name="callback">runs at "OK"</param>
    /// <param name="singleButton">false lets the player turn it down, too</param>
    public static void Show(Action? callback, string description, bool singleButton = true) =>
        NativeAlert.Instance.Show(description, isTurnedDown =>
        {
            if (!isTurnedDown)
                callback?.Invoke();
        }, negativeButtonText: singleButton ? "" : Texts.Get("AD/CANCEL"));
}
