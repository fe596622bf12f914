namespace Skelmoor;

/// <summary>The picture of a thing on the road, lifted as high as its depth asks.</summary>
static class ThingBody
{
    public static Animator AddTo(SceneObject thing, CreatureType type)
    {
        var container = new SceneObject("sprites", thing);
        container.Add<ApplySpriteOffsetY>();
        var body = new SceneObject("figure", container);
        var figure = Figures.Get(type.ToString());
        var animator = body.Add(new Animator { Updating = Updating.FixedStep, Figure = figure });
        // Who still moves in another's clothes looks better in his own still picture.
        if (figure.IsBorrowed && Assets.TryGetSprite("items/" + type, out var sprite))
            body.Add(new SpriteRenderer { Sprite = sprite });
        else
            body.Add<FigureRenderer>();
        return animator;
    }
}
