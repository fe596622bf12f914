namespace Skelmoor;

/// <summary>A scrollable row of cards. Dragging a card far enough upwards pulls it out.</summary>
public sealed class AvailableUnitsScrollRect : ScrollRect
{
    /// <summary>The height of the list, with room for hats.</summary>
    public const float Height = PVPHireButton.Height + 18;

    /// <summary>How far a card must be dragged to be pulled out.</summary>
    const float PullOutDistance = 25;

    /// <summary>The distance from one card to the next.</summary>
    const float Spacing = PVPHireButton.Width + 5;

    /// <summary>How far the badge with a card's level extends beyond the card's left edge.</summary>
    const float BadgeOverhang = 3;

    const float Margin = 6, CardsY = 6, PageButtonWidth = 22, PageTurnSeconds = 0.4f;

    readonly List<PVPHireButton> buttons = [];
    SceneObject pageButton = null!, arrow = null!;

    /// <summary>The icon of rage, which buys items. It is shown on the page button while there are items out of view.</summary>
    SceneObject itemsIcon = null!;

    PVPHireButton? pressedButton;

    /// <summary>Whether the pressed card was pulled out, so that the drag moves it and doesn't scroll the row.</summary>
    bool IsPulledOut => pressedButton is { IsPulledOut: true };

    Tween? pageTween;

    /// <summary>The target of the current page turn.</summary>
    float targetOffset;

    public event Action<PVPHireButton, PointerData> CardPulled = delegate { };
    public event Action<PointerData> CardMoved = delegate { };
    public event Action<PointerData> CardDropped = delegate { };

    /// <summary>Raised when the player clicks a card, or tries to drag one that can't be used.</summary>
    public event Action<PVPHireButton> CardInfoRequested = delegate { };

    /// <summary>Raised when the player presses Enter on a card that the arrow keys have selected.</summary>
    public event Action<PVPHireButton> CardSubmitted = delegate { };

    public IReadOnlyList<PVPHireButton> Buttons => buttons;

    /// <summary>Adds a row that fills its parent.</summary>
    public static AvailableUnitsScrollRect Add(SceneObject parent, Padding padding)
    {
        var container = parent.AddStretched("row of cards", padding).Object;
        var view = container.AddStretched("cards").Object;
        // This area catches clicks. It doesn't include the heads above the cards, so that the player can click things behind them.
        var ground = view.AddRect("ground", TextAnchor.LowerLeft, 0, 0, 0, CardsY + PVPHireButton.Height);
        ground.AnchorMax = Vector2.UnitX;
        ground.Object.Add<RaycastableGraphic>();

        var window = view.AddStretched("window", new Padding(0, 0, BadgeOverhang, 0)).Object;
        window.Add<ClipRect>();
        var content = window.AddRect("content", TextAnchor.LowerLeft, 0, 0, 0, Height);
        var row = view.Add(
            new AvailableUnitsScrollRect { Content = content, Vertical = false, Movement = MovementType.Clamped, ScrollSensitivity = 60 });
        row.AddPageButton(container);
        row.ValueChanged += _ => row.UpdatePageButton();
        row.UpdatePageButton();

        return row;
    }

    void AddPageButton(SceneObject container)
    {
        var button = container.AddBlueButton("", TextAnchor.LowerRight, 0, CardsY, PageButtonWidth, PVPHireButton.Height);
        button.Clicked = TurnPage;
        pageButton = button.Object;
        arrow = button.Face.AddIcon("ui/glyph-arrow", TextAnchor.MiddleCenter, 0, 0, scale: 1.2f).Object;

        string rageIcon = CostMana.GetIconName(WaterManager.Resource.Rage);
        itemsIcon = button.Face.AddIcon(rageIcon, TextAnchor.UpperCenter, 0, -13, scale: 0.72f).Object;
    }

    /// <summary>The content's position: 0 at the first card, and negative beyond it.</summary>
    float ScrollOffset
    {
        get => Content.AnchoredPosition.X;
        set => Content.AnchoredPosition = new Vector2(value, 0);
    }

    /// <summary>The content's position when its last card is in view.</summary>
    float End => Math.Min(0, Object.Rect.Size.X - Content.Size.X);

    bool IsAtEnd(float offset) => offset < End + Spacing / 2;

    /// <summary>Scrolls to the next page of cards, or from the last one back to the first.</summary>
    void TurnPage()
    {
        // ignores the second click of a double click, which would scroll back
        bool isTurningToEdge = pageTween != null && (targetOffset == 0 || IsAtEnd(targetOffset));
        if (isTurningToEdge)
            return;

        // a click during a page turn leads to the page after that
        float from = pageTween == null ? ScrollOffset : targetOffset;
        StopMovement();

        float pageWidth = Object.Rect.Size.X - Margin;
        float nextPageOffset = Math.Max(End, RoundUpToCard(from - pageWidth));
        ScrollTo(IsAtEnd(from) ? 0 : nextPageOffset);
    }

