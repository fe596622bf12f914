namespace Skelmoor;

/// <summary>A speech balloon over a unit's head. Units let each other finish, so a new line has to wait a few seconds.</summary>
public sealed class FxBalloon : Component, ILate
{
    public const float BalloonLifeTimeSec = 2, BalloonHideTimeSec = 0.25f;
    public const float BalloonFullLifeTimeSec = BalloonLifeTimeSec + 2 * BalloonHideTimeSec;

    const float UsualInterval = 3;
    const float Width = 104, UsualHeight = 28, Tallest = 62, ClearOfBars = 70;

    /// <summary>Height of its tip over the speaker's health bar.</summary>
    const float OverBar = 6;

    /// <summary>In a crowd of this size, including the speaker, there is no small talk.</summary>
    const int Crush = 8;
    const float CrushReach = 50;

    CanvasGroup canvasGroup = null!;
    TextV2 text = null!;
    Tween? sequence;

    public string Text
    {
        get => text.Text;
        set => text.Text = value;
    }

    public UnitReplics.ReplicType ReplicType { get; private set; }

    /// <summary>Whether it is fading or has faded out.</summary>
    public bool BalloonHidden { get; private set; }

    static float BalloonSpawnInterval =>
        GameController.Instance.BattleMode.IsTalkative ? BattleParams.Instance.PVPReplicsCooldown : UsualInterval;

    /// <param name="ignoreCooldown">whether the line can't wait for the last one to finish</param>
    public static bool CanSpawnBalloon(bool ignoreCooldown)
    {
        var battle = GameController.Instance;
        if (!BattleEffects.IsShown || !battle.Exists() || battle.BattleState != GameController.BattleStateEnum.InProgress)
            return false;
        return ignoreCooldown || Clock.Fixed >= battle.BattleEffects.LastBalloonSpawnTime + BalloonSpawnInterval - Clock.Rounding;
    }

    /// <summary>
    /// Whether small talk is possible now: it hides no balloon, face or base's bar, the speaker isn't in a crush, and no such line was
    /// said recently.
    /// </summary>
    public static bool IsFreeForSmallTalk(CommonUnitBehaviour speaker, UnitReplics.ReplicType replicType)
    {
        var battle = GameController.Instance;
        float tip = ApplySpriteOffsetY.Get(speaker.XZ.Y) + speaker.SpawnBarOffset + OverBar;
        // The speaker may keep walking.
        var room = Area.Around(new Vector2(speaker.XZ.X, tip + Tallest / 2), new Vector2(Width + 2 * ClearOfBars, Tallest));
        if (!battle.BattleEffects.Balloons.IsFree(room) || IsInCrush(speaker))
            return false;
        var words = new Area(speaker.XZ.X - Width / 2, tip, speaker.XZ.X + Width / 2, tip + UsualHeight);
        if (!battle.BattleEffects.Faces.IsFree(words) || battle.BattleEffects.Chatter.IsResting(replicType))
            return false;
        return !CoversBarOf(battle.LeftTeam.Base) && !CoversBarOf(battle.RightTeam.Base);

        bool CoversBarOf(CommonBaseBehaviour? it) =>
            it?.HealthBar is { } bar && bar.Exists() && room.Contains(bar.Object.World.Translation);
    }

    static bool IsInCrush(CommonUnitBehaviour speaker)
    {
        int near = 0;
        foreach (var it in GameController.Instance.UnitRegister.Units)
        {
            if (it is CommonUnitBehaviour { IsDead: false } && MathF.Abs(it.XZ.X - speaker.XZ.X) < CrushReach)
                near++;
        }
        return near >= Crush;
    }

    /// <summary>The largest area that a balloon can cover on the screen at this position.</summary>
    internal Area Room => Area.Around(Object.World.Translation + new Vector2(0, Tallest / 2), new Vector2(Width, Tallest));

    /// <summary>The area that this balloon covers, without its tip.</summary>
    internal Area Bubble
    {
        get
        {
            var bubble = text.Object.Parent.Rect;
            var (low, high) = (bubble.ToWorld(Vector2.Zero), bubble.ToWorld(Vector2.One));
            return new Area(low.X, low.Y, high.X, high.Y);
        }
    }

    public void OnLate() => GameController.Instance.BattleEffects.Balloons.MakeWay(this);

    public static FxBalloon? Spawn(CommonUnitBehaviour speaker, string line, UnitReplics.ReplicType replicType) =>
        Spawn(speaker.BattleUnit.SpriteContainer, new Vector3(0, speaker.SpawnBarOffset + OverBar, -0.02f), line, replicType);

    /// <param name="at">position of its tip, relative to the parent</param>
    public static FxBalloon? Spawn(SceneObject parent, Vector3 at, string line, UnitReplics.ReplicType replicType)
    {
        if (!BattleEffects.IsShownOn(parent))
            return null;
        GameController.Instance.BattleEffects.LastBalloonSpawnTime = Clock.Fixed;
        var place = new SceneObject("balloon", parent);
        place.Add(new Canvas { IsInWorld = true, Order = BattleEffects.BalloonsOrder });
        place.Rect.SizeDelta = Vector2.Zero;
        place.Position = at;
        var balloon = place.Add(new FxBalloon { ReplicType = replicType });
        balloon.text = place.AddBalloon(line, Corners.CornerType.Bottom, Width);
        return balloon;
    }

    protected override void OnCreate()
    {
        GameController.Instance.BattleEffects.Balloons.Add(this);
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
