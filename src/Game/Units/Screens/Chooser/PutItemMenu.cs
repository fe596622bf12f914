namespace Skelmoor;

/// <summary>
/// The item chooser: a balloon that points at a slot and lists items, car parts or paints. It only reports what was chosen; the caller
/// moves the thing, and closes it.
/// </summary>
public sealed partial class PutItemMenu : CommonMenu
{
    public const float BalloonScreenPaddingX = 10;

    const float RowStep = PutItemPanel.PanelDefaultHeight + 1;

    /// <summary>For the arrow and the balloon's rim.</summary>
    const float HeightBesideList = 22;

    /// <summary>Taken by the currency bars at the top of the screen, which lie over the balloon.</summary>
    const float AmountBarsHeight = 27;

    /// <summary>With the entry's picture, from which it may fly to the slot. Listeners are forgotten when the chooser closes.</summary>
    public event Action<PutItemMenu, PutItemPanel.CollectableItemsWrapper, Image>? ItemSelected;

    /// <summary>The bars stay as they were.</summary>
    public override MenuManager.Bar RequiredFrontBars => MenuManager.Bar.LeavePreviousBars;

    /// <summary>Lists what an info toggle stands for, and turns that off when the list closes.</summary>
    public static void PresentAbove(Toggle toggle, PutItemMenuOptions options) => MenuManager.Instance.Present<PutItemMenu>(menu =>
    {
        // a long list would reach under the currency bars, so its arrow may sink as far as the toggle's middle
        var (top, middle) =
            (menu.ToLocal(toggle.Object.Rect.ToWorld(new Vector2(0.5f, 1))), menu.ToLocal(toggle.Object.Rect.ToWorld(new Vector2(0.5f))));
        float highest =
            menu.Object.Rect.Size.Y / 2 - AmountBarsHeight - options.Items.Count * RowStep - HeightBesideList - HeaderHeightOf(options);
        options.ArrowPosition = top with { Y = Math.Clamp(highest, middle.Y, top.Y - 4) };
        menu.Init(options);
        menu.WhenHidden(() => toggle.IsOn = false);
    });

    /// <summary>A place in the world, as <see cref="PutItemMenuOptions.ArrowPosition"/> wants it.</summary>
    public Vector2 ToLocal(Vector2 world)
    {
        var area = Object.Rect;
        var (from, to) = (area.ToWorld(Vector2.Zero), area.ToWorld(Vector2.One));
        return ((world - from) / (to - from) - new Vector2(0.5f)) * area.Size;
    }

    public void Init(PutItemMenuOptions options)
    {
        if (options.Corner is not (Corners.CornerType.Bottom or Corners.CornerType.Top))
            throw new ArgumentException("corner is " + options.Corner);
        var list = RebuildBalloon(options);
        float listHeight = options.Items.Count == 0 ? PutItemPanelNoItems.Add(list.Object, options) : AddRows(list.Object, options);
        list.SizeDelta = list.SizeDelta with { Y = listHeight };
        var half = Object.Rect.Size / 2;
        float towardsEdge = options.Corner == Corners.CornerType.Bottom ? 1 : -1;
        float room = half.Y - towardsEdge * options.ArrowPosition.Y - HeightBesideList - HeaderHeightOf(options);
        float farthest = half.X - BalloonScreenPaddingX - Width / 2;
        float shift = Math.Clamp(options.ArrowPosition.X, -farthest, farthest) - options.ArrowPosition.X;
        PlaceBalloon(options, Math.Min(listHeight, room), shift);
    }

    float AddRows(SceneObject list, PutItemMenuOptions options)
    {
        var entries = options.Items.Select((entry, i) => (Entry: entry, Chance: options.Chances?[i] ?? PutItemPanel.NoChance));
        foreach (var (place, (entry, chance)) in entries.OrderBy(static it => it.Entry).Index())
        {
            var panel = PutItemPanel.Template.Make(list).Require<PutItemPanel>();
            panel.Object.Rect.Hang(TextAnchor.UpperCenter, 0, -place * RowStep);
            panel.Init(entry, options.IsSelected?.Invoke(entry) ?? false, chance);
            panel.PanelClicked += OnPanelPressed;
        }
        return options.Items.Count * RowStep - 1;
    }

    /// <summary>A click beside the list closes it. If it was meant for another slot, that one answers at once.</summary>
    void CloseAndPassClick()
    {
        var under = new List<Graphic>();
        CanvasWalk.HitAll(Input.Pointer, under);
        var slot = under.Find(static it => it.Object.GetInParents<IChoosingSlot>() is { IsHeld: false })?.Object
            .FindHandler<IPointerClickHandler>();
        RaiseMenuClosed();
        if (slot != null)
            EventSystemUtils.Click(slot, Input.Pointer);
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
