namespace Skelmoor;

/// <summary>A distant crow on a pole or a tree. It is part of the scenery, so nothing on the road scares it away.</summary>
static class BackgroundCrow
{
    const float Size = 0.8f;

    static readonly Color dusk = Color.FromHex("2c2236d9");

    /// <summary>The parts of the figure to draw: all except the shadow.</summary>
    static readonly HashSet<string> parts = ["legs", "body", "head", "folded"];

    public static void Create(SceneObject layer, Vector2 position, int order)
    {
        var crow = new SceneObject("crow", layer) { Position = new Vector3(position, -1), Scale = new Vector2(Size) };
        crow.Add(new Animator { Figure = Figures.Get("crow"), Speed = GameRandom.GetFloat(0.5f, 0.8f) })
            .Play(ClipData.Hash(ClipData.CrowIdle), GameRandom.Shared.NextSingle());
        crow.Add(new FigureRenderer { Parts = parts, Order = order, Mix = dusk });
    }
}
