using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// The small bar over a unit, or the big one over a base: a row for health, and one for the shield that takes hits first. A row is divided
/// if several parts share the hits, such as the plates of the bus. The bar is hidden after a second at full health.
/// </summary>
public sealed partial class FxHealthBar : BaseBattleUI
{
    /// <summary>Reasons for showing a change at once, without a flash.</summary>
    public enum NoAnimationReasons { None, Undead, Preparing, Special }

    const float FadeDuration = 0.1f;

    /// <summary>Seconds until a bar at full health is hidden. At once, it would blink over somebody who is hurt and healed in turn.</summary>
    const float HideDelay = 1;

    const float SmallWidth = 20, BigWidth = 60;

    readonly List<BarPartInfo> health = [];
    readonly List<BarPartInfo> shield = [];
    readonly HashSet<HealthPoints> observed = [];
    bool isHealthVisible, isShieldVisible;
    float healthAlpha, shieldAlpha;
    Tween? healthTween, shieldTween;
    RoutineHandle? delayedHiding;
    bool hiddenByPreparing, hiddenBySpecial;
    float width;

    /// <summary>The reasons that apply now. While there is any, changes are shown without a flash.</summary>
    public HashSet<NoAnimationReasons> NoAnimationFlags { get; } = [];
    public bool ShowHealthWhenFull { get; set; }

    /// <summary>Whether the row of health is visible or fading in.</summary>
    public bool IsHealthVisible => isHealthVisible;
    public bool IsShieldVisible => isShieldVisible;
    internal IReadOnlyList<BarPartInfo> ShieldParts => shield;
    internal IReadOnlyList<BarPartInfo> HealthParts => health;

    /// <summary>When the health last changed, in fixed time.</summary>
    public double LastChangeTime { get; private set; } = double.MinValue;

    /// <summary>When <see cref="CrowdSigns"/> last showed or hid the bar, in fixed time; null while the unit needs no bar.</summary>
    public double? VisibilityTime { get; set; }

    /// <summary>Whether this is the bar of a base or a boss.</summary>
    public bool IsBig => width == BigWidth;

    /// <summary>Whether this is the bar of one of the player's enemies.</summary>
    public bool IsEnemy { get; init; }

    /// <summary>Whether the bar stays hidden, because the unit isn't ready for the fight yet.</summary>
    public bool HiddenByPreparing
    {
        get => hiddenByPreparing;
        set
        {
            hiddenByPreparing = value;
            RefreshImmediately(NoAnimationReasons.Preparing);
        }
    }

    /// <summary>Whether the bar is hidden during a special action, when it would float in mid-air.</summary>
    public bool HiddenBySpecial
    {
        get => hiddenBySpecial;
        set
        {
            if (hiddenBySpecial == value)
                return;

            hiddenBySpecial = value;
            RefreshImmediately(NoAnimationReasons.Special);
        }
    }

    /// <summary>Sets up the default bar: a unit's health, and its shield.</summary>
    public void Init(HealthPoints hp, bool big, bool isLeftPVPTeamUnit = false) =>
        Init([hp], [hp], HealthPoints.ValueType.HP, HealthPoints.ValueType.Shield, big, isLeftPVPTeamUnit);

    /// <summary>Sets up a bar with one segment for each of these parts, such as the plates of the bus.</summary>
    /// <param name="shieldBarLogicalType">what the shield's row shows: HP for the bus, whose plates have health but no shield</param>
    public void Init(
        IReadOnlyList<HealthPoints> healthBarParts, IReadOnlyList<HealthPoints> shieldBarParts,
        HealthPoints.ValueType healthBarLogicalType, HealthPoints.ValueType shieldBarLogicalType, bool big, bool isLeftPVPTeamUnit = false)
    {
        Order = BattleEffects.BarsOrder;
        width = big ? BigWidth : SmallWidth;

        var color = IsEnemy ? EnemyHealthColor : humanHealthColor;
        if (isLeftPVPTeamUnit)
            color = ArenaLeftColor;

        AddParts(health, healthBarParts, healthBarLogicalType, color);
        AddParts(shield, shieldBarParts, shieldBarLogicalType, shieldColor);

        foreach (var part in health.Concat(shield))
        {
            if (observed.Add(part.HP))
                part.HP.Changed += OnHealthChanged;
        }
    }

