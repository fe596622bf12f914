namespace Skelmoor;

/// <summary>Shows messages over everything else, even before there is a screen: one at a time, in the order in which they came.</summary>
public sealed class NativeAlert
{
    sealed record AlertInfo(string Message, string PositiveButtonText, string NegativeButtonText, Action<bool>? Callback);

    readonly Queue<AlertInfo> pendingAlerts = new();
    AlertInfo? currentAlertInfo;

    public static NativeAlert Instance { get; internal set; } = new();

    /// <summary>Shows a message, now or after those that wait already.</summary>
    /// <param name="callback">gets true for the negative button</param>
    /// <param name="positiveButtonText">"OK" if it is empty</param>
    /// <param name="negativeButtonText">if it is empty there is no such button</param>
    public void Show(string message, Action<bool>? callback = null, string positiveButtonText = "", string negativeButtonText = "")
    {
        pendingAlerts.Enqueue(new AlertInfo(message, positiveButtonText, negativeButtonText, callback));
        if (currentAlertInfo == null)
            ShowNext();
    }

    void ShowNext()
    {
        if (!pendingAlerts.TryDequeue(out currentAlertInfo))
            return;
        var (message, positive, negative, _) = currentAlertInfo;
        if (positive == "")
            positive = Texts.Get("gui.btn.ok");
        Log.Line($"NativeAlert.Show {message} | {positive} | {negative}");
        AlertWindow.Open(message, positive, negative, OnButtonClicked);
    }

    void OnButtonClicked(bool isNegative)
    {
        if (currentAlertInfo is not { } answered)
            return;
        Log.Line($"NativeAlert, {(isNegative ? "cancel" : "ok")} clicked");
        if (answered.Callback is { } callback)
            Log.Guard(callback, isNegative);
        ShowNext();
    }
}
