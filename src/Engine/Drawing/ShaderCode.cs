namespace Skelmoor.Engine;

/// <summary>GLSL code: the part that all materials share, and each built-in material's "vec4 paint()".</summary>
static class ShaderCode
{
    /// <summary>The vertex shader for all quads.</summary>
    public const string Corners = """
        #version 330
        layout(location = 0) in vec2 position;
        layout(location = 1) in vec2 uv;
        layout(location = 2) in vec4 cornerTint;
        layout(location = 3) in vec4 cornerMix;
        // the matrix from the world to clip space
        uniform vec4 turn;
        uniform vec2 shift;
        out vec2 at;
        out vec2 world;
        out vec4 tint;
        out vec4 blend;
        void main()
        {
            at = uv;
            world = position;
            tint = cornerTint;
            blend = cornerMix;
            gl_Position = vec4(position * turn.xy + position.yx * turn.zw + shift, 0, 1);
        }
        """;

    /// <summary>
    /// Precedes each material's "vec4 paint()". All colours are premultiplied. The overlay (dark parts are multiplied, bright ones lifted)
    /// is applied per picture, which looks the same as for the whole screen and costs nothing.
    /// </summary>
    public const string Header = """
        #version 330
        in vec2 at;
        in vec2 world;
        in vec4 tint;
        in vec4 blend;
        uniform sampler2D picture;
        uniform vec3 overlay;
        out vec4 colour;

        vec4 texel()
        {
            // the bias chooses larger mipmaps, which look sharper
            vec4 c = texture(picture, at, -0.75);
            // plain shapes have no place in the texture, and are white
            return at.x < -0.5 ? vec4(1) : c;
        }

        vec4 plain()
        {
            vec4 c = texel();
            c.rgb = mix(c.rgb, blend.rgb * c.a, blend.a);
            return c * tint;
        }

        vec4 letter()
        {
            vec4 c = texel();
            // r is the letter alone, a the letter with its outline
            return tint * mix(c.r, c.a, blend.a);
        }

        vec4 overlaid(vec4 c)
        {
            return vec4(max(c.rgb + overlay * min(c.rgb, c.aaa - c.rgb), 0), c.a);
        }

        """;

    public const string Footer = """

        void main()
        {
            colour = overlaid(paint());
        }
        """;

    public const string Plain = "vec4 paint() { return plain(); }";

    /// <summary>Mixes a colour into light parts only, so that dark outlines stay visible. A full mix colours everything.</summary>
    public const string Flash = """
        vec4 paint()
        {
            vec4 c = texel();
            float brightest = max(c.r, max(c.g, c.b));
            float isFull = step(0.99, blend.a);
            float share = max(smoothstep(0.12, 0.5, brightest), isFull);
            c.rgb = mix(c.rgb, blend.rgb * c.a, blend.a * share);
            return c * tint;
        }
        """;

    public const string Text = "vec4 paint() { return letter(); }";

    const string GreyFunction = """
        uniform float _Amount;
        uniform vec4 _Color;
        vec4 greyed(vec4 c)
        {
            float light = dot(c.rgb, vec3(0.3, 0.59, 0.11));
            return vec4(mix(c.rgb, light * _Color.rgb, _Amount), c.a);
        }

        """;

    public const string Grey = GreyFunction + "vec4 paint() { return greyed(plain()); }";

    public const string GreyText = GreyFunction + "vec4 paint() { return greyed(letter()); }";

    /// <summary>Nine samples along one direction, with Gaussian weights.</summary>
    public const string Blur = """
        uniform vec2 _Step;
        vec4 paint()
        {
            vec4 sum = texture(picture, at) * 0.2270270;
            sum += (texture(picture, at + _Step * 1.3846154) + texture(picture, at - _Step * 1.3846154)) * 0.3162162;
            sum += (texture(picture, at + _Step * 3.2307692) + texture(picture, at - _Step * 3.2307692)) * 0.0702703;
            return sum * tint;
        }
        """;
}
