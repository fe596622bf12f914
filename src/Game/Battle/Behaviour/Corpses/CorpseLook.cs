namespace Skelmoor;

/// <summary>How a body on the road is told from the living: it loses its light, and everybody who stands walks over it.</summary>
static class CorpseLook
{
    /// <summary>Added to its depth, this is behind the far edge of the road and still before the shadows.</summary>
    const float UnderEverybody = 100;

    const float FadeSeconds = 0.6f;

    static readonly Color dim = Color.FromHex("7f7690");

    public static void Dim(FigureRenderer body)
    {
        body.Object.Position = body.Object.Position with { Z = UnderEverybody };
        Shade(body, dim);
    }

    /// <summary>Somebody is about to get up from it.</summary>
    public static void Brighten(FigureRenderer body) => Shade(body, Color.White);

    /// <summary>Its opacity is left to whoever fades it.</summary>
    static void Shade(FigureRenderer body, Color goal) =>
        Motion.To(() => body.Tint, shade => body.Tint = shade.WithAlpha(body.Tint.A), goal, FadeSeconds).TiedTo(body.Object);
}
