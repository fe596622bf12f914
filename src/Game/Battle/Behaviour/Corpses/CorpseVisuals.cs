namespace Skelmoor;

/// <summary>Makes corpses pale and draws them beneath standing units, so that they are easy to tell from the living.</summary>
static class CorpseVisuals
{
    /// <summary>Added to a corpse's depth: behind the far edge of the road, but in front of the shadows.</summary>
    const float CorpseDepth = 100;

    const float FadeSeconds = 0.6f;

    /// <summary>The share of its colours that a corpse loses. The rest shows who it was.</summary>
    const float Paleness = 0.8f;

    static readonly Color pale = Color.FromHex("e2e5f2");

    /// <summary>Draws a body beneath standing units, and fades its colours.</summary>
    /// <returns>the body's new material</returns>
    public static Material Apply(FigureRenderer body)
    {
        body.Object.Position = body.Object.Position with { Z = CorpseDepth };
        var material = CreateFadingMaterial(body.Object);
        body.Material = material;
        return material;
    }

    /// <summary>Creates a material that fades the colours of one body.</summary>
    public static Material CreateFadingMaterial(SceneObject owner)
    {
        var material = Material.CreateGrey(amount: 0, pale);
        Fade(material, Paleness, owner);
        return material;
    }

    /// <summary>Restores a corpse's colours before a unit rises from it.</summary>
    public static void RestoreColors(FigureRenderer body) => Fade(body.Material!, greyAmount: 0, body.Object);

    static void Fade(Material material, float greyAmount, SceneObject owner) =>
        Tweener.To(() => material.GreyAmount, share => material.GreyAmount = share, greyAmount, FadeSeconds).LinkedTo(owner);
}
