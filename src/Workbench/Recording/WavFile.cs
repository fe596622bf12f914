namespace Skelmoor.Workbench;

/// <summary>A sound file that any player opens: two channels of 16 bits, written as they come.</summary>
sealed class WavFile : IDisposable
{
    const int HeaderBytes = 44, FrameBytes = 4;

    readonly BinaryWriter file;

    public WavFile(string path)
    {
        file = new BinaryWriter(File.Create(path));
        file.Write(new byte[HeaderBytes]);
    }

    /// <param name="sound">left and right by turns, -1 to 1</param>
    public void Write(ReadOnlySpan<float> sound)
    {
        foreach (float sample in sound)
            file.Write((short)Math.Clamp(MathF.Round(sample * short.MaxValue), short.MinValue, short.MaxValue));
    }

    /// <summary>Writes the header and closes the file: only now its length is known.</summary>
    public void Dispose()
    {
        int bytes = (int)file.BaseStream.Position - HeaderBytes;
        file.Seek(0, SeekOrigin.Begin);
        file.Write("RIFF"u8);
        file.Write(bytes + HeaderBytes - 8);
        file.Write("WAVEfmt "u8);
        file.Write(16);
        file.Write((short)1);
        file.Write((short)2);
        file.Write(Mixer.Rate);
        file.Write(Mixer.Rate * FrameBytes);
        file.Write((short)FrameBytes);
        file.Write((short)16);
        file.Write("data"u8);
        file.Write(bytes);
        file.Dispose();
    }
}
