namespace Skelmoor;

/// <summary>A row of cards. A drag along it scrolls; one that goes upwards, however flatly, pulls the card out.</summary>
public sealed class AvailableUnitsScrollRect : ScrollRect
{
    /// <summary>The height of the list, with room for hats.</summary>
    public const float Height = PVPHireButton.Height + 18;

    const float SelectionZone = 25, Pitch = PVPHireButton.Width + 5, Margin = 6, CardsY = 6;

    readonly List<PVPHireButton> buttons = [];
    SceneObject more = null!;
    PVPHireButton? pressedButton;
    bool isPulledOut;

    public event Action<PVPHireButton, PointerData> CardPulled = delegate { };
    public event Action<PointerData> CardMoved = delegate { };
    public event Action<PointerData> CardDropped = delegate { };

    public IReadOnlyList<PVPHireButton> Buttons => buttons;

    /// <summary>Fills its parent.</summary>
    public static AvailableUnitsScrollRect Add(SceneObject parent, Padding padding)
    {
        var view = parent.AddStretched("cards", padding).Object;
        // Between the heads on the cards the player may want to touch what lies behind the row.
        var ground = view.AddRect("ground", TextAnchor.LowerLeft, 0, 0, 0, CardsY + PVPHireButton.Height);
        ground.AnchorMax = Vector2.UnitX;
        ground.Object.Add<RaycastableGraphic>();
        view.Add<ClipRect>();
        var content = view.AddRect("content", TextAnchor.LowerLeft, 0, 0, 0, Height);
        var row = view.Add(
            new AvailableUnitsScrollRect { Content = content, Vertical = false, Movement = MovementType.Clamped, ScrollSensitivity = 60 });
        row.more = view.AddRect("more", TextAnchor.LowerRight, 0, CardsY, 15, PVPHireButton.Height).Object;
        row.more.Add(new ImageWithoutTexture { Color = Color.FromHex("0d0a12c8"), CatchesPointer = false });
        row.more.AddIcon("ui/glyph-arrow", TextAnchor.MiddleCenter, 0, 0, 1.2f);
        row.ValueChanged += _ => row.HintAtMore();
        row.HintAtMore();
        return row;
    }

    /// <summary>Things stand at the end of the row, and who doesn't know of them won't look there.</summary>
    void HintAtMore() => more.Active = Content!.Size.X + Content.AnchoredPosition.X > Object.Rect!.Size.X + Pitch / 2;

    /// <param name="place">none is the end</param>
    public PVPHireButton AddCard(SkinnedCreature unit, CreatureCost cost, int? place = null)
    {
        var card = Content!.Object.AddRect("card", TextAnchor.LowerLeft, 0, 0, PVPHireButton.Width, PVPHireButton.Height).Object
            .Add(new PVPHireButton { Unit = unit, UnitCost = cost });
        buttons.Insert(place ?? buttons.Count, card);
        Arrange();
        return card;
    }

    /// <summary>One for each skin that the player has for the unit.</summary>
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
            card.Object.Rect!.AnchoredPosition = new Vector2(Margin + i * Pitch, CardsY);
        Content!.SizeDelta = new Vector2(2 * Margin + buttons.Count * Pitch, Height);
        HintAtMore();
    }

    public override void OnBeginDrag(PointerData pointer)
    {
        pressedButton = pointer.PressHit.Object?.GetInParents<PVPHireButton>() is { Blocked: false } card ? card : null;
        isPulledOut = false;
        base.OnBeginDrag(pointer);
    }

    public override void OnDrag(PointerData pointer)
    {
        if (pressedButton.Exists() && !isPulledOut && pointer.PlaceIn(Object) is { } place)
        {
            var way = place - pointer.PlaceIn(Object, pointer.PressPosition)!.Value;
            isPulledOut = way.Y > SelectionZone || (way.Length() >= SelectionZone && way.Y >= MathF.Abs(way.X));
            if (isPulledOut)
            {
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
        (pressedButton, isPulledOut) = (null, false);
    }
}
