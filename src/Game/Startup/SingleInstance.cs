using System.Diagnostics;
using System.IO.Pipes;
using System.Runtime.InteropServices;
using Skelmoor.Services;

namespace Skelmoor;

/// <summary>
/// Connects a second start of the game to the one that is already running, which comes to the front and receives the clicked link. Only
/// programs of the same user can connect.
/// </summary>
static partial class SingleInstance
{
    /// <summary>The maximum length of a link in bytes. A longer one is dropped, but the game still comes to the front.</summary>
    const int MaxLinkBytes = 2000;

    const int AnyProcess = -1;

    /// <summary>Seconds to wait for an answer. A game that takes longer has frozen or is closing.</summary>
    const int TimeoutSeconds = 3;

    const int RetrySeconds = 5, RetryIntervalMilliseconds = 250;

    /// <summary>The name of the connection. It depends on the data folder, because each folder can have its own running game.</summary>
    static string Name => OperatingSystem.IsWindows()
        ? $"Skelmoor-{StableHash.Compute(DataFolder.Path):x}" : Path.Combine(DataFolder.Path, "running.socket");

    /// <summary>Sends the link, which may be empty, to the running game. Returns false if there is none or it doesn't answer.</summary>
    public static bool TrySendLink(string link)
    {
        try
        {
            using var pipe =
                new NamedPipeClientStream(".", Name, PipeDirection.InOut, PipeOptions.CurrentUserOnly | PipeOptions.Asynchronous);
            pipe.Connect(timeout: 0);

            // Only the most recently started program may pass on the focus.
            if (OperatingSystem.IsWindows())
                AllowSetForegroundWindow(AnyProcess);

            using var timeout = new CancellationTokenSource(TimeSpan.FromSeconds(TimeoutSeconds));
            byte[] message = System.Text.Encoding.UTF8.GetBytes(link + "\n");
            if (message.Length > MaxLinkBytes)
                message = "\n"u8.ToArray();

            pipe.WriteAsync(message, timeout.Token).AsTask().Wait();

            // The running game answers with a single byte.
            int answerLength = pipe.ReadAsync(new byte[1], timeout.Token).AsTask().Result;
            return answerLength == 1;
        }
        catch (Exception error)
        {
            // Whatever went wrong, no running game can be reached, so this one starts.
            Log.Info($"No running game can be reached: {error.Message}");
            return false;
        }
    }

    /// <summary>
    /// Keeps trying for up to five seconds, because a game that has just been started only listens once its window is open.
    /// </summary>
    public static bool RetrySendLink(string link)
    {
        var stopwatch = Stopwatch.StartNew();
        while (!TrySendLink(link))
        {
            if (stopwatch.Elapsed.TotalSeconds > RetrySeconds)
                return false;

            Thread.Sleep(RetryIntervalMilliseconds);
        }

        return true;
    }

    /// <summary>Starts listening for other starts. Called by the game that has locked the data folder.</summary>
    /// <param name="onOtherStart">
    /// called on another thread, with the link or an empty text; the other start is only answered when this returns
    /// </param>
    /// <returns>stops listening when disposed</returns>
    public static IDisposable Listen(Action<string> onOtherStart)
    {
        var cancelSource = new CancellationTokenSource();
        _ = Task.Run(() => ListenUntil(cancelSource.Token, onOtherStart));
        return new Listener(cancelSource);
    }

    sealed class Listener(CancellationTokenSource source) : IDisposable
    {
        public void Dispose() => source.Cancel();
    }

    static async Task ListenUntil(CancellationToken cancelToken, Action<string> onOtherStart)
    {
        try
        {
            // left over from a game that was killed
            if (!OperatingSystem.IsWindows())
                File.Delete(Name);

            while (!cancelToken.IsCancellationRequested)
            {
                // On Windows, the previous connection still exists until the other start has closed it, too.
                using var pipe = new NamedPipeServerStream(
                    Name, PipeDirection.InOut, NamedPipeServerStream.MaxAllowedServerInstances, PipeTransmissionMode.Byte,
                    PipeOptions.CurrentUserOnly | PipeOptions.Asynchronous);
                await pipe.WaitForConnectionAsync(cancelToken);
                await HandleConnection(pipe, onOtherStart, cancelToken);
            }
        }
        catch (OperationCanceledException)
        {
            // The game is closing.
        }
        catch (Exception error)
        {
            Log.Info($"Other starts of the game can't reach this one any more: {error.Message}");
        }
    }

    static async Task HandleConnection(NamedPipeServerStream pipe, Action<string> onOtherStart, CancellationToken cancelToken)
    {
        using var timeout = CancellationTokenSource.CreateLinkedTokenSource(cancelToken);
        timeout.CancelAfter(TimeSpan.FromSeconds(TimeoutSeconds));

        try
        {
            byte[] bytes = new byte[MaxLinkBytes];
            int length = 0;
            while (length < bytes.Length && !bytes.AsSpan(0, length).Contains((byte)'\n'))
            {
                int count = await pipe.ReadAsync(bytes.AsMemory(length), timeout.Token);
                if (count == 0)
                    return;

                length += count;
            }

            if (bytes[length - 1] != '\n')
                return;

            onOtherStart(System.Text.Encoding.UTF8.GetString(bytes, 0, length - 1));

            // Any single byte tells the other start that its link has arrived.
            await pipe.WriteAsync(new byte[1], timeout.Token);
        }
        catch (Exception error) when (!cancelToken.IsCancellationRequested && error is IOException or OperationCanceledException)
        {
            Log.Info($"The connection to another start of the game failed: {error.Message}");
        }
    }

    [LibraryImport("user32.dll")]
    [return: MarshalAs(UnmanagedType.Bool)]
    private static partial bool AllowSetForegroundWindow(int process);
}
