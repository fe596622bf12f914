namespace Skelmoor;

/// <summary>How a corpse is told from the living: it is darker, and drawn beneath all who stand.</summary>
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

    /// <summary>A unit is about to rise from it.</summary>
    public static void Brighten(FigureRenderer body) => Shade(body, Color.White);

    /// <summary>Leaves the opacity alone, for the corpse may be fading.</summary>
    static void Shade(FigureRenderer body, Color goal) =>
        Motion.To(() => body.Tint, shade => body.Tint = shade.WithAlpha(body.Tint.A), goal, FadeSeconds).TiedTo(body.Object);
}
