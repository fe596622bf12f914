using Skelmoor.Skedra;

namespace Skelmoor.Debugging;

/// <summary>Asks the time server, beside a counter of frames that shows whether the game goes on meanwhile.</summary>
sealed class NetworkTimeExample
{
    string received = "";

    public static void AddTo(DebugRows rows)
    {
        var it = new NetworkTimeExample();
        rows.Text(static () => $"{Game.Ticks}");
        rows.Request("Get time", done => Timing.RunRoutine(it.CoGetTime(done), Segment.Realtime));
        rows.Text(() => it.received);
    }

    IEnumerator<float> CoGetTime(Action done)
    {
        received = "";
        yield return Timing.WaitFor(NTP.Instance.CoRequestDate());
        received = NTP.Instance.IsSuccess ? FormattableString.Invariant($"{ConfigAndDateLoader.TrustedDate:HH:mm:ss:fff}") : "Failed";
        done();
    }
}
