namespace Skelmoor;

/// <summary>Makes corpses pale, and draws them beneath all who stand, so that they can be told from the living.</summary>
static class CorpseLook
{
    /// <summary>Added to its depth, this is behind the far edge of the road and still before the shadows.</summary>
    const float UnderEverybody = 100;

    const float FadeSeconds = 0.6f;

    /// <summary>The share of its colours that a corpse loses. What is left tells who lies there.</summary>
    const float Paleness = 0.8f;

    static readonly Color pale = Color.FromHex("e2e5f2");

    /// <summary>Draws a body beneath all who stand, and lets its colours fade.</summary>
    /// <returns>what it is drawn with from now on</returns>
    public static Material Pale(FigureRenderer body)
    {
        body.Object.Position = body.Object.Position with { Z = UnderEverybody };
        var look = MakePale(body.Object);
        body.Material = look;
        return look;
    }

    /// <summary>Makes a material in which the colours of one body fade away.</summary>
    public static Material MakePale(SceneObject remains)
    {
        var look = Material.Grey(0, pale);
        Fade(look, Paleness, remains);
        return look;
    }

    /// <summary>Gives a corpse its colours back, because a unit is about to rise from it.</summary>
    public static void Revive(FigureRenderer body) => Fade(body.Material!, 0, body.Object);

    static void Fade(Material look, float goal, SceneObject remains) =>
        Motion.To(() => look.GreyAmount, share => look.GreyAmount = share, goal, FadeSeconds).TiedTo(remains);
}
