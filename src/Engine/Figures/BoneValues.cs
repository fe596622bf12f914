using System.Runtime.InteropServices;

namespace Skelmoor.Engine;

/// <summary>
/// The values that a clip sets on a bone. The fields are the channels, in order, so that tracks can write them by index.
/// </summary>
[StructLayout(LayoutKind.Sequential)]
struct BoneValues
{
    static readonly string[] channels = ["x", "y", "r", "sx", "sy", "a", "grip"];

    public float X;
    public float Y;
    public float Angle;
    public float ScaleX;
    public float ScaleY;
    public float Opacity;

    /// <summary>How firmly the second hand holds the weapon, from 0 to 1.</summary>
    public float Grip;

    /// <summary>The values of a bone that no clip moves.</summary>
    public static readonly BoneValues Rest = new() { ScaleX = 1, ScaleY = 1, Opacity = 1, Grip = 1 };

    public static int ChannelCount => channels.Length;

    public static int GetChannel(string name)
    {
        int channel = Array.IndexOf(channels, name);
        return channel >= 0 ? channel : throw new InvalidDataException($"Unknown channel \"{name}\".");
    }

    /// <summary>Returns the same memory as a flat span: all channels of the first bone, then those of the next.</summary>
    public static Span<float> AsSpan(BoneValues[] bones) => MemoryMarshal.Cast<BoneValues, float>(bones.AsSpan());

    public void Set(Dictionary<string, float>? values)
    {
        var thisBone = MemoryMarshal.CreateSpan(ref this, 1);
        var ownChannels = MemoryMarshal.Cast<BoneValues, float>(thisBone);
        foreach (var (channel, value) in values ?? [])
            ownChannels[GetChannel(channel)] = value;
    }

    public readonly Vector2 Position => new(X, Y);
    public readonly Vector2 Scale => new(ScaleX, ScaleY);
}
