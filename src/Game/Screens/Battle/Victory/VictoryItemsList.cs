namespace Skelmoor;

/// <summary>A balloon over the tray of items that names them. A tap anywhere closes it.</summary>
static class VictoryItemsList
{
    const float Width = 150, Row = 34, Rim = 8;

    /// <param name="toggle">asked for it, and is turned off with it</param>
    public static void Open(SceneObject screen, Toggle toggle, IReadOnlyDictionary<CollectableItem, int> items)
    {
        // The keys would turn the toggle off and leave the list open.
        EventSystem.Select(null);
        // Wider than the sheet, which may be smaller than the window.
        var cover = screen.AddStretched("items", new Padding(-400, -400, -400, -400)).Object;
        cover.Add<RaycastableGraphic>();
        cover.Add<PointerEvents>().PointerClick += _ =>
        {
            cover.Destroy();
            toggle.IsOn = false;
        };
        var tip = cover.AddRect("tip", TextAnchor.MiddleCenter, 0, 0, 0, 0).Object;
        tip.WorldPosition = new Vector3(toggle.Object.Rect!.ToWorld(new Vector2(0.5f, 1)), tip.WorldPosition.Z);
        var balloon = tip.AddImage("ui/balloon", TextAnchor.LowerCenter, 0, 4, Width, items.Count * Row + 2 * Rim).Object;
        balloon.AddImage("ui/balloon-arrow-down", TextAnchor.LowerCenter, 0, -1).Rect.Pivot = new Vector2(0.5f);
        foreach (var (place, item) in items.Keys.Order().Index())
            AddRow(balloon, item, items[item], -Rim + 1 - (place + 0.5f) * Row);
        tip.Scale = new Vector2(0.6f);
        tip.TweenScale(1, 0.2f).Eased(Ease.OutBack);
    }

    static void AddRow(SceneObject balloon, CollectableItem item, int count, float y)
    {
        VictoryMenuItemPanel.Add(balloon, TextAnchor.UpperLeft, Rim + Slot.Size / 2, y).Init(Game.RewardResources.ItemIcons, item, count);
        string name = LocalizationManager.Instance.Get("item." + item.Id);
        balloon.AddSentence(name, TextAnchor.UpperLeft, Rim + Slot.Size + 5, y, TextColorPalette.OnPaper);
    }
}
