namespace Skelmoor;

/// <summary>A speech balloon over a unit's head. Units let each other finish, so a new line has to wait a few seconds.</summary>
public sealed class FxBalloon : Component, ILateFrameHandler
{
    public const float BalloonHideTimeSec = 0.25f;

    const float MinLifeTimeSec = 2, DefaultInterval = 3;
    const float Width = 104, NormalHeight = 28, MaxHeight = 62, BarClearance = 70;

    /// <summary>Height of the balloon's tip over the speaker's health bar.</summary>
    const float GapAboveBar = 6;

    /// <summary>In a crowd of this size, including the speaker, there is no small talk.</summary>
    const int CrowdSize = 8;
    const float CrowdRadius = 50;

    CanvasGroup canvasGroup = null!;
    TextV2 text = null!;
    Tween? sequence;

    public string Text
    {
        get => text.Text;
        set => text.Text = value;
    }

    /// <summary>Seconds for which the balloon is fully visible, so that the whole line can be read.</summary>
    public float BalloonLifeTimeSec => Math.Max(MinLifeTimeSec, ReadingTime.GetSeconds(Text));
    public float BalloonFullLifeTimeSec => BalloonLifeTimeSec + 2 * BalloonHideTimeSec;

    public UnitReplics.ReplicType ReplicType { get; private set; }

    /// <summary>Whether the balloon is fading or has faded out.</summary>
    public bool BalloonHidden { get; private set; }

    /// <summary>Seconds from one line to the next in a battle.</summary>
    internal static float BalloonSpawnInterval =>
        GameController.Instance.BattleMode.IsTalkative ? BattleParams.Instance.PVPReplicsCooldown : DefaultInterval;

    /// <param name="ignoreCooldown">whether the line can't wait for the last one to finish</param>
    public static bool CanSpawnBalloon(bool ignoreCooldown)
    {
        var battle = GameController.Instance;
        if (!BattleEffects.IsShown || !battle.Exists() || !battle.IsInProgress)
            return false;

        return ignoreCooldown || Clock.HasReached(battle.BattleEffects.LastBalloonSpawnTime + BalloonSpawnInterval);
    }

    /// <summary>
    /// Whether small talk is possible now: it hides no balloon, face or base's bar, the speaker isn't in a crush, and no such line was
    /// said recently.
    /// </summary>
    public static bool CanMakeSmallTalk(CommonUnitBehaviour speaker, UnitReplics.ReplicType replicType)
    {
        var battle = GameController.Instance;
        float tipY = ApplySpriteOffsetY.Get(speaker.XZ.Y) + speaker.SpawnBarOffset + GapAboveBar;
        // Wider than the balloon, because the speaker may keep walking.
        var area = Bounds.FromCenter(new Vector2(speaker.XZ.X, tipY + MaxHeight / 2), new Vector2(Width + 2 * BarClearance, MaxHeight));
        if (!battle.BattleEffects.Balloons.IsFree(area) || IsInCrowd(speaker))
            return false;

        var textArea = new Bounds(speaker.XZ.X - Width / 2, tipY, speaker.XZ.X + Width / 2, tipY + NormalHeight);
        if (!battle.BattleEffects.Faces.IsFree(textArea) || battle.BattleEffects.Chatter.IsOnCooldown(replicType))
            return false;

        return !CoversBarOf(battle.LeftTeam.Base) && !CoversBarOf(battle.RightTeam.Base);

        bool CoversBarOf(CommonBaseBehaviour? it) =>
            it?.HealthBar is { } bar && bar.Exists() && area.Contains(bar.Object.World.Translation);
    }

    static bool IsInCrowd(CommonUnitBehaviour speaker)
    {
        int nearbyCount = 0;
        foreach (var it in GameController.Instance.UnitRegister.Units)
        {
            if (it is CommonUnitBehaviour { IsDead: false } && MathF.Abs(it.XZ.X - speaker.XZ.X) < CrowdRadius)
                nearbyCount++;
        }

        return nearbyCount >= CrowdSize;
    }

    /// <summary>The largest area that a balloon can cover on the screen at this position.</summary>
    internal Bounds MaxScreenArea =>
        Bounds.FromCenter(Object.World.Translation + new Vector2(0, MaxHeight / 2), new Vector2(Width, MaxHeight));

    /// <summary>The area that this balloon covers, without its tip.</summary>
    internal Bounds Bubble
    {
        get
        {
            var bubble = text.Object.Parent.Rect;
            var low = bubble.ToWorld(Vector2.Zero);
            var high = bubble.ToWorld(Vector2.One);
            return new Bounds(low.X, low.Y, high.X, high.Y);
        }
    }

    public void OnLateFrame() => GameController.Instance.BattleEffects.Balloons.HideIfOverlapping(this);

    public static FxBalloon? Spawn(CommonUnitBehaviour speaker, string line, UnitReplics.ReplicType replicType) =>
        Spawn(speaker.BattleUnit.SpriteContainer, new Vector3(0, speaker.SpawnBarOffset + GapAboveBar, -0.02f), line, replicType);

    /// <param name="position">position of the balloon's tip, relative to the parent</param>
    public static FxBalloon? Spawn(SceneObject parent, Vector3 position, string line, UnitReplics.ReplicType replicType)
    {
        if (!BattleEffects.CanShowOn(parent))
            return null;

        GameController.Instance.BattleEffects.LastBalloonSpawnTime = Clock.Fixed;

        var container = new SceneObject("balloon", parent);
        container.Add(new Canvas { IsWorldSpace = true, Order = BattleEffects.BalloonsOrder });
        container.Rect.SizeDelta = Vector2.Zero;
        container.Position = position;

        var text = container.AddBalloon(line, Corners.CornerType.Bottom, Width);
        return container.Add(new FxBalloon { text = text, ReplicType = replicType });
    }

    protected override void OnCreate()
    {
        GameController.Instance.BattleEffects.Balloons.Add(this);
        canvasGroup = Object.Add(new CanvasGroup { Opacity = 0, BlocksRaycasts = false });
        sequence = new Sequence()
            .Append(canvasGroup.TweenOpacity(1, BalloonHideTimeSec))
            .AppendInterval(BalloonLifeTimeSec)
            .OnComplete(BalloonHide)
            .LinkedTo(Object);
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
