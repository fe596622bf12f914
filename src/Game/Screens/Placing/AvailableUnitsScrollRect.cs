namespace Skelmoor;

/// <summary>A scrollable row of cards. Dragging a card far enough upwards pulls it out.</summary>
public sealed class AvailableUnitsScrollRect : ScrollRect
{
    /// <summary>The height of the list, with room for hats.</summary>
    public const float Height = PVPHireButton.Height + 18;

    const float SelectionZone = 25, Pitch = PVPHireButton.Width + 5, Margin = 6, CardsY = 6, TurnerWidth = 22, TurnSeconds = 0.4f;

    readonly List<PVPHireButton> buttons = [];
    SceneObject turner = null!, arrow = null!, thingsSign = null!;
    PVPHireButton? pressedButton;
    bool isPulledOut;
    Tween? turning;

    /// <summary>The target of the current page turn.</summary>
    float aim;

    public event Action<PVPHireButton, PointerData> CardPulled = delegate { };
    public event Action<PointerData> CardMoved = delegate { };
    public event Action<PointerData> CardDropped = delegate { };

    /// <summary>Raised when the player clicks a card, or tries to drag one that can't be used.</summary>
    public event Action<PVPHireButton> CardAsked = delegate { };

    public IReadOnlyList<PVPHireButton> Buttons => buttons;

    /// <summary>Adds a row that fills its parent.</summary>
    public static AvailableUnitsScrollRect Add(SceneObject parent, Padding padding)
    {
        var place = parent.AddStretched("row of cards", padding).Object;
        var view = place.AddStretched("cards").Object;
        // Lower than the heads on the cards, so that the player can click what is behind them.
        var ground = view.AddRect("ground", TextAnchor.LowerLeft, 0, 0, 0, CardsY + PVPHireButton.Height);
        ground.AnchorMax = Vector2.UnitX;
        ground.Object.Add<RaycastableGraphic>();
        view.Add<ClipRect>();
        var content = view.AddRect("content", TextAnchor.LowerLeft, 0, 0, 0, Height);
        var row = view.Add(
            new AvailableUnitsScrollRect { Content = content, Vertical = false, Movement = MovementType.Clamped, ScrollSensitivity = 60 });
        row.AddTurner(place);
        row.ValueChanged += _ => row.HintAtMore();
        row.HintAtMore();
        return row;
    }

    void AddTurner(SceneObject place)
    {
        var button = place.AddBlueButton("", TextAnchor.LowerRight, 0, CardsY, TurnerWidth, PVPHireButton.Height);
        button.Clicked = Turn;
        turner = button.Object;
        arrow = button.Face.AddIcon("ui/glyph-arrow", TextAnchor.MiddleCenter, 0, 0, 1.2f).Object;
        thingsSign = button.Face.AddIcon(CostMana.IconOf(WaterManager.Resource.Rage), TextAnchor.UpperCenter, 0, -13, 0.72f).Object;
    }

    float Scrolled
    {
        get => Content.AnchoredPosition.X;
        set => Content.AnchoredPosition = new Vector2(value, 0);
    }

    /// <summary>The content's position when its last card is in view.</summary>
    float End => Math.Min(0, Object.Rect.Size.X - Content.Size.X);

    bool IsAtEnd(float scrolled) => scrolled < End + Pitch / 2;

    /// <summary>Scrolls on by one page of cards, or from the end back to the start.</summary>
    void Turn()
    {
        // ignores the second click of a double click, which would scroll back
        if (turning != null && (aim == 0 || IsAtEnd(aim)))
            return;
        float from = turning == null ? Scrolled : aim;
        StopMovement();
        aim = IsAtEnd(from) ? 0 : Math.Max(End, WholeCards(from - (Object.Rect.Size.X - Margin)));
        turning = Motion.To(() => Scrolled, at => Scrolled = at, aim, TurnSeconds).Eased(Ease.OutQuart)
            .On(TweenClock.Unscaled).TiedTo(Object).OnKill(() => turning = null);
    }

