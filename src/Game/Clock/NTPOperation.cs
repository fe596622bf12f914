using System.Buffers.Binary;
using System.Net.Sockets;
using System.Security.Cryptography;

namespace Skelmoor;

/// <summary>Requests the date from a time server: 48 bytes out, 48 bytes back.</summary>
sealed class NTPOperation(string ntpServer, int ntpPort, Random random, int maxRetries, TimeSpan firstRetryTimeout)
    : ThreadOperationWithRetry<DateTime>(maxRetries, firstRetryTimeout)
{
    const int MessageLength = 48;

    /// <summary>Byte offsets of the time at which a message was sent, and of the request's time in a reply.</summary>
    const int TransmitTimeIndex = 40, OriginateTimeIndex = 24;

    /// <summary>Bits of a reply's first byte: its mode, and the leap bits, which are both set if the server's clock isn't right.</summary>
    const int ModeMask = 7, ServerMode = 4, LeapMask = 0xC0;

    /// <summary>The timeout of each step: finding the server's address, sending, receiving.</summary>
    static readonly TimeSpan stepTimeout = TimeSpan.FromSeconds(4);

    /// <summary>Time servers count the seconds since this date.</summary>
    static readonly DateTime epoch = new(1900, 1, 1, 0, 0, 0, DateTimeKind.Utc);

    /// <summary>The seconds start again from 0 in 2036, so smaller values than this belong to the years after that.</summary>
    const uint MinSecondsBefore2036 = 1u << 31;

    /// <summary>What is logged if the current step times out, and what precedes the error if it fails.</summary>
    string timeoutError = "", errorPrefix = "";

    protected override OperationResult DoWork()
    {
        using var timeoutSource = CancellationTokenSource.CreateLinkedTokenSource(CancelToken);
        try
        {
            byte[] request = CreateRequest();
            byte[] reply = SendRequest(request, timeoutSource).GetAwaiter().GetResult();
            if (reply.Length != MessageLength)
                return Fail($"NTP, udpClient.Receive received {reply.Length} bytes, but expected {MessageLength}");

            return IsValidReply(reply, request)
                ? OperationResult.Success(ReadDate(reply))
                : Fail("NTP, invalid reply");
        }
        catch (OperationCanceledException)
        {
            return CancelToken.IsCancellationRequested ? OperationResult.Failure("IsCanceling") : Fail(timeoutError);
        }
        catch (SocketException error)
        {
            return Fail(errorPrefix + error.Message);
        }
    }

    async Task<byte[]> SendRequest(byte[] request, CancellationTokenSource timeoutSource)
    {
        BeginStep("NTP ConnectUDPClient timed out", "NTP, UdpUtils.ConnectUDPClient exception: ", timeoutSource);
        using var udpClient = await UdpUtils.ConnectUDPClient(ntpServer, ntpPort, random, timeoutSource.Token).ConfigureAwait(false);

        BeginStep("NTP udpClient send timed out", "NTP udpClient.EndSend exception: ", timeoutSource);
        await udpClient.SendAsync(request, timeoutSource.Token).ConfigureAwait(false);

        BeginStep("NTP udpClient.BeginReceive timed out", "NTP udpClient.EndReceive exception: ", timeoutSource);
        var datagram = await udpClient.ReceiveAsync(timeoutSource.Token).ConfigureAwait(false);
        return datagram.Buffer;
    }

    void BeginStep(string timeoutError, string errorPrefix, CancellationTokenSource timeoutSource)
    {
        this.timeoutError = timeoutError;
        this.errorPrefix = errorPrefix;
        timeoutSource.CancelAfter(stepTimeout);
    }

    static OperationResult Fail(string error)
    {
        Log.Warning(error);
        return OperationResult.Failure(error);
    }

    static byte[] CreateRequest()
    {
        byte[] request = new byte[MessageLength];
        // Version 3, client.
        request[0] = 0x1B;
        // Poll interval: 2^6 seconds.
        request[2] = 6;
        // Random bytes instead of the date, which the server doesn't need. It repeats them, so no other machine can fake its answer.
        RandomNumberGenerator.Fill(request.AsSpan(TransmitTimeIndex));
        return request;
    }

    /// <summary>Whether this is a time server's answer to the question, and the server says that its clock is right.</summary>
    internal static bool IsValidReply(ReadOnlySpan<byte> reply, ReadOnlySpan<byte> request)
    {
        if (reply.Length != MessageLength)
            return false;

        bool isFromServer = (reply[0] & ModeMask) == ServerMode;
        // The second byte is the stratum: the number of servers up to an exact clock. 0 and 16 mean that there is none.
        bool isClockRight = (reply[0] & LeapMask) != LeapMask && reply[1] is > 0 and < 16;
        bool repeatsQuestion = reply.Slice(OriginateTimeIndex, 8).SequenceEqual(request[TransmitTimeIndex..]);
        bool hasDate = reply[TransmitTimeIndex..].ContainsAnyExcept((byte)0);
        return isFromServer && isClockRight && repeatsQuestion && hasDate;
    }

    internal static DateTime ReadDate(ReadOnlySpan<byte> reply)
    {
        long seconds = BinaryPrimitives.ReadUInt32BigEndian(reply[TransmitTimeIndex..]);
        if (seconds < MinSecondsBefore2036)
            seconds += 1L << 32;

        // in units of 1/2^32 seconds
        uint fraction = BinaryPrimitives.ReadUInt32BigEndian(reply[(TransmitTimeIndex + 4)..]);
        return epoch.AddMilliseconds(Math.Round(seconds * 1000.0 + fraction * 1000.0 / (1L << 32)));
    }
}
