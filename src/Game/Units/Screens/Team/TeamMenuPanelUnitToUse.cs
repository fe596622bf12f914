namespace Skelmoor;

/// <summary>
/// Replaces the collection while a unit is waiting to join the deck. The player can drag its tile, or cancel by tapping beside it.
/// </summary>
public sealed class TeamMenuPanelUnitToUse : Component
{
    public const float IconMoveTweenDuration = 0.35f;

    const float IconScale = 1.25f, IconY = 2;

    UnitButton icon = null!;
    CanvasGroup iconGroup = null!;
    Tweener? tweenMoveIcon;

    /// <summary>Called when the player drops the tile, with the object under it; null if he has switched to another window.</summary>
    public required Action<SceneObject?> UnitIconDropped { private get; init; }
    public required Action Cancelled { private get; init; }

    public CreatureType UnitId => icon.UnitId;

    protected override void OnCreate()
    {
        Object.Add<RaycastableGraphic>();
        Object.Add(new Button { Clicked = Cancelled });
        Object.AddLight(Color.FromHex("ffe0a0"), TextAnchor.MiddleCenter, 0, IconY, scale: 1.7f);
        Object.AddIcon("ui/glyph-up", TextAnchor.MiddleCenter, 0, 60, scale: 1.8f).Rect
            .TweenAnchoredY(68, 0.5f).WithEase(Ease.InOutQuad).WithYoyo();
        Object.AddCaption(
            Texts.Get("gui.menu.team.unittouse.caption"), TextAnchor.LowerCenter, 0, 38, maxWidth: 480, size: 15, TextColorPalette.Title);
        Object.AddSentence(Texts.Get("gui.menu.team.unittouse.how"), TextAnchor.LowerCenter, 0, 20, paletteIndex: TextColorPalette.Note);
        icon = UnitButton.Add(Object, TextAnchor.MiddleCenter, 0, IconY);
        iconGroup = icon.Object.Add<CanvasGroup>();

        var dragEvents = icon.Object.Add<DragEvents>();
        dragEvents.BeginDrag += OnBeginDrag;
        dragEvents.Drag += pointer => icon.Object.Position = new Vector3(pointer.ToLocal(Object) ?? default, 0);
        dragEvents.EndDrag += OnEndDrag;
    }

    protected override void OnEnable() => FpsManager.Instance.PushHighFps(nameof(TeamMenuPanelUnitToUse));

    protected override void OnDisable()
    {
        TweenUtils.KillAndNull(ref tweenMoveIcon);
        FpsManager.Instance.PopFps(nameof(TeamMenuPanelUnitToUse));
    }

    public void Init(CreatureType unitId)
    {
        icon.InitLocalPlayer(unitId, UnitButton.ButtonType.Cost, UnitButton.BackgroundType.Light);
        icon.Object.Rect.AnchoredPosition = new Vector2(0, IconY);
        icon.Object.Scale = new Vector2(IconScale);
        iconGroup.BlocksRaycasts = true;
    }

    void OnBeginDrag(PointerData pointer)
    {
        TweenUtils.KillAndNull(ref tweenMoveIcon);
        // Otherwise the drop would only find the tile itself.
        iconGroup.BlocksRaycasts = false;
        icon.Object.Scale = new Vector2(0.85f);
        icon.Object.TweenScale(1.1f, 0.5f).WithEase(Ease.OutElastic);
    }

    void OnEndDrag(PointerData pointer)
    {
        iconGroup.BlocksRaycasts = true;
        if (IsActiveInScene)
            UnitIconDropped(Input.IsPressCancelled ? null : pointer.Hit.Object);
    }

    public void FlyTo(Vector3 worldPos) =>
        Fly(icon.Object.TweenWorldPosition(worldPos, IconMoveTweenDuration).WithEase(Ease.OutBack), scale: 1);

    public void FlyBack() => Fly(icon.Object.Rect.TweenAnchoredPosition(new Vector2(0, IconY), IconMoveTweenDuration), IconScale);

    void Fly(Tweener flight, float scale)
    {
        TweenUtils.KillAndNull(ref tweenMoveIcon);
        tweenMoveIcon = flight;
        icon.Object.TweenScale(scale, IconMoveTweenDuration);
    }
}
