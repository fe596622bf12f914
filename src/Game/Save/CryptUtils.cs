using System.IO.Compression;
using System.Text;
using Skelmoor.Services;

namespace Skelmoor.Crypt;

/// <summary>Compresses and scrambles texts that shouldn't be edited by hand, and reads them back.</summary>
public static class CryptUtils
{
    public static byte[] Encrypt(string text, uint xorKey)
    {
        var buffer = new MemoryStream();
        // Close this before reading the buffer, because gzip writes its footer only then.
        using (var gzip = new GZipStream(new CryptStream(buffer, CryptMode.Crypt, xorKey), CompressionLevel.SmallestSize))
            gzip.Write(Encoding.UTF8.GetBytes(text));

        return buffer.ToArray();
    }

    /// <exception cref="InvalidDataException">the key is wrong, or the data is damaged or far too large</exception>
    public static string Decrypt(byte[] bytes, uint xorKey)
    {
        using var scrambled = new CryptStream(new MemoryStream(bytes), CryptMode.Decrypt, xorKey);
        using var reader = new StreamReader(new MemoryStream(Download.Unpack(scrambled)), Encoding.UTF8);
        return reader.ReadToEnd();
    }

    /// <summary>Compresses and scrambles a text into Base64.</summary>
    public static string EncryptString(string stringToEncrypt, uint xorKey) => Convert.ToBase64String(Encrypt(stringToEncrypt, xorKey));

    public static string DecryptString(string stringToDecrypt, uint xorKey) => Decrypt(Convert.FromBase64String(stringToDecrypt), xorKey);
}
