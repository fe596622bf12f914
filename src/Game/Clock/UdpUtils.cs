/*
 * Resolves a host name and tries one address per family until a UDP socket connects; the caller
 * owns the returned client and must dispose it.
 */
using System.Net;
using System.Net.Sockets;

namespace Skelmoor;

public static class UdpUtils
{
    /// <summary>Opens a socket to one of the host's addresses, chosen at random: IPv6 if this machine can reach it, else IPv4.</summary>
    public static async Task<UdpClient> ConnectUDPClient(string hostname, int port, Random random, CancellationToken cancelToken)
    {
        var addresses = await Dns.GetHostAddressesAsync(hostname, cancelToken).ConfigureAwait(false);
        Exception? firstError = null;
        foreach (var family in new[] { AddressFamily.InterNetworkV6, AddressFamily.InterNetwork })
        {
            var matchingAddresses = Array.FindAll(addresses, address => address.AddressFamily == family);
            if (matchingAddresses.Length == 0)
                continue;

            var client = new UdpClient(family);
            try
            {
                // Connecting a UDP socket sends nothing: it fails here if there is no route to the
                // address, but success doesn't show that the server answers.
                client.Connect(matchingAddresses[random.Next(matchingAddresses.Length)], port);
                return client;
            }
            catch (SocketException error)
            {
                client.Dispose();
                firstError ??= error;
            }
        }

        // If both families fail, the IPv6 error is thrown; HostNotFound means neither had an
        // address.
        throw firstError ?? new SocketException((int)SocketError.HostNotFound);
    }
}
