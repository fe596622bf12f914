namespace Skelmoor;

/// <summary>
/// The marker that follows the pointer over the road while something is being placed: green where it may land, crossed out elsewhere.
/// </summary>
public sealed class DropAreaViewer : Component, IFrameHandler
{
    const float FadeSeconds = 0.2f;

    /// <summary>Height of the pointer above the landing place, so that items dropped on a unit's body hit that unit.</summary>
    public const float PointerHeight = 14;

    const int IconOrder = 2;

    static readonly Color VisibleIconColor = Color.FromHex("b4e04e");
    static readonly Color HiddenIconColor = Color.FromHex("e2503a");
    static readonly Color NotAvailableIconColor = Color.FromHex("a89a9a");

    /// <summary>In units per second, along the road and across it.</summary>
    static readonly Vector2 keyboardSpeed = new(240, 150);

    static readonly DropMarker parachutistMarker = new("unit_target_area", new(0, -10));
    static readonly DropMarker grenadeMarker = new("grenade_target_area", new(0, -20));

    SpriteRenderer icon = null!;
    SpriteRenderer sign = null!;
    SpriteRenderer noDropIcon = null!;
    Func<bool> canBuyCardFunction = () => false;

    /// <summary>The landing place, which is always on the road, even if the pointer isn't.</summary>
    Vector3 clampedBattlePoint;

    /// <summary>Height above the road at which the player aims: see <see cref="DropMarker"/>.</summary>
    float battleY;

    /// <summary>Whether the pointer has been on the road since the marker appeared.</summary>
    bool wasVisible;
    Tweener? hideTween;

    /// <summary>The pointer's position while the keys move the marker; null while the pointer moves it.</summary>
    Vector2? idlePointer;

    public required Camera Camera { get; init; }

    /// <summary>The view of the road, which doesn't scroll while something is placed.</summary>
    public required ScrollBattle Scroll { get; init; }

    /// <summary>Whether the marker stays green and in place, for something that is about to land there.</summary>
    public bool ManualMode { get; set; }

    /// <summary>Whether the pointer is on the road or close enough to it.</summary>
    public bool IsVisible { get; private set; }

    public static float MinZ => GameController.RoadMinZ;
    public static float MaxZ => GameController.RoadMaxZ;
    public static float MinX => GameController.DefaultBusBorderX;
    public float MaxX { get; private set; } = GameController.DefaultBarricadeBorderX;

    protected override void OnCreate()
    {
        icon = new SceneObject("icon", Object).Add(new SpriteRenderer { Order = IconOrder });
        sign = new SceneObject("sign", Object).Add(new SpriteRenderer { Order = IconOrder + 1 });
        noDropIcon = new SceneObject("strike", Object) { Position = new Vector3(0, PointerHeight, 0), Scale = new Vector2(1.6f) }
            .Add(new SpriteRenderer { Order = IconOrder + 2, Sprite = Assets.GetSprite("ui/glyph-off") });
        BattleDebugEffects.ShowForDropArea(default, Object, autoKill: false, Color.FromHex("808080"));
        Object.Active = false;
    }

    /// <summary>Shows the marker under the pointer.</summary>
    /// <param name="canBuyCardFunction">whether the item can be bought right now</param>
    public void Show(CreatureType type, Func<bool> canBuyCardFunction)
    {
        idlePointer = null;
        Appear(type, canBuyCardFunction);
    }

    /// <summary>Shows the marker in the middle of the road, for the arrow keys to move. The mouse takes over when it moves.</summary>
    public void ShowForKeys(CreatureType type, Func<bool> canBuyCardFunction)
    {
        idlePointer = Input.PointerPosition;
        clampedBattlePoint = new Vector3(0, 0, GameController.RoadMiddleZ);
        Appear(type, canBuyCardFunction);
    }

    void Appear(CreatureType type, Func<bool> canBuy)
    {
        TweenUtils.KillAndNull(ref hideTween);
        canBuyCardFunction = canBuy;
        SetType(type);
        wasVisible = false;
        Object.Active = true;

        if (ManualMode)
            Paint(VisibleIconColor);
        else
            UpdatePosition(Input.PointerPosition);
    }

