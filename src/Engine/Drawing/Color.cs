using System.Globalization;

namespace Skelmoor.Engine;

/// <summary>A colour with opacity, each component from 0 to 1, not premultiplied.</summary>
public readonly record struct Color(float R, float G, float B, float A = 1)
{
    public static readonly Color White = new(1, 1, 1);
    public static readonly Color Black = new(0, 0, 0);
    public static readonly Color Clear = new(0, 0, 0, 0);

    /// <summary>Reads "rrggbb" or "rrggbbaa".</summary>
    public static Color FromHex(string hex)
    {
        uint value = uint.Parse(hex, NumberStyles.HexNumber, CultureInfo.InvariantCulture);
        if (hex.Length == 6)
            value = value << 8 | 0xFF;

        return new Color(GetChannel(24), GetChannel(16), GetChannel(8), GetChannel(0));

        float GetChannel(int firstBit) => (value >> firstBit & 255) / 255f;
    }

    public Color WithAlpha(float alpha) => this with { A = alpha };

    public static Color Lerp(Color from, Color to, float amount) => new(
        from.R + (to.R - from.R) * amount,
        from.G + (to.G - from.G) * amount,
        from.B + (to.B - from.B) * amount,
        from.A + (to.A - from.A) * amount);

    /// <summary>The colour as a tint: four premultiplied bytes.</summary>
    public uint Premultiplied => Pack(R * A, G * A, B * A, A);

    /// <summary>The colour as an additive tint, which lightens what is behind the picture without covering it.</summary>
    public uint Additive => Pack(R * A, G * A, B * A, a: 0);

    /// <summary>The colour for blending over a picture: four bytes, not premultiplied. Its opacity is the strength.</summary>
    public uint Straight => Pack(R, G, B, A);

    public static uint Multiply(uint tint, uint other)
    {
        uint product = 0;
        for (int offset = 0; offset < 32; offset += 8)
        {
            uint part = (tint >> offset & 255) * (other >> offset & 255);
            uint rounded = (part + 127) / 255;
            product |= rounded << offset;
        }

        return product;
    }

    static uint Pack(float r, float g, float b, float a) => ToByte(r) | ToByte(g) << 8 | ToByte(b) << 16 | ToByte(a) << 24;

    static uint ToByte(float channel) => (uint)(Math.Clamp(channel, 0, 1) * 255 + 0.5f);
}
