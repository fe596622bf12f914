namespace Skelmoor;

/// <summary>Materials shared by many graphics. Texts need their own, because font pages contain letter shapes, not colours.</summary>
public static class Materials
{
    static readonly Color greenish = Color.FromHex("b9c4b4");
    static readonly Color dim = Color.FromHex("9aa0aa");

    /// <summary>For things that can't be used now.</summary>
    public static readonly Material UIGrayscaleGreenish = Material.CreateGrey(shade: greenish);
    public static readonly Material UITextV2GrayscaleGreenish = Material.CreateGreyText(shade: greenish);

    /// <summary>For things that the player doesn't own yet.</summary>
    public static readonly Material UILocked = Material.CreateGrey(shade: dim);
    public static readonly Material UITextV2Locked = Material.CreateGreyText(shade: dim);

    public static readonly Material UINoTexture = CreatePattern(Shaders.UINoTexture);
    public static readonly Material UIAlphaGradient = CreatePattern(Shaders.UIAlphaGradient);
    public static readonly Material UIColorCircle = CreatePattern(Shaders.UIColorCircle);
    public static readonly Material UIDefaultNoAlpha = new(Shaders.UIDefaultNoAlpha);

    public static Material CreatePattern(string shader) => new(shader) { PaintsByPosition = true };
}