    void SetType(CreatureType type)
    {
        MaxX = GameController.DefaultBarricadeBorderX;

        var marker = type == XRayManager.Grenade ? grenadeMarker : UnitsManager.GetTraits(type).DropMarker;
        if (marker == null)
        {
            if (!UnitsManager.IsSpawnedByDropArea(type) || !UnitsManager.IsAnyHumanPerson(type))
                throw new InvalidOperationException($"{type} isn't dropped on the road.");

            marker = parachutistMarker;

            // The unit must land where its weapon can reach the barricade.
            var weapon = UnitsManager.GetTemplate(type).Weapon!;
            MaxX = GameController.BarricadePosition.X - (weapon.RangeRadius + weapon.OffsetX);
        }

        battleY = marker.BattleY;
        icon.Sprite = Assets.GetSprite("stage/" + marker.IconName);
        icon.Object.Position = new Vector3(marker.IconOffset, 0);
        sign.Sprite = marker.OverlayName == null ? null : Assets.GetSprite("stage/" + marker.OverlayName);
    }

    /// <summary>Returns where on the road the item will land.</summary>
    public Vector3 GetFinalPosition() => clampedBattlePoint;

    public void OnFrame()
    {
        if (hideTween != null || ManualMode)
            return;

        if (idlePointer != null)
        {
            var direction = new Vector2(Input.GetAxis(Key.Left, Key.Right), Input.GetAxis(Key.Down, Key.Up));
            var step = direction * keyboardSpeed * Clock.UnscaledDeltaTime;
            clampedBattlePoint += new Vector3(step.X, 0, step.Y);
        }

        UpdatePosition(Input.PointerPosition);
        if (!GameController.Instance.IsInProgress)
            Hide();
    }

    /// <summary>Moves the marker to the pointer, or to where the arrow keys have moved it.</summary>
    public void UpdatePosition(Vector2 pointer)
    {
        // A mouse that moves takes over from the keys.
        if (idlePointer != pointer)
            idlePointer = null;

        Vector3 point;
        if (idlePointer != null)
        {
            clampedBattlePoint = Vector3.Clamp(clampedBattlePoint, new(MinX, battleY, MinZ), new(MaxX, battleY, MaxZ));
            point = clampedBattlePoint;
        }
        else
        {
            if (battleY <= 0)
            {
                // What is aimed at the ground lands a little below the pointer.
                var landingPlace = Camera.ToWorld(pointer) - new Vector2(0, PointerHeight);
                pointer = Camera.ToScreen(landingPlace);
            }

            // Unlike a finger, a mouse doesn't hide the road.
            ScreenUtils.TouchPointToBattlePoint(
                Camera, pointer, correctForFinger: false, out clampedBattlePoint, out point, MinX, MaxX, battleY);
        }

        IsVisible = IsInZone(point);
        wasVisible |= IsVisible;

        var placeColor = IsVisible ? VisibleIconColor : HiddenIconColor;
        Paint(canBuyCardFunction() ? placeColor : NotAvailableIconColor);
        Object.Position = new Vector3(clampedBattlePoint.X, battleY + ApplySpriteOffsetY.Get(clampedBattlePoint.Z), 0);
    }

    void Paint(Color color)
    {
        icon.Tint = color;
        sign.Tint = color;
        bool isFadingOut = hideTween != null;
        noDropIcon.Visible = color != VisibleIconColor && color.A > 0 && !isFadingOut;
    }

    /// <summary>Whether the point is close enough to the road. The margin is wider once the pointer has been there.</summary>
    bool IsInZone(Vector3 point)
    {
        float marginX = wasVisible ? 40 : 20;
        float marginZ = wasVisible ? 70 : 50;
        return point.X >= MinX - marginX && point.X <= MaxX + marginX && point.Z >= MinZ - marginZ && point.Z <= MaxZ + marginZ;
    }

    public void Hide()
    {
        if (!IsVisible)
        {
            // A marker that is fading out disappears at the end.
            if (hideTween == null)
                Object.Active = false;

            return;
        }

        IsVisible = false;

        hideTween = Tweener.ToAlpha(() => icon.Tint, Paint, 0, FadeSeconds).On(TweenClock.Unscaled).LinkedTo(Object).OnComplete(() =>
        {
            hideTween = null;
            Object.Active = false;
        });
    }
}
