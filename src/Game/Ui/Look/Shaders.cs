namespace Skelmoor;

/// <summary>
/// Shader code for patterns and for special ways to draw pictures. Each declares the uniforms that its graphic sets. The engine precedes it
/// with the inputs "at" (the position) and "tint", and with "texel()" and "plain()" for the picture's colour.
/// </summary>
static class Shaders
{
    public const string UINoTexture = "vec4 paint() { return tint; }";

    /// <summary>Fades from the middle to both sides.</summary>
    public const string UIAlphaGradient = "vec4 paint() { return tint * (1 - abs(at.x)); }";

    public const string UIColorCircle = """
        vec4 paint()
        {
            float far = length(at);
            float edge = fwidth(far);
            return tint * (1 - smoothstep(1 - edge, 1, far));
        }
        """;

    /// <summary>Covers what is behind, even where the picture is transparent.</summary>
    public const string UIDefaultNoAlpha = "vec4 paint() { return vec4(texel().rgb, 1) * tint; }";

    public const string UIHue = """
        uniform vec4 _HueRed;
        uniform vec4 _HueGreen;
        uniform vec4 _HueBlue;
        vec4 paint()
        {
            vec4 c = plain();
            vec3 turned = vec3(dot(c.rgb, _HueRed.rgb), dot(c.rgb, _HueGreen.rgb), dot(c.rgb, _HueBlue.rgb));
            return vec4(clamp(turned, 0, c.a), c.a);
        }
        """;

    const string Lines = """
        uniform float _Spacing;
        uniform vec4 _LineColor1;
        uniform vec4 _LineColor2;
        vec4 line(float number)
        {
            vec4 c = mod(number, 2) < 0.5 ? _LineColor1 : _LineColor2;
            return vec4(c.rgb * c.a, c.a) * tint;
        }

        """;

    /// <summary>Horizontal lines in two alternating colours, with transparent gaps.</summary>
    public const string UIHorizLines = Lines + """
        uniform float _Gap;
        vec4 paint()
        {
            float pitch = max(_Spacing + _Gap, 0.01);
            return line(floor(at.y / pitch)) * step(mod(at.y, pitch), _Spacing);
        }
        """;

    public const string UIDiagLines = Lines + """
        uniform float _Direction;
        vec4 paint()
        {
            return line(floor((at.x + at.y * _Direction) / max(_Spacing, 0.01)));
        }
        """;

    /// <summary>Rays around a light in the middle; both fade out at the edge.</summary>
    public const string UIRaysWithCenterLight = """
        uniform vec4 _RayColor;
        const float rays = 12;
        vec4 paint()
        {
            float fade = max(1 - length(at), 0);
            float across = abs(fract(atan(at.y, at.x) / 6.2831853 * rays) - 0.5);
            float ray = smoothstep(0.22, 0.28, across);
            float light = clamp(fade * (ray + fade), 0, 1) * _RayColor.a;
            return vec4(_RayColor.rgb * light, light) * tint;
        }
        """;
}