    /// <summary>Fills a row with segments, separated by gaps. The width of each depends on its share of the maximum points.</summary>
    void AddParts(List<BarPartInfo> row, IReadOnlyList<HealthPoints> points, HealthPoints.ValueType logicalType, Color color)
    {
        float room = width - 2 * Border - Gap * (points.Count - 1);
        int sum = points.Sum(it => it.GetMaxValue(logicalType));
        foreach (var hp in points)
        {
            // A shield may be added later, and needs room then.
            float share = sum == 0 ? 1f / points.Count : (float)hp.GetMaxValue(logicalType) / sum;
            var part = new BarPartInfo(hp, logicalType, share * room, color);
            part.RefreshBarPart(animate: false);
            row.Add(part);
        }
    }

    protected override void OnStart() => RefreshBar();

    /// <summary>Changes the colour of the health, for example when the unit is poisoned.</summary>
    public void ChangeDefaultColor(Color color)
    {
        foreach (var part in health)
            part.DefaultColor = color;
    }

    void RefreshImmediately(NoAnimationReasons reason)
    {
        // If the flag was already set, its owner removes it.
        bool isNew = NoAnimationFlags.Add(reason);
        RefreshBar();
        if (isNew)
            NoAnimationFlags.Remove(reason);
    }

    void OnHealthChanged()
    {
        LastChangeTime = Clock.Fixed;
        RefreshBar();
    }

    public void RefreshBar()
    {
        if (!GameController.Instance.Exists() || hiddenByPreparing)
            return;

        bool animate = NoAnimationFlags.Count == 0;
        Refresh(health, animate);
        RefreshLabel();

        bool isShieldEmpty = shield.TrueForAll(it => it.IsEmpty);
        if (!isShieldEmpty)
            Refresh(shield, animate);

        if (health.TrueForAll(it => it.IsEmpty))
        {
            Hide();
            return;
        }

        bool showsShield = !isShieldEmpty && !hiddenBySpecial;
        bool isFull = health.TrueForAll(it => it.IsMax);
        bool needsHealthRow = showsShield || !isFull || ShowHealthWhenFull;
        bool showsHealth = needsHealthRow && !hiddenBySpecial;
        if (isHealthVisible && !needsHealthRow && !hiddenBySpecial)
        {
            // Further healing doesn't extend the delay. It also passes while people are placed and time is stopped.
            delayedHiding ??= Timing.CallDelayed(HideDelay, ToggleHealth, Object, Segment.Realtime);
        }
        else
        {
            Timing.KillAndNull(ref delayedHiding);
            if (showsHealth != isHealthVisible)
                ToggleHealth();
        }

        if (showsShield != isShieldVisible)
            ToggleRow(ref isShieldVisible, ref shieldTween, () => shieldAlpha, value => shieldAlpha = value);
    }

    static void Refresh(List<BarPartInfo> row, bool animate)
    {
        foreach (var part in row)
            part.RefreshBarPart(animate);
    }

    void ToggleHealth() => ToggleRow(ref isHealthVisible, ref healthTween, () => healthAlpha, value => healthAlpha = value);

    /// <summary>Shows a hidden row, or hides a visible one.</summary>
    static void ToggleRow(ref bool isVisible, ref Tween? tween, Func<float> get, Action<float> set)
    {
        isVisible = !isVisible;
        tween?.Kill();
        // Bars also appear while people are placed and time is stopped.
        tween = Tweener.To(get, set, isVisible ? 1 : 0, FadeDuration).On(TweenClock.Unscaled);
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        foreach (var part in health.Concat(shield))
            part.StopFlash();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        healthTween?.Kill();
        shieldTween?.Kill();

        foreach (var hp in observed)
            hp.Changed -= OnHealthChanged;
    }
}
