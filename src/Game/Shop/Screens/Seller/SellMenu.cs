using Entry = Skelmoor.PutItemPanel.CollectableItemsWrapper;

namespace Skelmoor;

/// <summary>
/// A balloon beside the stall's button that lists everything the player can sell. A press sells one; the balloon closes when nothing more
/// can be sold.
/// </summary>
public sealed class SellMenu : CommonMenu
{
    const float RowWidth = 226, RowSpacing = PutItemPanel.PanelDefaultHeight + 1, Border = 5, HeaderHeight = 22;
    const float BarsHeight = 40, BottomMargin = 8, CollapseSeconds = 0.3f;

    sealed record Row(Rect Holder, PutItemPanel Panel, GreenButton Button, MovementGuard MovementGuard)
    {
        public Entry Entry => Panel.ItemObject;

        public QuestReward Price => Entry.Item is { } item ? Seller.GetBuyFromPlayerPrice(item) : Seller.GetBuyFromPlayerPrice(Entry.Part);
    }

    readonly List<Row> rows = [];
    Rect balloon = null!, arrow = null!, list = null!;
    TextV2 salesLeft = null!, moneyLeft = null!;

    /// <summary>The arrow's target, relative to the centre of the screen.</summary>
    Vector2 arrowTarget;

    public override MenuManager.Bar RequiredFrontBars => MenuManager.Bar.CoinsBar;

    static SellerManager Seller => SellerManager.Instance;

    protected override void OnCreate()
    {
        base.OnCreate();
        FullscreenCloseButtonClicked = RaiseMenuClosed;
        Object.Add<ResizeCloser>();
        balloon = Object.AddImage("ui/balloon", TextAnchor.MiddleCenter, 0, 0, RowWidth + 2 * Border, 0).Rect;
        arrow = Object.AddIcon("ui/balloon-arrow-right", TextAnchor.MiddleCenter, 0, 0).Rect;

        var paper = balloon.Object;
        paper.AddSentence(Texts.Get("gui.menu.seller.moneyLeftDescr"),
            TextAnchor.UpperLeft, 10, -10, RowWidth - 105, TextColorPalette.OnPaper);
        paper.AddFittedImage(Game.RewardResources.LootIconItems, TextAnchor.UpperRight, -76, -15, size: 16);
        salesLeft = paper.AddBold("", TextAnchor.UpperRight, -87, -15, size: 12, TextColorPalette.Title);
        paper.AddIcon(Icons.GetSpriteName(InGameCurrencies.Coins), TextAnchor.UpperRight, -16, -15, scale: 0.9f);
        moneyLeft = paper.AddBold("", TextAnchor.UpperRight, -27, -15, size: 12, TextColorPalette.Title);
        list = paper.AddVerticalList(new Padding(Border, Border + HeaderHeight, Border, Border + 2)).Content;
    }

    /// <param name="target">world position; the balloon is on the left of it</param>
    public void Init(Vector2 target)
    {
        var area = Object.Rect;
        var from = area.ToWorld(Vector2.Zero);
        var to = area.ToWorld(Vector2.One);
        var normalizedTarget = (target - from) / (to - from);
        arrowTarget = (normalizedTarget - new Vector2(0.5f)) * area.Size;

        list.Object.DestroyChildren();
        list.AnchoredPosition = Vector2.Zero;
        rows.Clear();

        var items = SellerManager.ItemsForSellToSeller.Select(it => new Entry(it.Item, it.Count));
        var parts = SellerManager.CarPartsForSellToSeller.Select(it => new Entry(it.Key, it.Value));
        rows.AddRange(items.Concat(parts).Order().Select(AddRow));
        Arrange(rows.Count, gapIndex: rows.Count);
        Refresh();
    }

    Row AddRow(Entry entry)
    {
        var holder = list.Object.AddRect("row", TextAnchor.UpperCenter, 0, 0, RowWidth, PutItemPanel.PanelDefaultHeight);
        var panel = PutItemPanel.Template.Create(holder.Object).Require<PutItemPanel>();
        panel.Object.Rect.AnchorTo(TextAnchor.MiddleLeft, 0, 0);
        panel.Init(entry, selected: false, PutItemPanel.HiddenChance);

        const float buttonWidth = RowWidth - PutItemPanel.PanelDefaultWidth - 2;
        var button = holder.Object.AddGreenButton("", TextAnchor.MiddleRight, 0, 0, buttonWidth, 42, size: 15)
            .WithIcon(Icons.GetSpriteName(InGameCurrencies.Coins), scale: 1.1f);
        var row = new Row(holder, panel, button, holder.Object.Add<MovementGuard>());
        button.Clicked = () => OnSellButtonClicked(row);

        return row;
    }

