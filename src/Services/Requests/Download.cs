using System.IO.Compression;
using System.Text.Json.Nodes;
using Skelmoor.Skedra;

namespace Skelmoor.Services;

/// <summary>Downloads bytes from an address or a cloud function.</summary>
public sealed class Download
{
    /// <summary>Far more than any table, save or profile needs. Prevents a larger file from filling the memory.</summary>
    const int MaxUnpackedBytes = 32 << 20;

    /// <summary>The downloaded bytes; null until they arrive.</summary>
    public byte[]? Bytes { get; private set; }

    /// <summary>Why the download failed; null if it hasn't.</summary>
    public string? Error { get; private set; }

    /// <param name="errorFormat">
    /// the format of <see cref="Error"/> if the service refuses: {0} is its error, {1} the address, {2} the response code
    /// </param>
    public IEnumerator<float> CoGet(string address, TimeSpan timeout, string errorFormat = "{0}, {1} code:{2}")
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out _))
        {
            Error = "Invalid address: " + address;
            yield break;
        }

        using var request = new ServiceRequest("GET", address) { TimeoutSeconds = (int)Math.Round(timeout.TotalSeconds) };
        request.Send();
        yield return Timing.WaitUntilDone(request);

        var response = request.Response;
        if (response.Code == 200)
            Bytes = response.Body;
        else
            Error = string.Format(errorFormat, response.Error ?? response.Text, address, response.Code);
    }

    public IEnumerator<float> CoCall(string logTag, string function, string alias, JsonObject json, TimeSpan timeout)
    {
        double end = Engine.Clock.Unscaled + timeout.TotalSeconds;
        AWSLambdaUtils.BinaryResponse? response = null;
        AWSLambdaUtils.SendRequest<AWSLambdaUtils.BinaryResponse>(
            logTag, new CloudFunctionClient(), function, alias, json, it => response = it);

        while (response == null && Engine.Clock.Unscaled < end)
            yield return Timing.WaitForFrame;

        Bytes = response?.Data?.ToArray();
        Error = response == null ? "Request timed out" : response.Error;
    }

    /// <summary>Unpacks gzip data. Truncated data is unpacked as far as possible, so the caller must check it.</summary>
    /// <exception cref="InvalidDataException">it isn't gzip data, or is far too large</exception>
    public static byte[] Unpack(Stream packed)
    {
        using var gzip = new GZipStream(packed, CompressionMode.Decompress, leaveOpen: true);
        using var unpacked = new MemoryStream();

        byte[] buffer = new byte[1 << 16];
        int count;
        while ((count = gzip.Read(buffer)) > 0)
        {
            unpacked.Write(buffer, 0, count);
            if (unpacked.Length > MaxUnpackedBytes)
                throw new InvalidDataException("The unpacked data is too large.");
        }

        return unpacked.ToArray();
    }
}
