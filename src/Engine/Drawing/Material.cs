using Raylib_cs;

namespace Skelmoor.Engine;

/// <summary>
/// Determines how texels become colours on the screen: shader code and its parameter values. Values are read when drawing, so pictures
/// that need different values at the same time need separate materials. Each picture also has its own tint, which multiplies its colours,
/// and a mix colour, which replaces them as far as it is opaque.
/// </summary>
public sealed class Material
{
    /// <summary>Draws pictures with their own tint and mix colour.</summary>
    public static readonly Material Plain = new(ShaderCode.Plain);

    /// <summary>Like <see cref="Plain"/>, but the mix only affects light parts, as if lit by a flash.</summary>
    public static readonly Material Flash = new(ShaderCode.Flash);

    /// <summary>Draws letters from a font page with their tint. The opacity of the mix colour is that of their outline.</summary>
    public static readonly Material Text = new(ShaderCode.Text);

    readonly Dictionary<string, MaterialValue> values = [];
    readonly string code;
    ShaderProgram? program;
    (string Name, Texture Texture)? secondTexture;

    /// <param name="code">
    /// defines "vec4 paint()", which returns the premultiplied colour. It may call "plain()", "letter()" and "texel()", and declares its
    /// parameters as uniforms. "world" is the position being painted, "at" the same position in the texture.
    /// </param>
    public Material(string code) => this.code = code;

    /// <summary>Whether the code's "at" is a position in the painted shape instead of the texture.</summary>
    public bool PaintsByPosition { get; init; }

    /// <summary>Creates a material that desaturates.</summary>
    /// <param name="amount">from 0 to 1, fully grey</param>
    /// <param name="shade">the colour that replaces white</param>
    public static Material CreateGrey(float amount = 1, Color? shade = null) => CreateFromCode(ShaderCode.Grey, amount, shade);

    /// <summary>Creates a desaturating material for letters.</summary>
    public static Material CreateGreyText(float amount = 1, Color? shade = null) => CreateFromCode(ShaderCode.GreyText, amount, shade);

    static Material CreateFromCode(string code, float amount, Color? shade)
    {
        var material = new Material(code);
        material.GreyAmount = amount;
        material.Set("_Color", shade ?? Color.White);
        return material;
    }

    /// <summary>How far a grey material desaturates, from 0 to 1.</summary>
    public float GreyAmount
    {
        get => Get("_Amount").X;
        set => Set("_Amount", value);
    }

    public void Set(string name, float value) => Set(name, new Vector4(value, 0, 0, 0), ShaderUniformDataType.Float);

    public void Set(string name, Vector2 value) => Set(name, new Vector4(value, 0, 0), ShaderUniformDataType.Vec2);

    public void Set(string name, Vector4 value) => Set(name, value, ShaderUniformDataType.Vec4);

    public void Set(string name, Color value) => Set(name, new Vector4(value.R, value.G, value.B, value.A));

    /// <summary>Sets the one texture that the code can read besides the picture's own.</summary>
    public void Set(string name, Texture texture) => secondTexture = (name, texture);

    void Set(string name, Vector4 value, ShaderUniformDataType type) => values[name] = new MaterialValue(value, type);

    /// <summary>Returns the value that was set, or zeros.</summary>
    public Vector4 Get(string name) => values.GetValueOrDefault(name).Components;

    /// <summary>Makes this the graphics card's current material.</summary>
    internal void Apply(in View view)
    {
        program ??= ShaderProgram.GetOrCompile(code);
        program.Use(view, values);
        if (secondTexture is { } second)
            program.UseSecondTexture(second.Name, second.Texture);
    }
}
