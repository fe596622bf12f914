using Skelmoor.Services;

namespace Skelmoor.Crypt;

public enum CryptMode { Decrypt, Crypt }

/// <summary>
/// Scrambles data written to another stream, or unscrambles data read from it. Each byte depends on its position, so reading must start
/// where writing did. A wrong key is only noticed by the decompression.
/// </summary>
public sealed class CryptStream(Stream stream, CryptMode mode, uint xorKey) : Stream
{
    readonly byte[] key = [(byte)xorKey, (byte)(xorKey >> 8), (byte)(xorKey >> 16), (byte)(xorKey >> 24)];
    readonly byte shift = (byte)SettingsFile.GetUInt("keys.shift");

    public override bool CanRead => mode == CryptMode.Decrypt && stream.CanRead;
    public override bool CanWrite => mode == CryptMode.Crypt && stream.CanWrite;
    public override bool CanSeek => stream.CanSeek;
    public override long Length => stream.Length;

    public override long Position
    {
        get => stream.Position;
        set => stream.Position = value;
    }

    public override int Read(byte[] buffer, int offset, int count)
    {
        long position = stream.Position;
        int bytesRead = stream.Read(buffer, offset, count);
        for (int i = offset; i < offset + bytesRead; i++, position++)
            buffer[i] = (byte)((buffer[i] ^ key[position % 4]) - position - shift);

        return bytesRead;
    }

    public override void Write(byte[] buffer, int offset, int count)
    {
        long position = stream.Position;
        byte[] scrambled = new byte[count];
        for (int i = 0; i < count; i++, position++)
            scrambled[i] = (byte)((byte)(buffer[offset + i] + position + shift) ^ key[position % 4]);

        stream.Write(scrambled);
    }

    public override void Flush() => stream.Flush();

    public override long Seek(long offset, SeekOrigin origin) => stream.Seek(offset, origin);

    public override void SetLength(long value) => stream.SetLength(value);
}