    /// <summary>Rounds a content position towards the start, so that the row begins with a whole card.</summary>
    static float WholeCards(float scrolled) => MathF.Ceiling(scrolled / Pitch - 0.01f) * Pitch;

    public override void StopMovement()
    {
        base.StopMovement();
        turning?.Kill();
    }

    public override void OnScroll(PointerData pointer)
    {
        StopMovement();
        base.OnScroll(pointer);
    }

    void HintAtMore()
    {
        float room = Object.Parent.Rect.Size.X;
        turner.Active = Content.Size.X > room;
        // Only whole cards, followed directly by the arrow.
        float rest = (room - TurnerWidth - Margin) % Pitch;
        Object.Rect.OffsetMax = new Vector2(turner.Active ? -TurnerWidth - rest : 0, 0);
        turner.Rect.AnchoredPosition = new Vector2(-rest, CardsY);
        arrow.Angle = IsAtEnd(Scrolled) ? 180 : 0;
        // for players who don't know that rage buys items
        thingsSign.Active = buttons.Exists(card => card.IsItem && IsOutOfView(card));

        bool IsOutOfView(PVPHireButton card) => card.Object.Rect.AnchoredPosition.X + Scrolled + Pitch / 2 > Object.Rect.Size.X;
    }

    /// <param name="place">null adds it at the end</param>
    public PVPHireButton AddCard(SkinnedCreature unit, CreatureCost cost, int? place = null)
    {
        var card = Content.Object.AddRect("card", TextAnchor.LowerLeft, 0, 0, PVPHireButton.Width, PVPHireButton.Height).Object
            .Add(new PVPHireButton { Unit = unit, UnitCost = cost });
        card.Object.Add<PointerEvents>().PointerClick += _ => CardAsked(card);
        buttons.Insert(place ?? buttons.Count, card);
        Arrange();
        return card;
    }

    /// <summary>Adds a card for each skin that the player has for the unit.</summary>
    public void AddCards(CreatureType unit, CreatureCost cost)
    {
        foreach (int skin in UnitSkinsManager.Instance.GetOwnedSkins(unit))
            AddCard(new SkinnedCreature(unit, skin), cost);
    }

    public void RemoveCards(Predicate<PVPHireButton> isGone)
    {
        buttons.FindAll(isGone).ForEach(static card => card.Object.Destroy());
        buttons.RemoveAll(isGone);
        Arrange();
    }

    void Arrange()
    {
        foreach (var (i, card) in buttons.Index())
            card.Object.Rect.AnchoredPosition = new Vector2(Margin + i * Pitch, CardsY);
        Content.SizeDelta = new Vector2(2 * Margin + buttons.Count * Pitch, Height);
        HintAtMore();
    }

    public override void OnBeginDrag(PointerData pointer)
    {
        pressedButton = pointer.PressHit.Object?.GetInParents<PVPHireButton>();
        isPulledOut = false;
        base.OnBeginDrag(pointer);
    }

    public override void OnDrag(PointerData pointer)
    {
        if (pressedButton.Exists() && !isPulledOut && pointer.PlaceIn(Object) is { } place)
        {
            var way = place - pointer.PlaceIn(Object, pointer.PressPosition)!.Value;
            bool isSteep = way.Y >= MathF.Abs(way.X);
            bool isPulled = way.Y > SelectionZone || (isSteep && way.Length() >= SelectionZone);
            if (isPulled && !pressedButton.CanBeLifted)
            {
                CardAsked(pressedButton);
                pressedButton = null;
            }
            else if (isPulled)
            {
                isPulledOut = true;
                base.OnEndDrag(pointer);
                StopMovement();
                CardPulled(pressedButton, pointer);
            }
            else if (way.Length() < SelectionZone)
            {
                return;
            }
        }
        if (isPulledOut)
            CardMoved(pointer);
        else
            base.OnDrag(pointer);
    }

    public override void OnEndDrag(PointerData pointer)
    {
        base.OnEndDrag(pointer);
        if (isPulledOut)
            CardDropped(pointer);
        pressedButton = null;
        isPulledOut = false;
    }
}
