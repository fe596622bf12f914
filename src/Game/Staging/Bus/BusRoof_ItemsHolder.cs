namespace Skelmoor;

/// <summary>The load on the roof rack: luggage, cans and coins. It grows with the owner's possessions.</summary>
public sealed class BusRoof_ItemsHolder : Component
{
    public enum ItemType { coins, items, fuel }

    /// <summary>The piles, from the far side of the rack to the near side. Positions are relative to the centre of the bus.</summary>
    static readonly (ItemType Type, int From, string Picture, float X, float Y, float Scale)[] piles =
    [
        (ItemType.items, 30, "bus/cargo-brolly", -80, 61, 0.9f),
        (ItemType.items, 10, "bus/cargo-case", -97, 54, 1),
        (ItemType.items, 1, "bus/cargo-bag", -73, 51.5f, 1),
        (ItemType.fuel, 10, "bus/cargo-can", -53, 54, 1),
        (ItemType.fuel, 50, "bus/cargo-can", -41, 54, 1),
        (ItemType.fuel, 100, "bus/cargo-can", -29, 54, 1),
        (ItemType.coins, 10_000, "icons/award_coins", -13.5f, 59, 0.75f),
        (ItemType.coins, 2000, "icons/award_coins", -8, 52, 0.75f),
        (ItemType.coins, 500, "icons/award_coins", -18, 51.5f, 0.75f),
    ];

    readonly List<BusRoof_Item> items = [];
    (int Money, int Stamina, int Items)? forcedAmounts;

    public IReadOnlyList<BusRoof_Item> Items => items;

    protected override void OnCreate()
    {
        foreach (var (type, from, picture, x, y, scale) in piles)
        {
            var pile = new SceneObject(picture, Object) { Position = new Vector3(x, y, -0.001f * items.Count), Scale = new Vector2(scale) };
            pile.Add(new SpriteRenderer { Sprite = Assets.GetSprite(picture) });
            items.Add(pile.Add(new BusRoof_Item { Type = type, MinAmountToAppear = from }));
        }

        MoneyManager.Instance.CurrencyChanged[InGameCurrencies.Coins] += OnAmountChanged;
        StaminaManager.Instance.StaminaChanged += OnAmountChanged;
        ItemStorage.Instance.ItemChanged += CheckShowing;
        CheckShowing();
    }

    protected override void OnDestroy()
    {
        MoneyManager.Instance.CurrencyChanged[InGameCurrencies.Coins] -= OnAmountChanged;
        StaminaManager.Instance.StaminaChanged -= OnAmountChanged;
        ItemStorage.Instance.ItemChanged -= CheckShowing;
    }

    /// <summary>Shows these amounts instead of the player's, for another player's bus.</summary>
    public void SetupForceItems(int money, int stamina, int items)
    {
        forcedAmounts = (money, stamina, items);
        CheckShowing();
    }

    // The two events pass different numbers, none of which is needed.
    void OnAmountChanged(int first, int second) => CheckShowing();

    void CheckShowing()
    {
        var (money, stamina, itemCount) = forcedAmounts
            ?? (MoneyManager.Instance.Coins, StaminaManager.Instance.Stamina, ItemStorage.Instance.AvailableItemsCount);
        foreach (var item in items)
            item.CheckShowing(money, stamina, itemCount);
    }
}

/// <summary>One of the piles on the roof rack. It is visible while the owner has enough of its kind.</summary>
public sealed class BusRoof_Item : Component
{
    public required BusRoof_ItemsHolder.ItemType Type { get; init; }
    public required int MinAmountToAppear { get; init; }

    public void CheckShowing(int money, int stamina, int items)
    {
        int amount = Type switch
        {
            BusRoof_ItemsHolder.ItemType.coins => money,
            BusRoof_ItemsHolder.ItemType.fuel => stamina,
            _ => items,
        };
        Object.Active = amount >= MinAmountToAppear;
    }
}
