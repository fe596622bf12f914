using System.Buffers.Binary;
using System.Runtime.CompilerServices;

namespace Skelmoor.Engine;

/// <summary>
/// Reads and writes sounds in the QOA format ("Quite OK Audio"), at a fifth of their uncompressed size. A sound consists of blocks, and a
/// block of slices: twenty samples of one channel in 64 bits. A slice stores a scale, then three bits per sample for its difference from
/// the prediction of <see cref="QoaPredictor"/>.
/// </summary>
public static class Qoa
{
    const int FramesPerBlock = 5120;
    const int FramesPerSlice = 20;
    const int SliceBytes = 8;
    const int HeaderBytes = 8;

    const int ScaleCount = 16;
    const int CodeCount = 8;

    /// <summary>The difference that each code stands for, in scales. The format defines it, like all other numbers here.</summary>
    static readonly double[] Distances = [0.75, -0.75, 2.5, -2.5, 4.5, -4.5, 7, -7];

    static readonly int[] Scales = [.. Enumerable.Range(1, ScaleCount).Select(scale => (int)Math.Round(Math.Pow(scale, 2.75)))];

    /// <summary>What each code adds to the predicted sample, scale by scale.</summary>
    static readonly int[] Steps = [.. Scales.SelectMany(scale => Distances.Select(distance => Round(scale * distance)))];

    /// <summary>The code closest to a difference of -8 to 8 scales.</summary>
    static readonly byte[] NearestCodes = [7, 7, 7, 5, 5, 3, 3, 1, 0, 0, 2, 2, 4, 4, 6, 6, 6];

    public static byte[] Encode(SoundClip clip)
    {
        var file = new MemoryStream();
        Span<byte> header = stackalloc byte[HeaderBytes];
        "qoaf"u8.CopyTo(header);
        BinaryPrimitives.WriteInt32BigEndian(header[4..], clip.Frames);
        file.Write(header);

        var predictors = new QoaPredictor[clip.Channels];
        Array.Fill(predictors, QoaPredictor.Start);

        for (int start = 0; start < clip.Frames; start += FramesPerBlock)
            EncodeBlock(clip, start, Math.Min(FramesPerBlock, clip.Frames - start), predictors, file);

        return file.ToArray();
    }

    /// <summary>
    /// Returns a file's clip immediately. Its samples are decoded on another thread, or when first needed, because that takes long.
    /// </summary>
    public static SoundClip Decode(byte[] file, string name = "")
    {
        if (!file.AsSpan().StartsWith("qoaf"u8))
            throw new InvalidDataException("Not a QOA sound");

        int frames = BinaryPrimitives.ReadInt32BigEndian(file.AsSpan(4));
        // The first block begins with the number of channels in one byte, and the sample rate in three.
        int channels = file[HeaderBytes];
        int sampleRate = BinaryPrimitives.ReadInt32BigEndian(file.AsSpan(HeaderBytes)) & 0xFFFFFF;
        var samples = new Lazy<short[]>(() => DecodeSamples(file, frames, channels));
        var clip = new SoundClip(samples, frames, channels, sampleRate) { Name = name };
        if (AudioDevice.IsEnabled)
            Task.Run(clip.Prepare);

        return clip;
    }

    static short[] DecodeSamples(byte[] file, int frames, int channels)
    {
        var samples = new short[frames * channels];
        ReadOnlySpan<byte> blocks = file.AsSpan(HeaderBytes);
        for (int start = 0; start < frames; start += FramesPerBlock)
        {
            int count = Math.Min(FramesPerBlock, frames - start);
            blocks = DecodeBlock(blocks, samples.AsSpan(start * channels, count * channels), channels);
        }

        return samples;
    }

