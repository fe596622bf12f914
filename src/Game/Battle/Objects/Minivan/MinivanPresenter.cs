namespace Skelmoor;

/// <summary>The picture of a minivan, with the electrified bats that are its shield, and a plate with its owner's name.</summary>
public sealed class MinivanPresenter : Component
{
    /// <summary>In a larger shield, each bat represents several points.</summary>
    const int MaxBats = 7;

    /// <summary>The plate's position, over the bonnet, because in a small window only the front of the van is visible.</summary>
    const float PlateX = 50, PlateY = 124;

    static readonly int dischargeClip = ClipData.Hash("Discharge");

    readonly List<SceneObject> bats = [];
    SceneObject body = null!;
    Animator rollingAnimator = null!, electricity = null!;
    Tween? touch;
    int? fullShield;

    public required UnitTeam Team { get; init; }
    public FigureRenderer CarcassSprite { get; private set; } = null!;

    /// <summary>Whether the minivan is a wreck, which never moves again.</summary>
    public bool IsBroken { get; private set; }

    protected override void OnCreate()
    {
        body = new SceneObject("body", Object) { Scale = new Vector2(Spawner.TeamToDir(Team), 1) };
        rollingAnimator = AddFigure(Team == UnitTeam.Left ? "minivan" : "minivan_enemy", depth: 0);
        CarcassSprite = rollingAnimator.Object.Require<FigureRenderer>();
        electricity = AddFigure("fxMinivanDischarge", depth: -0.02f);
    }

    Animator AddFigure(string name, float depth)
    {
        var container = new SceneObject(name, body) { Position = new Vector3(0, 0, depth) };
        var animator = container.Add(new Animator { Figure = Figures.Get(name) });
        container.Add<FigureRenderer>();
        animator.Play(ClipData.HashIdle);
        return animator;
    }

    public void StartRolling() => Play(ClipData.HashMove);

    public void StopRolling() => Play(ClipData.HashIdle);

    void Play(int state)
    {
        if (!IsBroken && rollingAnimator.State != state)
            rollingAnimator.Play(state);
    }

    /// <summary>Makes the body bounce once, unless it is already moving.</summary>
    public void StartRollingTouch()
    {
        if (touch != null || rollingAnimator.State != ClipData.HashIdle)
            return;

        touch = new Sequence()
            .Append(body.TweenY(2, 0.08f))
            .Append(body.TweenY(0, 0.3f).WithEase(Ease.OutBounce))
            .OnKill(() => touch = null);
    }

    public void Break()
    {
        Play(ClipData.HashDeath);
        IsBroken = true;
    }

    /// <summary>Shows bats in proportion to the shield.</summary>
    /// <param name="amount">remaining points; the first call sets the maximum</param>
    public void OnShieldChanged(int amount)
    {
        if (fullShield == null)
        {
            fullShield = amount;
            AddBats(Math.Min(amount, MaxBats));
        }
        else
        {
            electricity.Play(dischargeClip);
        }

        // Rounded up, so that the last point of the shield still has a bat.
        int visibleBats = (int)MathF.Ceiling((float)(bats.Count * amount) / fullShield.Value);
        for (int i = 0; i < bats.Count; i++)
            bats[i].Active = i < visibleBats;
    }

    void AddBats(int count)
    {
        for (int i = 0; i < count; i++)
        {
            var bat = new SceneObject("bat", body) { Position = new Vector3(58 - 3 * i, 20 + 4 * i, 0.01f), Angle = 12 * i - 92 };
            bat.Add(new SpriteRenderer { Sprite = Assets.GetSprite("events/cricket-bat") });
            bat.Add(new ElectricSpear { Tip = new Vector2(0, 20) });
            bats.Add(bat);
        }
    }

    /// <summary>Shows the owner's name and the badge of his rank.</summary>
    public void InitPVP(string nickname, int rank)
    {
        const float maxNameWidth = 110;
        if (!BattleEffects.IsShown)
            return;

        float center = PlateX * Spawner.TeamToDir(Team);
        var plate = new SceneObject("plate", Object);
        plate.Add(new Canvas { IsWorldSpace = true, Order = BattleEffects.BalloonsOrder });
        plate.Rect.SizeDelta = Vector2.Zero;
        plate.Position = new Vector3(center, PlateY, 0);

        var name = plate.AddCaption(nickname, TextAnchor.MiddleCenter, 0, 0, maxNameWidth, size: 12);
        if (!Assets.TryGetSprite($"league/rank-{rank}", out var badge))
            return;

        float nameWidth = Math.Min(maxNameWidth, name.PreferredWidth * name.Object.Scale.X);
        float x = center - nameWidth / 2 - 10;
        new SceneObject("rank", Object) { Position = new Vector3(x, PlateY, -0.03f), Scale = new Vector2(0.6f) }
            .Add(new SpriteRenderer { Sprite = badge });
    }
}
