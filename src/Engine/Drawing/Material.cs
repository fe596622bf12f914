using Raylib_cs;

namespace Skelmoor.Engine;

/// <summary>
/// How texels become colour on the screen: a piece of shader code and the values of its parameters. A value counts from the
/// moment of drawing, so pictures that need different values at once need a material each; all of one code share the program.
/// </summary>
public sealed class Material
{
    /// <summary>Tinted, and pulled towards a colour ("_LerpColor") by the mix that each picture brings along.</summary>
    public static readonly Material Plain = new(ShaderCode.Plain);

    /// <summary>For pages of letters: tinted; a mix of full opacity draws the letter with its outline, none the letter alone.</summary>
    public static readonly Material Letters = new(ShaderCode.Letters);

    static readonly Dictionary<string, uint> programs = [];

    readonly List<Parameter> parameters = [];
    readonly string code;
    uint program;
    int turn, shift, overlay;

    /// <param name="code">
    /// gives "vec4 paint()", the premultiplied colour. It may call "plain()", "letter()" and "texel()", and declares its parameters
    /// as uniforms.
    /// </param>
    public Material(string code) => this.code = code;

    /// <summary>Takes the colour out.</summary>
    /// <param name="amount">1 takes all of it</param>
    /// <param name="shade">what white turns into</param>
    public static Material Grey(float amount = 1, Color? shade = null) => Greyed(ShaderCode.Grey, amount, shade);

    /// <summary>The same for pages of letters.</summary>
    public static Material GreyLetters(float amount = 1, Color? shade = null) => Greyed(ShaderCode.GreyLetters, amount, shade);

    static Material Greyed(string code, float amount, Color? shade)
    {
        var material = new Material(code);
        material.Set("_Amount", amount);
        material.Set("_Color", shade ?? Color.White);
        return material;
    }

    public void Set(string name, float value) => Set(name, new Vector4(value, 0, 0, 0), ShaderUniformDataType.Float);

    public void Set(string name, Vector2 value) => Set(name, new Vector4(value, 0, 0), ShaderUniformDataType.Vec2);

    public void Set(string name, Vector4 value) => Set(name, value, ShaderUniformDataType.Vec4);

    public void Set(string name, Color value) => Set(name, new Vector4(value.R, value.G, value.B, value.A));

    void Set(string name, Vector4 value, ShaderUniformDataType type)
    {
        foreach (var known in parameters)
        {
            if (known.Name != name)
                continue;
            known.Value = value;
            return;
        }
        parameters.Add(new Parameter(name, type) { Value = value });
    }

    /// <summary>The value that was set; zeros before that.</summary>
    public Vector4 Get(string name) => parameters.Find(known => known.Name == name)?.Value ?? default;

    internal unsafe void Apply(in View view)
    {
        if (program == 0)
            Load();
        Rlgl.EnableShader(program);
        var way = view.ToClip;
        var straight = new Vector4(way.M11, way.M22, way.M21, way.M12);
        var moved = way.Translation;
        var over = view.Overlay;
        Rlgl.SetUniform(turn, &straight, (int)ShaderUniformDataType.Vec4, 1);
        Rlgl.SetUniform(shift, &moved, (int)ShaderUniformDataType.Vec2, 1);
        Rlgl.SetUniform(overlay, &over, (int)ShaderUniformDataType.Vec4, 1);
        foreach (var parameter in parameters)
        {
            if (parameter.Place == Parameter.Unknown)
                parameter.Place = PlaceOf(parameter.Name);
            var value = parameter.Value;
            Rlgl.SetUniform(parameter.Place, &value, (int)parameter.Type, 1);
        }
    }

    void Load()
    {
        if (!programs.TryGetValue(code, out program))
        {
            program = Raylib.LoadShaderFromMemory(ShaderCode.Corners, ShaderCode.Before + code + ShaderCode.After).Id;
            if (program == Rlgl.GetShaderIdDefault())
                throw new InvalidOperationException("The graphics card refuses this material: " + code);
            programs[code] = program;
        }
        turn = PlaceOf("turn");
        shift = PlaceOf("shift");
        overlay = PlaceOf("overlay");
    }

    int PlaceOf(string name) => Raylib.GetShaderLocation(new Shader { Id = program }, name);

    sealed class Parameter(string name, ShaderUniformDataType type)
    {
        public const int Unknown = -2;

        public string Name { get; } = name;
        public ShaderUniformDataType Type { get; } = type;
        public Vector4 Value { get; set; }
        public int Place { get; set; } = Unknown;
    }
}
