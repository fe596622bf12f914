namespace Skelmoor;

/// <summary>How a corpse is told from the living: it is pale, whatever its complexion was, and drawn beneath all who stand.</summary>
static class CorpseLook
{
    /// <summary>Added to its depth, this is behind the far edge of the road and still before the shadows.</summary>
    const float UnderEverybody = 100;

    const float FadeSeconds = 0.6f;

    /// <summary>The share of its colours that a corpse loses. What is left tells who lies there.</summary>
    const float Paleness = 0.8f;

    static readonly Color pale = Color.FromHex("e2e5f2");

    /// <returns>what it is drawn with from now on</returns>
    public static Material Pale(FigureRenderer body)
    {
        body.Object.Position = body.Object.Position with { Z = UnderEverybody };
        return body.Material = MakePale(body.Object);
    }

    /// <summary>For all that is left of one body: its colours fade away.</summary>
    public static Material MakePale(SceneObject remains)
    {
        var look = Material.Grey(0, pale);
        Fade(look, Paleness, remains);
        return look;
    }

    /// <summary>A unit is about to rise from it, and it regains its colours.</summary>
    public static void Revive(FigureRenderer body) => Fade(body.Material!, 0, body.Object);

    static void Fade(Material look, float goal, SceneObject remains) =>
        Motion.To(() => look.GreyAmount, share => look.GreyAmount = share, goal, FadeSeconds).TiedTo(remains);
}
