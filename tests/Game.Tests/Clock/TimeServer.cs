using System.Buffers.Binary;
using System.Net;
using System.Net.Sockets;
using Skelmoor.Services;

namespace Skelmoor.Tests;

/// <summary>
/// A local time server, which the settings use until it is disposed. It answers only on the test's command, with the test's date.
/// </summary>
sealed class TimeServer : IDisposable
{
    readonly UdpClient socket = new(new IPEndPoint(IPAddress.Loopback, 0));

    public TimeServer()
    {
        SettingsFile.Set("time.ask", "yes");
        SettingsFile.Set("time.server", "127.0.0.1");
        SettingsFile.Set("time.port", $"{((IPEndPoint)socket.Client.LocalEndPoint!).Port}");
    }

    /// <summary>Waits for a request, and answers with this date.</summary>
    /// <param name="corrupt">changes the 48 bytes of the answer</param>
    public void Answer(DateTime date, Func<byte[], byte[]>? corrupt = null)
    {
        socket.Client.ReceiveTimeout = 5000;
        var client = new IPEndPoint(IPAddress.Any, 0);
        byte[] request = socket.Receive(ref client);
        // version 3, client request, poll interval of 2^6 seconds
        Assert.Equal((48, 0x1B, 6), (request.Length, request[0], request[2]));

        byte[] reply = CreateReply(date, request);
        socket.Send(corrupt?.Invoke(reply) ?? reply, client);
    }

    static byte[] CreateReply(DateTime date, byte[] request)
    {
        byte[] reply = new byte[48];
        reply[0] = 0x1C; // version 3, an answer
        reply[1] = 2; // a server that has the time from another one

        // the client recognizes the answer to its own request by this time stamp
        request.AsSpan(40).CopyTo(reply.AsSpan(24));

        double seconds = (date - new DateTime(1900, 1, 1)).TotalSeconds;
        // From 2036 on, the seconds exceed 32 bits and start over. A direct cast to uint would stop at its maximum.
        BinaryPrimitives.WriteUInt32BigEndian(reply.AsSpan(40), (uint)(ulong)seconds);
        BinaryPrimitives.WriteUInt32BigEndian(reply.AsSpan(44), (uint)((seconds - Math.Floor(seconds)) * (1L << 32)));

        return reply;
    }

    public void Dispose()
    {
        socket.Dispose();
        SettingsFile.Reload();
    }
}
