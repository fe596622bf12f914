/*
 * Builds four materials from one shader that differ only in their weights. Get picks one by a
 * cell's colour, while the far land has its own. Make sets the weights once, when the type is
 * initialized; the mist colour comes separately from SetMist, and because the materials are
 * shared, one call recolours everything drawn with them.
 */
namespace Skelmoor;

/// <summary>Materials that colour a tile by its fog: each channel is a mix of all three, plus the colour of the set's mist.</summary>
public static class FogMaterials
{
    /// <summary>
    /// The mist is scaled by the pixel's alpha, so that none appears where the sprite is
    /// transparent. With the weights of black, an opaque white pixel gets a red of 0.2 + 0.15 +
    /// 0.04 + 0.85 * _Mist.r.
    /// </summary>
    const string Code = """
        uniform vec4 _Red;
        uniform vec4 _Green;
        uniform vec4 _Blue;
        uniform vec4 _Mist;
        vec4 paint()
        {
            vec4 c = plain();
            vec3 ground = c.a * _Mist.rgb;
            return vec4(dot(vec4(c.rgb, ground.r), _Red), dot(vec4(c.rgb, ground.g), _Green), dot(vec4(c.rgb, ground.b), _Blue), c.a);
        }
        """;

    static readonly Material black = Make(new(0.2f, 0.15f, 0.04f, 0.85f), new(0.13f, 0.18f, 0.05f, 0.85f), new(0.13f, 0.15f, 0.12f, 0.85f));
    static readonly Material farLand =
        Make(new(0.15f, 0.11f, 0.03f, 0.95f), new(0.1f, 0.13f, 0.03f, 0.95f), new(0.1f, 0.12f, 0.08f, 0.95f));
    static readonly Material preGreen =
        Make(new(0.34f, 0.18f, 0.06f, 0.65f), new(0.16f, 0.33f, 0.06f, 0.65f), new(0.14f, 0.17f, 0.32f, 0.65f));
    /// <summary>
    /// Red takes 0.6 of the mist but green and blue take all of it, which shifts these tiles away
    /// from red.
    /// </summary>
    static readonly Material permanentlyBlocked =
        Make(new(0.12f, 0.18f, 0.04f, 0.6f), new(0.13f, 0.22f, 0.05f, 1), new(0.16f, 0.26f, 0.08f, 1));

    /// <summary>Returns the material that darkens a tile; null for an open one.</summary>
    public static Material? Get(Cell cell) => cell.CellColor switch
    {
        Cell.Color.Green => null,
        Cell.Color.PreGreen => cell.IsPermanentlyBlocked ? permanentlyBlocked : preGreen,
        _ => black,
    };

    public static Material ForFarLand => farLand;

    public static void SetMist(MapMist mist)
    {
        // A new material has to be added here too, because Make sets no mist.
        foreach (var material in (Material[])[black, farLand, preGreen, permanentlyBlocked])
            material.Set("_Mist", new Vector4(mist.Ground.R, mist.Ground.G, mist.Ground.B, 1));
    }

    static Material Make(Vector4 red, Vector4 green, Vector4 blue)
    {
        var material = new Material(Code);
        material.Set("_Red", red);
        material.Set("_Green", green);
        material.Set("_Blue", blue);
        return material;
    }
}
