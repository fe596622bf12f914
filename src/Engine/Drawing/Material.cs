using Raylib_cs;

namespace Skelmoor.Engine;

/// <summary>
/// How texels become colour on the screen: a piece of shader code and the values of its parameters. Values are read when the picture is
/// drawn, so pictures that need different ones at once need a material each.
/// </summary>
public sealed class Material
{
    /// <summary>Draws pictures tinted, and pulled towards a colour by the mix that each of them brings along.</summary>
    public static readonly Material Plain = new(ShaderCode.Plain);

    /// <summary>As <see cref="Plain"/>, but the mix reaches only light parts, as if something flashed before the picture.</summary>
    public static readonly Material Lit = new(ShaderCode.Lit);

    /// <summary>Draws pages of letters, tinted. A mix of full opacity draws a letter with its outline, none the letter alone.</summary>
    public static readonly Material Letters = new(ShaderCode.Letters);

    readonly Dictionary<string, MaterialValue> values = [];
    readonly string code;
    ShaderProgram? program;
    (string Name, Texture Texture)? second;

    /// <param name="code">
    /// gives "vec4 paint()", the premultiplied colour. It may call "plain()", "letter()" and "texel()", and declares its parameters
    /// as uniforms; "world" is the place that it paints.
    /// </param>
    public Material(string code) => this.code = code;

    /// <summary>Whether the code reads "at" as a place in the shape that it paints, not as one in a texture.</summary>
    public bool PaintsByPlace { get; init; }

    /// <summary>Makes a material that takes the colour out.</summary>
    /// <param name="amount">1 takes all of it</param>
    /// <param name="shade">what white turns into</param>
    public static Material Grey(float amount = 1, Color? shade = null) => Greyed(ShaderCode.Grey, amount, shade);

    /// <summary>Makes a material for pages of letters that takes the colour out.</summary>
    public static Material GreyLetters(float amount = 1, Color? shade = null) => Greyed(ShaderCode.GreyLetters, amount, shade);

    static Material Greyed(string code, float amount, Color? shade)
    {
        var material = new Material(code);
        material.GreyAmount = amount;
        material.Set("_Color", shade ?? Color.White);
        return material;
    }

    /// <summary>The share of the colour that a grey material takes out.</summary>
    public float GreyAmount
    {
        get => Get("_Amount").X;
        set => Set("_Amount", value);
    }

    public void Set(string name, float value) => Set(name, new Vector4(value, 0, 0, 0), ShaderUniformDataType.Float);

    public void Set(string name, Vector2 value) => Set(name, new Vector4(value, 0, 0), ShaderUniformDataType.Vec2);

    public void Set(string name, Vector4 value) => Set(name, value, ShaderUniformDataType.Vec4);

    public void Set(string name, Color value) => Set(name, new Vector4(value.R, value.G, value.B, value.A));

    /// <summary>Sets the one texture that the code can read besides that of the picture.</summary>
    public void Set(string name, Texture texture) => second = (name, texture);

    void Set(string name, Vector4 value, ShaderUniformDataType type) => values[name] = new MaterialValue(value, type);

    /// <summary>Returns the value that was set; zeros if there is none.</summary>
    public Vector4 Get(string name) => values.GetValueOrDefault(name).Parts;

    /// <summary>Makes the graphics card draw with this material from now on.</summary>
    internal void Apply(in View view)
    {
        program ??= ShaderProgram.Of(code);
        program.Use(view, values);
        if (second is var (name, texture))
            program.UseSecondTexture(name, texture);
    }
}
