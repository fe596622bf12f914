using System.Buffers.Binary;
using System.Net.Sockets;

namespace Skelmoor;

/// <summary>Asks a time server for the date: 48 bytes there, 48 bytes back.</summary>
sealed class NTPOperation(string ntpServer, int ntpPort, Random random, int maxRetries, TimeSpan firstRetryTimeout)
    : ThreadOperationWithRetry<DateTime>(maxRetries, firstRetryTimeout)
{
    const int MessageLength = 48;

    /// <summary>Where the reply says when it was sent.</summary>
    const int TransmitTime = 40;

    /// <summary>For each step: the name's address, the question, the answer.</summary>
    static readonly TimeSpan longestStep = TimeSpan.FromSeconds(4);

    static readonly DateTime firstDate = new(1900, 1, 1, 0, 0, 0, DateTimeKind.Utc);

    string step = "";

    protected override OperationResult DoWork()
    {
        using var limit = CancellationTokenSource.CreateLinkedTokenSource(Canceling);
        try
        {
            byte[] reply = Ask(limit).GetAwaiter().GetResult();
            if (reply.Length == MessageLength)
                return OperationResult.Success(ReadDate(reply));
            return Fail($"NTP, udpClient.Receive received {reply.Length} bytes, but expected {MessageLength}");
        }
        catch (OperationCanceledException)
        {
            return Canceling.IsCancellationRequested ? OperationResult.Failure("IsCanceling") : Fail(step + " timed out");
        }
        catch (SocketException error)
        {
            return Fail($"{step}: {error.Message}");
        }
    }

    async Task<byte[]> Ask(CancellationTokenSource limit)
    {
        BeginStep("NTP ConnectUDPClient", limit);
        using var udpClient = await UdpUtils.ConnectUDPClient(ntpServer, ntpPort, random, limit.Token).ConfigureAwait(false);
        BeginStep("NTP udpClient send", limit);
        await udpClient.SendAsync(MakeQuestion(), limit.Token).ConfigureAwait(false);
        BeginStep("NTP udpClient.BeginReceive", limit);
        var received = await udpClient.ReceiveAsync(limit.Token).ConfigureAwait(false);
        return received.Buffer;
    }

    void BeginStep(string name, CancellationTokenSource limit)
    {
        step = name;
        limit.CancelAfter(longestStep);
    }

    static OperationResult Fail(string error)
    {
        Log.Warning(error);
        return OperationResult.Failure(error);
    }

    static byte[] MakeQuestion()
    {
        byte[] question = new byte[MessageLength];
        // Version 3, asked by a client.
        question[0] = 0x1B;
        // It will be asked again in 2 to the power of 6 seconds at the earliest.
        question[2] = 6;
        return question;
    }

    internal static DateTime ReadDate(ReadOnlySpan<byte> reply)
    {
        uint seconds = BinaryPrimitives.ReadUInt32BigEndian(reply[TransmitTime..]);
        uint fraction = BinaryPrimitives.ReadUInt32BigEndian(reply[(TransmitTime + 4)..]);
        return firstDate.AddMilliseconds(Math.Round(seconds * 1000.0 + fraction * 1000.0 / (1L << 32)));
    }
}