    static void EncodeBlock(SoundClip clip, int start, int count, QoaPredictor[] predictors, MemoryStream file)
    {
        int channels = clip.Channels;
        int sliceCount = (count + FramesPerSlice - 1) / FramesPerSlice;
        int size = HeaderBytes + channels * (QoaPredictor.Size + sliceCount * SliceBytes);

        Span<byte> bytes = stackalloc byte[QoaPredictor.Size];
        BinaryPrimitives.WriteInt32BigEndian(bytes, channels << 24 | clip.SampleRate);
        BinaryPrimitives.WriteUInt16BigEndian(bytes[4..], (ushort)count);
        BinaryPrimitives.WriteUInt16BigEndian(bytes[6..], (ushort)size);
        file.Write(bytes[..HeaderBytes]);

        foreach (ref var predictor in predictors.AsSpan())
        {
            predictor.Write(bytes);
            file.Write(bytes);
        }

        for (int sliceStart = 0; sliceStart < count; sliceStart += FramesPerSlice)
        {
            int length = Math.Min(FramesPerSlice, count - sliceStart);
            for (int channel = 0; channel < channels; channel++)
            {
                var samples = clip.Samples.AsSpan((start + sliceStart) * channels + channel);
                ulong slice = EncodeSlice(samples, channels, length, ref predictors[channel]);
                BinaryPrimitives.WriteUInt64BigEndian(bytes, slice);
                file.Write(bytes[..SliceBytes]);
            }
        }
    }

    /// <summary>Tries every scale and keeps the one that is closest to the samples.</summary>
    static ulong EncodeSlice(ReadOnlySpan<short> samples, int channels, int length, ref QoaPredictor predictor)
    {
        var before = predictor;
        long bestError = long.MaxValue;
        ulong best = 0;
        for (int scale = 0; scale < ScaleCount; scale++)
        {
            var attempt = before;
            var slice = (ulong)scale;
            long error = 0;
            for (int i = 0; i < length && error < bestError; i++)
            {
                int sample = samples[i * channels];
                int predicted = attempt.Next;
                int distance = Math.Clamp(Round((double)(sample - predicted) / Scales[scale]), -8, 8);
                int code = NearestCodes[distance + 8];
                long difference = sample - attempt.Update(Steps[scale * CodeCount + code]);
                error += difference * difference;
                slice = slice << 3 | (uint)code;
            }

            error += attempt.Penalty;
            if (error >= bestError)
                continue;

            bestError = error;
            predictor = attempt;
            // The sound's last slice may be incomplete. Its codes start at the same bit as those of a full one.
            best = slice << ((FramesPerSlice - length) * 3);
        }

        return best;
    }

    /// <summary>Decodes the first block into the samples, and returns the remaining blocks.</summary>
    // Tiered compilation would make decoding a battle's sounds ten times slower.
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    static ReadOnlySpan<byte> DecodeBlock(ReadOnlySpan<byte> block, Span<short> samples, int channels)
    {
        block = block[HeaderBytes..];

        Span<QoaPredictor> predictors = stackalloc QoaPredictor[channels];
        foreach (ref var predictor in predictors)
        {
            predictor = QoaPredictor.Read(block);
            block = block[QoaPredictor.Size..];
        }

        for (int sliceStart = 0; sliceStart < samples.Length; sliceStart += FramesPerSlice * channels)
        {
            int end = Math.Min(sliceStart + FramesPerSlice * channels, samples.Length);
            for (int channel = 0; channel < channels; channel++)
            {
                ulong slice = BinaryPrimitives.ReadUInt64BigEndian(block);
                block = block[SliceBytes..];

                // The scale is in the highest four bits, followed by the codes.
                int scale = (int)(slice >> 60);
                slice <<= 4;
                for (int i = sliceStart + channel; i < end; i += channels)
                {
                    int code = (int)(slice >> 61);
                    samples[i] = (short)predictors[channel].Update(Steps[scale * CodeCount + code]);
                    slice <<= 3;
                }
            }
        }

        return block;
    }

    static int Round(double value) => (int)Math.Round(value, MidpointRounding.AwayFromZero);
}
