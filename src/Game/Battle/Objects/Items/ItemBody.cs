namespace Skelmoor;

/// <summary>The picture of an item on the road, raised by its depth.</summary>
static class ItemBody
{
    const float ShakeSeconds = 0.3f, ShakeStrength = 0.6f;

    public static Animator AddTo(SceneObject item, CreatureType type) => AddTo(item, type.ToString());

    public static Animator AddTo(SceneObject item, string figure)
    {
        var container = new SceneObject("sprites", item);
        container.Add<ApplySpriteOffsetY>();

        var body = new SceneObject("figure", container);
        var animator = body.Add(new Animator { UpdateMode = UpdateMode.FixedStep, Figure = Figures.Get(figure) });
        body.Add<FigureRenderer>();
        return animator;
    }

    /// <summary>Shows and plays the impact of something heavy on the road.</summary>
    public static void ShowLanding(Vector3 position)
    {
        SoundManager.TryPlayAt<SoundsBattle>(position, it => it.BarrelHit());
        var effects = GameController.Instance.BattleEffects;
        effects.SpawnDust(position);
        effects.Shaker?.ShakeOnGroundHit(ShakeSeconds, ShakeStrength);
    }
}
