using Skelmoor.Skedra;

namespace Skelmoor.Debugging;

/// <summary>Requests the date from the time server, next to a frame counter that shows whether the game freezes.</summary>
sealed class NetworkTimeExample
{
    string receivedTime = "";

    public static void AddTo(DebugRows rows)
    {
        var example = new NetworkTimeExample();
        rows.Text(() => $"{Game.Ticks}");
        rows.Request("Get time", done => Timing.RunRoutine(example.CoGetTime(done), Segment.Realtime));
        rows.Text(() => example.receivedTime);
    }

    IEnumerator<float> CoGetTime(Action done)
    {
        receivedTime = "";
        yield return Timing.WaitFor(NTP.Instance.CoRequestDate());
        receivedTime = NTP.Instance.IsSuccess ? FormattableString.Invariant($"{ConfigAndDateLoader.BestKnownDate:HH:mm:ss:fff}") : "Failed";
        done();
    }
}
