namespace Skelmoor.Workbench;

/// <summary>Writes a sound file with two channels of 16 bits.</summary>
sealed class WavFile : IDisposable
{
    const int HeaderBytes = 44, FormatBytes = 16;
    const short Uncompressed = 1, Channels = 2, BitsPerSample = 16, FrameBytes = Channels * BitsPerSample / 8;

    readonly BinaryWriter file;

    public WavFile(string path)
    {
        file = new BinaryWriter(File.Create(path));
        file.Write(new byte[HeaderBytes]);
    }

    /// <param name="sound">interleaved stereo samples, -1 to 1</param>
    public void Write(ReadOnlySpan<float> sound)
    {
        foreach (float sample in sound)
            file.Write((short)Math.Clamp(MathF.Round(sample * short.MaxValue), short.MinValue, short.MaxValue));
    }

    /// <summary>Writes the header, which needs the length, and closes the file.</summary>
    public void Dispose()
    {
        int bytes = (int)file.BaseStream.Position - HeaderBytes;
        file.Seek(0, SeekOrigin.Begin);
        file.Write("RIFF"u8);
        // the size of what follows these first 8 bytes
        file.Write(bytes + HeaderBytes - 8);
        file.Write("WAVEfmt "u8);
        file.Write(FormatBytes);
        file.Write(Uncompressed);
        file.Write(Channels);
        file.Write(Mixer.SampleRate);
        file.Write(Mixer.SampleRate * FrameBytes);
        file.Write(FrameBytes);
        file.Write(BitsPerSample);
        file.Write("data"u8);
        file.Write(bytes);
        file.Dispose();
    }
}
