namespace Skelmoor;

/// <summary>
/// The item chooser: a balloon that points at a slot and lists items, car parts or paints. It only reports the choice. The caller moves
/// the item and closes the chooser.
/// </summary>
public sealed partial class PutItemMenu : CommonMenu
{
    public const float BalloonScreenPaddingX = 10;

    const float RowSpacing = PutItemPanel.PanelDefaultHeight + 1;

    /// <summary>The height of the arrow and the balloon's rim.</summary>
    const float FrameHeight = 22;

    /// <summary>The height of the currency bars, which cover the top of the screen.</summary>
    const float AmountBarsHeight = 27;

    /// <summary>Raised with the entry and its picture, which may fly to the slot. Listeners are removed when the list closes.</summary>
    public event Action<PutItemMenu, PutItemPanel.CollectableItemsWrapper, Image>? ItemSelected;

    /// <summary>Leaves the currency bars as they are.</summary>
    public override MenuManager.Bar RequiredFrontBars => MenuManager.Bar.LeavePreviousBars;

    /// <summary>Opens a list above a toggle, and turns the toggle off when the list closes.</summary>
    public static void PresentAbove(Toggle toggle, PutItemMenuOptions options) => MenuManager.Instance.Present<PutItemMenu>(menu =>
    {
        var top = menu.ToLocal(toggle.Object.Rect.ToWorld(new Vector2(0.5f, 1)));
        var center = menu.ToLocal(toggle.Object.Rect.GetWorldCenter());

        // A long list would extend under the currency bars, so its arrow can move down to the toggle's centre.
        float balloonHeight = options.Items.Count * RowSpacing + FrameHeight + GetHeaderHeight(options);
        float maxY = menu.Object.Rect.Size.Y / 2 - AmountBarsHeight - balloonHeight;
        options.ArrowPosition = top with { Y = Math.Clamp(maxY, center.Y, top.Y - 4) };
        menu.Init(options);
        menu.WhenHidden(() => toggle.IsOn = false);
    });

    /// <summary>Converts a world position for <see cref="PutItemMenuOptions.ArrowPosition"/>.</summary>
    public Vector2 ToLocal(Vector2 world)
    {
        var area = Object.Rect;
        var corner = area.ToWorld(Vector2.Zero);
        var normalizedPoint = (world - corner) / (area.ToWorld(Vector2.One) - corner);
        return (normalizedPoint - new Vector2(0.5f)) * area.Size;
    }

    public void Init(PutItemMenuOptions options)
    {
        if (options.Corner is not (Corners.CornerType.Bottom or Corners.CornerType.Top))
            throw new ArgumentException("corner is " + options.Corner);

        var list = RebuildBalloon(options);
        float listHeight = options.Items.Count == 0 ? PutItemPanelNoItems.Add(list.Object, options) : AddRows(list.Object, options);
        list.SizeDelta = list.SizeDelta with { Y = listHeight };

        // The list scrolls if there is too little room between the arrow and the edge of the screen.
        var halfSize = Object.Rect.Size / 2;
        float directionY = options.Corner == Corners.CornerType.Bottom ? 1 : -1;
        float maxHeight = halfSize.Y - directionY * options.ArrowPosition.Y - FrameHeight - GetHeaderHeight(options);

        // Near the left or right edge, the balloon moves towards the centre. Its arrow stays.
        float maxX = halfSize.X - BalloonScreenPaddingX - Width / 2;
        float offset = Math.Clamp(options.ArrowPosition.X, -maxX, maxX) - options.ArrowPosition.X;
        PlaceBalloon(options, Math.Min(listHeight, maxHeight), offset);
    }

    float AddRows(SceneObject list, PutItemMenuOptions options)
    {
        var entries = options.Items.Select((entry, i) => (Entry: entry, Chance: options.Chances?[i] ?? PutItemPanel.HiddenChance));
        foreach (var (row, (entry, chance)) in entries.OrderBy(it => it.Entry).Index())
        {
            var panel = PutItemPanel.Template.Create(list).Require<PutItemPanel>();
            panel.Object.Rect.AnchorTo(TextAnchor.UpperCenter, 0, -row * RowSpacing);
            panel.Init(entry, options.IsSelected?.Invoke(entry) ?? false, chance);
            panel.PanelClicked += OnPanelPressed;
        }

        return options.Items.Count * RowSpacing - 1;
    }

    /// <summary>Lets Enter take the first item.</summary>
    public override void Focus() => EventSystem.Select(balloon.Object.GetInChildren<PutItemPanel>().FirstOrDefault()?.Object);

    /// <summary>Closes the list. A click on another slot is passed on to that slot.</summary>
    void CloseAndPassClick()
    {
        var graphics = new List<Graphic>();
        CanvasWalk.RaycastAll(Input.PointerPosition, graphics);

        var otherSlot = graphics.Find(IsOnOtherSlot)?.Object.FindHandler<IPointerClickHandler>();
        RaiseMenuClosed();

        if (otherSlot != null)
            EventSystemUtils.Click(otherSlot, Input.PointerPosition, Clock.PlayerTime);

        static bool IsOnOtherSlot(Graphic graphic)
        {
            var slot = graphic.Object.GetInParents<IListSlot>();
            return slot != null && !slot.IsListOpen;
        }
    }

    void OnPanelPressed(PutItemPanel panel) => ItemSelected?.Invoke(this, panel.ItemObject, panel.ItemIcon);

    public override void Hide()
    {
        base.Hide();
        ItemSelected = null;
        Object.Active = false;
        RaiseHideFinished();
    }
}
