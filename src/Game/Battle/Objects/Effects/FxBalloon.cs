namespace Skelmoor;

/// <summary>What somebody says, over his head. They let each other finish: a new line waits some seconds for the last one.</summary>
public sealed class FxBalloon : Component
{
    const float BalloonSpawnInterval = 3;
    const float BalloonLifeTimeSec = 2, BalloonHideTimeSec = 0.25f;
    const float Width = 86;

    /// <summary>Before all bars and numbers.</summary>
    const int OverAll = 3;

    static double lastBalloonSpawnTime = double.MinValue;

    CanvasGroup canvasGroup = null!;
    Tween? sequence;

    public UnitReplics.ReplicType ReplicType { get; private set; }

    /// <summary>It fades or has faded.</summary>
    public bool BalloonHidden { get; private set; }

    static float Interval =>
        GameController.Settings.Mode == GameController.Mode.PvP ? BattleParams.Instance.PVPReplicsCooldown : BalloonSpawnInterval;

    /// <param name="ignoreCooldown">this can't wait</param>
    public static bool CanSpawnBalloon(bool ignoreCooldown)
    {
        if (!BattleEffects.IsShown || !ignoreCooldown && Clock.Fixed < lastBalloonSpawnTime + Interval)
            return false;
        return GameController.Instance.Exists() && GameController.Instance.BattleState == GameController.BattleStateEnum.InProgress;
    }

    public static FxBalloon? Spawn(CommonUnitBehaviour speaker, string line, UnitReplics.ReplicType replicType)
    {
        if (!BattleEffects.IsShown)
            return null;
        lastBalloonSpawnTime = Clock.Fixed;
        var place = new SceneObject("balloon", speaker.BattleUnit.SpriteContainer) { Position = new Vector3(0, speaker.SpawnBarOffset, -0.02f) };
        place.Add(new Canvas { IsInWorld = true, Order = OverAll });
        var balloon = place.Add(new FxBalloon { ReplicType = replicType });
        place.AddBalloon(line, Corners.CornerType.Bottom, Width);
        return balloon;
    }

    protected override void OnCreate()
    {
        canvasGroup = Object.Add(new CanvasGroup { Opacity = 0, CatchesPointer = false });
        sequence = new Sequence()
            .Append(canvasGroup.TweenOpacity(1, BalloonHideTimeSec))
            .AppendInterval(BalloonLifeTimeSec)
            .OnComplete(BalloonHide)
            .TiedTo(Object);
    }

    public void BalloonHide()
    {
        if (BalloonHidden)
            return;
        BalloonHidden = true;
        sequence?.Kill();
        canvasGroup.TweenOpacity(0, BalloonHideTimeSec).OnComplete(Object.Destroy);
    }
}
