namespace Skelmoor;

/// <summary>The picture of a thing on the road, lifted as high as its depth asks.</summary>
static class ThingBody
{
    public static Animator AddTo(SceneObject thing, CreatureType type)
    {
        var container = new SceneObject("sprites", thing);
        container.Add<ApplySpriteOffsetY>();
        var body = new SceneObject("figure", container);
        var animator = body.Add(new Animator { Updating = Updating.FixedStep, Figure = Figures.Get(type.ToString()) });
        body.Add<FigureRenderer>();
        return animator;
    }
}
