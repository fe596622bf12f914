using Raylib_cs;

namespace Skelmoor.Engine;

/// <summary>A compiled shader, shared by all materials with the same code.</summary>
sealed class ShaderProgram
{
    static readonly Dictionary<string, ShaderProgram> all = [];

    readonly uint id;

    /// <summary>Locations of the parameters that every material needs.</summary>
    readonly int turn, shift, overlay;

    /// <summary>All parameters that any material with this code has set so far.</summary>
    readonly List<(string Name, int Location, ShaderUniformDataType Type)> parameters = [];

    ShaderProgram(string code)
    {
        id = Raylib.LoadShaderFromMemory(ShaderCode.Corners, ShaderCode.Header + code + ShaderCode.Footer).Id;
        if (id == Rlgl.GetShaderIdDefault())
            throw new InvalidOperationException("The graphics card can't compile this material: " + code);

        turn = GetLocation("turn");
        shift = GetLocation("shift");
        overlay = GetLocation("overlay");
    }

    /// <summary>Returns the program for a material's code, compiled on first use.</summary>
    public static ShaderProgram GetOrCompile(string code)
    {
        if (!all.TryGetValue(code, out var program))
        {
            program = new ShaderProgram(code);
            all.Add(code, program);
        }

        return program;
    }

    int GetLocation(string name) => Raylib.GetShaderLocation(new Shader { Id = id }, name);

    public void Use(in View view, Dictionary<string, MaterialValue> values)
    {
        Rlgl.EnableShader(id);

        // The matrix in the parts that ShaderCode.Corners multiplies by (x, y) and (y, x), and its translation.
        var toClip = view.ToClip;
        Set(turn, new Vector4(toClip.M11, toClip.M22, toClip.M21, toClip.M12), ShaderUniformDataType.Vec4);
        Set(shift, new Vector4(toClip.M31, toClip.M32, 0, 0), ShaderUniformDataType.Vec2);
        Set(overlay, new Vector4(view.Overlay, 0), ShaderUniformDataType.Vec3);

        foreach (var (name, value) in values)
            AddParameter(name, value.Type);

        // The graphics card keeps the previous material's values, so each material sets every parameter that any of them has used.
        foreach (var (name, location, type) in parameters)
            Set(location, values.GetValueOrDefault(name).Components, type);
    }

    public unsafe void UseSecondTexture(string name, Texture texture)
    {
        // The picture itself is in slot 0.
        int slot = 1;
        Rlgl.ActiveTextureSlot(slot);
        Rlgl.EnableTexture(texture.Id);
        Rlgl.ActiveTextureSlot(0);
        Rlgl.SetUniform(GetLocation(name), &slot, (int)ShaderUniformDataType.Int, 1);
    }

    void AddParameter(string name, ShaderUniformDataType type)
    {
        foreach (var known in parameters)
        {
            if (known.Name == name)
                return;
        }

        parameters.Add((name, GetLocation(name), type));
    }

    static unsafe void Set(int location, Vector4 value, ShaderUniformDataType type) => Rlgl.SetUniform(location, &value, (int)type, 1);
}

/// <summary>A parameter's value; the type determines how many components count.</summary>
readonly record struct MaterialValue(Vector4 Components, ShaderUniformDataType Type);
