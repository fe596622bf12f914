namespace Skelmoor;

/// <param name="clickedButton">true for the negative button</param>
public delegate void NativeAlertCallback(bool clickedButton);

/// <summary>Shows messages over everything else, one at a time. This works even before there is a screen.</summary>
public sealed class NativeAlert
{
    sealed record AlertInfo(string Message, string PositiveButtonText, string NegativeButtonText, NativeAlertCallback? Callback);

    readonly Queue<AlertInfo> pendingAlerts = new();
    AlertInfo? currentAlertInfo;

    public static NativeAlert Instance { get; internal set; } = new();

    /// <summary>Shows a message, or queues it behind others.</summary>
    /// <param name="positiveButtonText">empty for "OK"</param>
    /// <param name="negativeButtonText">empty for no such button</param>
    public void Show(string message, NativeAlertCallback? callback = null, string positiveButtonText = "", string negativeButtonText = "")
    {
        pendingAlerts.Enqueue(new AlertInfo(message, positiveButtonText, negativeButtonText, callback));
        if (currentAlertInfo == null)
            ShowNext();
    }

    void ShowNext()
    {
        // If no alert is pending, this sets the current one to null.
        if (!pendingAlerts.TryDequeue(out currentAlertInfo))
            return;

        var (message, positiveText, negativeText, _) = currentAlertInfo;
        if (positiveText == "")
            positiveText = Texts.Get("gui.btn.ok");

        Log.Info($"NativeAlert.Show {message} | {positiveText} | {negativeText}");
        AlertWindow.Open(message, positiveText, negativeText, OnButtonClicked);
    }

    void OnButtonClicked(bool isNegative)
    {
        if (currentAlertInfo is not { } answeredAlert)
            return;

        Log.Info($"NativeAlert, {(isNegative ? "cancel" : "ok")} clicked");
        if (answeredAlert.Callback is { } callback)
            Log.SafeInvoke(() => callback(isNegative));

        ShowNext();
    }
}