    void ScrollTo(float offset)
    {
        targetOffset = offset;
        pageTween = Tweener.To(() => ScrollOffset, at => ScrollOffset = at, targetOffset, PageTurnSeconds).WithEase(Ease.OutQuart)
            .On(TweenClock.Unscaled).LinkedTo(Object).OnKill(() => pageTween = null);
    }

    /// <summary>Rounds a content position up towards the start, which is 0, so that the row begins with a whole card.</summary>
    static float RoundUpToCard(float offset)
    {
        // a position at the edge of a card stays there in spite of rounding errors
        const float tolerance = 0.01f;
        return MathF.Ceiling(offset / Spacing - tolerance) * Spacing;
    }

    public override void StopMovement()
    {
        base.StopMovement();
        pageTween?.Kill();
    }

    public override void OnScroll(PointerData pointer)
    {
        StopMovement();
        base.OnScroll(pointer);
    }

    void UpdatePageButton()
    {
        float availableWidth = Object.Parent.Rect.Size.X;
        pageButton.Active = Content.Size.X > availableWidth;

        // Only whole cards are shown, and the page button directly follows the last one.
        float unusedWidth = (availableWidth - PageButtonWidth - Margin) % Spacing;
        Object.Rect.OffsetMax = new Vector2(pageButton.Active ? -PageButtonWidth - unusedWidth : 0, 0);
        pageButton.Rect.AnchoredPosition = new Vector2(-unusedWidth, CardsY);
        arrow.Angle = IsAtEnd(ScrollOffset) ? 180 : 0;
        itemsIcon.Active = buttons.Exists(card => card.IsItem && IsOutOfView(card));

        bool IsOutOfView(PVPHireButton card) => card.Object.Rect.AnchoredPosition.X + ScrollOffset + Spacing / 2 > Object.Rect.Size.X;
    }

    /// <param name="index">null adds it at the end</param>
    public PVPHireButton AddCard(SkinnedCreature unit, CreatureCost cost, int? index = null)
    {
        var card = Content.Object.AddRect("card", TextAnchor.LowerLeft, 0, 0, PVPHireButton.Width, PVPHireButton.Height).Object
            .Add(new PVPHireButton { Unit = unit, UnitCost = cost });
        card.Object.Add<PointerEvents>().PointerClick += _ => CardInfoRequested(card);
        card.Submitted += () => CardSubmitted(card);
        buttons.Insert(index ?? buttons.Count, card);
        Arrange();
        return card;
    }

    /// <summary>Adds a card for each skin that the player has for the unit.</summary>
    public void AddCards(CreatureType unit, CreatureCost cost)
    {
        foreach (int skin in UnitSkinsManager.Instance.GetOwnedSkins(unit))
            AddCard(new SkinnedCreature(unit, skin), cost);
    }

    public void RemoveCards(Predicate<PVPHireButton> match)
    {
        buttons.FindAll(match).ForEach(card => card.Object.Destroy());
        buttons.RemoveAll(match);
        Arrange();
    }

    void Arrange()
    {
        foreach (var (i, card) in buttons.Index())
            card.Object.Rect.AnchoredPosition = new Vector2(Margin + i * Spacing, CardsY);

        Content.SizeDelta = new Vector2(2 * Margin + buttons.Count * Spacing, Height);
        UpdatePageButton();
    }

    public override void OnBeginDrag(PointerData pointer)
    {
        pressedButton = pointer.PressHit.Object?.GetInParents<PVPHireButton>();
        base.OnBeginDrag(pointer);
    }

    public override void OnDrag(PointerData pointer)
    {
        if (pressedButton.Exists() && !IsPulledOut && pointer.ToLocal(Object) is { } position)
        {
            var drag = position - pointer.ToLocal(Object, pointer.PressPosition)!.Value;
            bool isSteep = drag.Y >= MathF.Abs(drag.X);
            bool isPulled = drag.Y > PullOutDistance || (isSteep && drag.Length() >= PullOutDistance);
            if (isPulled && !pressedButton.CanBeDragged)
            {
                CardInfoRequested(pressedButton);
                pressedButton = null;
            }
            else if (isPulled)
            {
                base.OnEndDrag(pointer);
                StopMovement();
                // until now, the drag has scrolled the row
                ScrollTo(ContentStartPosition.X);
                pressedButton.IsPulledOut = true;
                pressedButton.Refresh();
                CardPulled(pressedButton, pointer);
            }
        }

        if (IsPulledOut)
            CardMoved(pointer);
        else
            base.OnDrag(pointer);
    }

    public override void OnEndDrag(PointerData pointer)
    {
        base.OnEndDrag(pointer);
        if (IsPulledOut)
            CardDropped(pointer);

        if (pressedButton.Exists())
        {
            pressedButton.IsPulledOut = false;
            pressedButton.Refresh();
        }

        pressedButton = null;
    }
}
