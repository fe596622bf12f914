namespace Skelmoor.Debugging;

/// <summary>The item chooser over the map: with many items, at the edge of the screen, or empty.</summary>
sealed class ChooserPage(Action<PutItemMenuOptions> fill) : MapPage
{
    public static new IEnumerable<NamedPage> Pages =>
    [
        new("chooser", () => new ChooserPage(it => it
            .SetItems(ItemStorage.Instance.AllItems.Select((item, i) => new InventoryItem(item, i % 3 + 1))))),
        new("chooser:parts", () => new ChooserPage(it => it.SetParts(CarPartsManager.PartsExpectingInConfig))),
        new("chooser:empty", () => new ChooserPage(it => it.IsItemFromBattleNeeded = _ => true)),
    ];

    protected override void Open()
    {
        var options = new PutItemMenuOptions { ArrowPosition = new Vector2(-250, -90) };
        fill(options);
        Menus.Present<PutItemMenu>(menu => menu.Init(options));
    }
}
