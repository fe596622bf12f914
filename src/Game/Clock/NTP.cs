using System.Globalization;
using System.Text;
using Skelmoor.Services;
using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// Gets the date from a time server, or from this machine's clock if none answers. The start of the game only waits briefly; if the server
/// answers later, the date is corrected while the game is running.
/// </summary>
public sealed class NTP : Component
{
    const int MaxRetries = 2;
    static readonly TimeSpan firstRetryTimeout = TimeSpan.FromSeconds(1);

    /// <summary>Seconds to wait for the time server if there is no date yet.</summary>
    const double SecondsUntilFallback = 2;

    readonly Random random = new();
    readonly CloudFunctionClient client = new();
    NTPOperation? operation;

    /// <summary>Whether the service is being asked for the date, because the time server hasn't answered.</summary>
    bool isFallbackPending;
    bool isQuitting;
    DateTime date;

    /// <summary>The only instance; null until it is created. It outlives every scene.</summary>
    public static NTP Instance { get; private set; } = null!;

    /// <summary>Raised with every date received.</summary>
    public static event Action<DateTime> DateChanged = delegate { };

    /// <summary>The last date received, in UTC.</summary>
    public DateTime Date
    {
        get => date;
        private set
        {
            date = value;
            Log.SafeInvoke(DateChanged, value);
        }
    }

    /// <summary>Whether the last date came from the fallback, which may only know this machine's clock.</summary>
    public bool IsFromFallback { get; private set; }

    /// <summary>Added to every date received, so that tests and developers can skip days.</summary>
    public TimeSpan Offset { get; set; } = TimeSpan.FromHours(SettingsFile.GetUInt("time.hoursAhead"));

    /// <summary>Whether the last request returned a date.</summary>
    public bool IsSuccess { get; private set; }

    public string? LastError { get; private set; }

    bool IsLoading => !IsSuccess && (operation != null || isFallbackPending);

    static bool UseComputerClock => Settings.Instance.LocalSave.IsTimeFromDeviceOn || !SettingsFile.IsOn("time.ask");

    protected override void OnCreate()
    {
        if (Instance.Exists())
        {
            Object.Destroy();
            return;
        }

        Instance = this;
        Object.Persistent = true;
        Game.Instance.ApplicationQuitting += StopThread;
    }

    protected override void OnDestroy()
    {
        Game.Instance.ApplicationQuitting -= StopThread;
        StopThread();
    }

    /// <summary>Requests the date without waiting for it. Does nothing while another request is running.</summary>
    public void RequestDate()
    {
        if (!Object.ActiveInTree || isQuitting)
            return;

        if (UseComputerClock)
        {
            Accept(Clock.UtcNow, isFromFallback: false);
            return;
        }

        if (operation != null || isFallbackPending)
            return;

        IsSuccess = false;
        operation = new NTPOperation(
            SettingsFile.GetString("time.server"), (int)SettingsFile.GetUInt("time.port"), random, MaxRetries, firstRetryTimeout);
        operation.Start();
        this.RunRoutineOnSceneObject(CoWaitForOperation(operation), Segment.Realtime);
    }

    /// <summary>Requests the date. The routine ends when it has arrived or the request has failed.</summary>
    public IEnumerator<float> CoRequestDate()
    {
        RequestDate();
        while (IsLoading)
            yield return Timing.WaitForFrame;
    }

    IEnumerator<float> CoWaitForOperation(NTPOperation request)
    {
        // Nothing waits for the server if there is already a date.
        bool isWaitOver = date != default;
        double deadline = Clock.Unscaled + SecondsUntilFallback;
        while (!request.IsDone)
        {
            // If the first attempt has already failed, the server can't be reached, and there is no point in waiting.
            if (!isWaitOver && (request.DidRetry || Clock.Unscaled >= deadline))
            {
                isWaitOver = true;
                RequestFallback();
            }

            yield return Timing.WaitForFrame;
        }

        operation = null;

        if (request.Result.IsSuccess)
            Accept(request.Result.Result, isFromFallback: false);
        else if (!IsSuccess && !isFallbackPending && !isQuitting)
            RequestFallback();
    }

    void RequestFallback()
    {
        isFallbackPending = true;
        string version = Game.IsProduction ? "Prod" : "Test";
        AWSLambdaUtils.SendRequest<AWSLambdaUtils.BinaryResponse>("NTP", client, "KORV-NTP", version, [], OnFallbackResponse);
    }

    void OnFallbackResponse(AWSLambdaUtils.BinaryResponse response)
    {
        isFallbackPending = false;

        // The time server has answered in the meantime, and is more accurate.
        if (IsSuccess)
            return;

        string text = Encoding.UTF8.GetString(response.Data?.ToArray() ?? []);
        if (int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out int unixTimestamp))
        {
            Accept(TimeUtils.ConvertToDateTime(unixTimestamp), isFromFallback: true);
            return;
        }

        // The game can't be played without a date, so use this machine's.
        LastError = response.Error ?? $"NTP, failed to parse date, {response.Data!.Length} bytes";
        Log.Warning(LastError);
        Accept(Clock.UtcNow, isFromFallback: true);
    }

    void Accept(DateTime receivedDate, bool isFromFallback)
    {
        IsSuccess = true;
        IsFromFallback = isFromFallback;
        Date = receivedDate + Offset;
    }

    /// <summary>Stops requesting dates for good, and waits for the worker to end.</summary>
    void StopThread()
    {
        if (isQuitting)
            return;

        isQuitting = true;
        operation?.CancelAndWaitUntilDone();
    }
}
