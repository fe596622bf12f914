using System.Globalization;
using System.Text;
using Skelmoor.Services;
using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// Gets the date from a time server, or from this machine's own clock if none answers. The start of the game waits for it, but not for
/// long: a server that answers later corrects the date behind the running game.
/// </summary>
public sealed class NTP : Component
{
    const int MaxRetries = 2;
    static readonly TimeSpan firstRetryTimeout = TimeSpan.FromSeconds(1);

    /// <summary>Seconds that a player without a date waits for the time server.</summary>
    const double Patience = 2;

    readonly Random random = new();
    readonly CloudFunctionClient client = new();
    NTPOperation? operation;
    bool isFallbackAsked;
    bool isQuitting;
    DateTime date;

    /// <summary>The only one; null until it is made. It outlives every scene.</summary>
    public static NTP Instance { get; private set; } = null!;

    /// <summary>Raised with every date that arrives.</summary>
    public static event Action<DateTime> DateChanged = delegate { };

    /// <summary>The last date that arrived, in universal time.</summary>
    public DateTime Date
    {
        get => date;
        private set
        {
            date = value;
            Log.Guard(DateChanged, value);
        }
    }

    /// <summary>Added to every date that arrives, so that tests and developers can let days pass.</summary>
    public TimeSpan Offset { get; set; } = TimeSpan.FromHours(SettingsFile.GetNumber("time.hoursAhead"));

    /// <summary>Whether the last request has brought a date.</summary>
    public bool IsSuccess { get; private set; }

    public string? LastError { get; private set; }

    bool IsLoading => !IsSuccess && (operation != null || isFallbackAsked);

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

    /// <summary>Asks for the date, and doesn't wait for it. Does nothing while an earlier request is running.</summary>
    public void RequestDate()
    {
        if (!Object.ActiveInTree || isQuitting)
            return;
        if (UseComputerClock)
        {
            Accept(Clock.MachineDate);
            return;
        }
        if (operation != null || isFallbackAsked)
            return;
        IsSuccess = false;
        operation = new NTPOperation(
            SettingsFile.GetText("time.server"), (int)SettingsFile.GetNumber("time.port"), random, MaxRetries, firstRetryTimeout);
        operation.Start();
        this.RunRoutineOnSceneObject(CoWaitForOperation(operation), Segment.Realtime);
    }

    /// <summary>Asks for the date. The routine ends when it is there, or when none will come.</summary>
    public IEnumerator<float> CoRequestDate()
    {
        RequestDate();
        while (IsLoading)
            yield return Timing.WaitForFrame;
    }

    IEnumerator<float> CoWaitForOperation(NTPOperation asked)
    {
        bool isWaitOver = date != default;
        double patienceEnds = Clock.Unscaled + Patience;
        while (!asked.IsDone)
        {
            // A first attempt that has failed by now found no way to the server: there is nothing to wait for.
            if (!isWaitOver && (asked.DidRetry || Clock.Unscaled >= patienceEnds))
            {
                isWaitOver = true;
                AskFallback();
            }
            yield return Timing.WaitForFrame;
        }
        operation = null;
        if (asked.Result.IsSuccess)
            Accept(asked.Result.Result);
        else if (!IsSuccess && !isFallbackAsked && !isQuitting)
            AskFallback();
    }

    void AskFallback()
    {
        isFallbackAsked = true;
        string version = Game.IsProduction ? "Prod" : "Test";
        AWSLambdaUtils.SendRequest<AWSLambdaUtils.BinaryResponse>("NTP", client, "KORV-NTP", version, [], OnFallbackAnswered);
    }

    void OnFallbackAnswered(AWSLambdaUtils.BinaryResponse response)
    {
        isFallbackAsked = false;
        // The time server was faster after all, and knows better.
        if (IsSuccess)
            return;
        string text = Encoding.UTF8.GetString(response.Data?.ToArray() ?? []);
        if (int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out int unixTimestamp))
        {
            Accept(TimeUtils.ConvertToDateTime(unixTimestamp));
            return;
        }
        // The game can't be played without a date, and this machine has one.
        LastError = response.Error ?? $"NTP, failed to parse date, {response.Data!.Length} bytes";
        Log.Warning(LastError);
        Accept(Clock.MachineDate);
    }

    void Accept(DateTime received)
    {
        IsSuccess = true;
        Date = received + Offset;
    }

    /// <summary>Stops asking for the date for good, and waits for the worker, which ends at once.</summary>
    void StopThread()
    {
        if (isQuitting)
            return;
        isQuitting = true;
        operation?.CancelAndWaitUntilDone();
    }
}