    /// <param name="length">the length of the list in rows, including the closing gap of a sold row</param>
    /// <param name="gapIndex">the index of the first row below the gap</param>
    void Arrange(float length, int gapIndex)
    {
        float gap = length - rows.Count;
        foreach (var (i, row) in rows.Index())
        {
            float rowsAbove = i < gapIndex ? i : i + gap;
            row.Holder.AnchoredPosition = new Vector2(0, -RowSpacing * rowsAbove);
        }

        list.SizeDelta = list.SizeDelta with { Y = length * RowSpacing };

        float top = Object.Rect.Size.Y / 2 - BarsHeight, bottom = BottomMargin - Object.Rect.Size.Y / 2;
        float height = Math.Min(list.SizeDelta.Y + HeaderHeight + 2 * Border + 2, top - bottom);
        balloon.SizeDelta = balloon.SizeDelta with { Y = height };

        float y = Math.Min(top - height / 2, Math.Max(arrowTarget.Y, bottom + height / 2));
        // In a narrow window the balloon covers a part of its arrow.
        float leftmostX = (balloon.SizeDelta.X - Object.Rect.Size.X) / 2;
        float x = Math.Max(arrowTarget.X - 8 - balloon.SizeDelta.X / 2, leftmostX);
        balloon.AnchoredPosition = new Vector2(x, y);
        arrow.AnchoredPosition = arrowTarget - new Vector2(5.5f, 0);
    }

    void Refresh()
    {
        salesLeft.Text = $"{Seller.PlayerSalesLeft}";
        moneyLeft.Text = FxMoneyFormatter.FormatMoney(Seller.MoneyLeft, showPlusSign: false);

        foreach (var row in rows)
        {
            row.Button.Text.Text = FxMoneyFormatter.FormatMoney(row.Price.CurrencyAmount, showPlusSign: true);
            Disabler.SetUIElementGrayscale(row.Holder.Object, Seller.IsBuyLimitReachedForPrice(row.Price));
        }
    }

    void OnSellButtonClicked(Row row)
    {
        var price = row.Price;
        if (Seller.IsBuyLimitReachedForPrice(price))
        {
            WarningMessageManager.ShowMessage(Texts.Get("menu.trader.tradeLimitReachedSell"), showTime: 0.5f);
            return;
        }

        // A player who sells all of something by clicking on and on mustn't sell what takes its place.
        if (!PressSeries.TryPay())
            return;

        row.Entry.RemoveFromStorage();
        MoneyManager.Instance.AddCurrencyToStash(price.CurrencyType, price.CurrencyAmount);

        MenuManager.Instance.FlyingMoney.AnimateCoins(row.Button.Icon, price.CurrencyAmount);
        Seller.RegisterItemSoldToSeller(row.Entry.NameKey, price);
        row.Entry.Count--;
        Refresh();

        if (!Seller.PlayerCanSellSomething)
            RaiseMenuClosed();
        else if (row.Entry.Count == 0)
            Remove(row);
    }

    /// <summary>Whether the list's end is visible. Then all rows move when the list becomes shorter, not only those below the gap.</summary>
    bool IsEndVisible => rows.Count * RowSpacing - list.AnchoredPosition.Y <= list.Object.Parent.Rect.Size.Y;

    void Remove(Row row)
    {
        int gapIndex = rows.IndexOf(row);
        rows.Remove(row);
        row.Holder.Object.Destroy();

        // A click that was meant for one of these rows mustn't sell the one that slides under the pointer.
        foreach (var movingRow in rows.Skip(IsEndVisible ? 0 : gapIndex))
            movingRow.MovementGuard.OnMoved();

        Tweener.FromTo(rows.Count + 1, rows.Count, length => Arrange(length, gapIndex), CollapseSeconds).LinkedTo(Object);
    }

    public override void Hide()
    {
        base.Hide();
        Object.Active = false;
        RaiseHideFinished();
    }
}
