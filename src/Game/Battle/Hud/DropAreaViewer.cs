namespace Skelmoor;

/// <summary>The marker on the road that goes with the pointer while something is being placed. Its colour tells whether it may land there.</summary>
public sealed class DropAreaViewer : Component, IFrame
{
    /// <param name="IconOffset">from the place on the road to the picture's foot</param>
    sealed record Target(string Picture, Vector2 IconOffset);

    const float FadeSeconds = 0.2f;

    /// <summary>Over everybody who stands there.</summary>
    const int OverAll = 2;

    static readonly Color VisibleIconColor = new(0, 1, 0);
    static readonly Color HiddenIconColor = new(1, 0, 0.12f);
    static readonly Color NotAvailableIconColor = new(0.63f, 0.63f, 0.63f);

    static readonly Target barrel = new("barrel_target_area", new(0, -15));
    static readonly Target circle = new("circle_target_area", new(0, -20));

    static readonly Dictionary<CreatureType, Target> targets = new()
    {
        [CreatureType.item_barrel] = barrel,
        [CreatureType.item_red_barrel] = barrel,
        [CreatureType.item_nitrogen] = barrel,
        [CreatureType.item_medkit] = circle,
        [CreatureType.item_molotov] = circle,
        [CreatureType.item_generator] = new("generator_target_area", new(2, -7)),
        [CreatureType.item_turret] = new("turret_target_area", new(-1, -12)),
    };

    SpriteRenderer icon = null!;
    Func<bool> canBuyCardFunction = static () => false;
    Vector3 clampedBattlePoint;
    float maxX;
    bool wasVisible;
    Motion? hideTween;

    public required Camera Camera { get; init; }

    /// <summary>The pointer is where it can land.</summary>
    public bool IsVisible { get; private set; }

    public static float MinX => GameController.DefaultBusBorderX;

    protected override void OnCreate()
    {
        icon = new SceneObject("icon", Object).Add(new SpriteRenderer { Order = OverAll });
        Object.Active = false;
    }

    /// <param name="canBuyCardFunction">whether it can be had now</param>
    public void Show(CreatureType type, Func<bool> canBuyCardFunction)
    {
        TweenUtils.KillAndNull(ref hideTween);
        this.canBuyCardFunction = canBuyCardFunction;
        SetType(type);
        wasVisible = false;
        Object.Active = true;
        Follow();
    }

    void SetType(CreatureType type)
    {
        var target = targets.GetValueOrDefault(type, circle);
        icon.Sprite = Assets.GetSprite("stage/" + target.Picture);
        icon.Object.Position = new Vector3(target.IconOffset, 0);
        maxX = GameController.DefaultBarricadeBorderX;
        // Somebody who jumps must land where his weapon still reaches the barricade.
        if (UnitsManager.IsAnyHumanPerson(type) && UnitsManager.Instance.GetCreature(type)?.Weapon is { } weapon)
            maxX = GameController.DefaultBarricadePositionX - (weapon.RangeRadius + weapon.OffsetX);
    }

    public Vector3 GetFinalPosition() => clampedBattlePoint;

    public void OnFrame()
    {
        if (hideTween != null)
            return;
        Follow();
        if (GameController.Instance.BattleState != GameController.BattleStateEnum.InProgress)
            Hide();
    }

    void Follow()
    {
        // A mouse hides nothing of the road.
        ScreenUtils.TouchPointToBattlePoint(
            Camera, Input.Pointer, correctForFinger: false, out clampedBattlePoint, out var point, MinX, maxX, battleY: 0);
        IsVisible = IsInZone(point);
        wasVisible |= IsVisible;
        icon.Tint = !canBuyCardFunction() ? NotAvailableIconColor : IsVisible ? VisibleIconColor : HiddenIconColor;
        Object.Position = new Vector3(clampedBattlePoint.X, ApplySpriteOffsetY.Get(clampedBattlePoint.Z), 0);
    }

    /// <summary>Whoever has been on the road once may stray farther from it.</summary>
    bool IsInZone(Vector3 point)
    {
        float aside = wasVisible ? 40 : 20;
        float beyond = wasVisible ? 70 : 50;
        return point.X >= MinX - aside && point.X <= maxX + aside
            && point.Z >= GameController.RoadMinZ - beyond && point.Z <= GameController.RoadMaxZ + beyond;
    }

    public void Hide()
    {
        if (!IsVisible)
        {
            if (hideTween == null)
                Object.Active = false;
            return;
        }
        IsVisible = false;
        hideTween = icon.TweenAlpha(0, FadeSeconds).On(TweenClock.Unscaled).TiedTo(Object).OnComplete(() =>
        {
            hideTween = null;
            Object.Active = false;
        });
    }
}
