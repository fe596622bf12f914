using Entry = Skelmoor.PutItemPanel.CollectableItemsWrapper;

namespace Skelmoor;

/// <summary>What a <see cref="PutItemMenu"/> lists, where it points, and what it suggests if the list is empty.</summary>
public sealed class PutItemMenuOptions
{
    public IReadOnlyList<Entry> Items { get; set; } = [];

    /// <summary>The chance of each entry, in percent; null shows none.</summary>
    public IReadOnlyList<int>? Chances { get; set; }

    /// <summary>The arrow's target, from the centre of the screen: see <see cref="PutItemMenu.ToLocal"/>.</summary>
    public Vector2 ArrowPosition { get; set; }

    /// <summary>The side of the list with the arrow: bottom or top.</summary>
    public Corners.CornerType Corner { get; set; } = Corners.CornerType.Bottom;

    public string? HeaderText { get; set; }
    public Func<Entry, bool>? IsSelected { get; set; }

    // The items needed by the caller, so that an empty list can say where to get them.
    public Func<CollectableItem, bool>? IsItemFromBattleNeeded { get; set; }
    public Func<QuestReward, bool>? IsRewardSuitable { get; set; }
    public ShopMenu.OpenState ShopState { get; set; } = ShopMenu.OpenState.Items;

    /// <summary>Whether an empty list has no buttons to the seller and the shop.</summary>
    public bool DenySellerButton { get; set; }

    /// <summary>Whether an empty list never offers to open a time box.</summary>
    public bool DenyTimeBoxButton { get; set; }

    public void SetItems(IEnumerable<KeyValuePair<CollectableItem, int>> items) =>
        SetItems(items.Select(it => new InventoryItem(it.Key, it.Value)));

    public void SetItems(IEnumerable<InventoryItem> items) => Items = [.. items.Select(it => new Entry(it.Item, it.Count))];

    public void SetParts(IEnumerable<CarPartId> parts) =>
        Items = [.. parts.CountBy(part => part).Select(it => new Entry(it.Key, it.Value))];

    public void SetPaints()
    {
        Items = [.. PaintManager.Instance.UnlockedPaints.Select(paint => new Entry(paint, 1))];
        IsSelected = entry => entry.Paint == PaintManager.Instance.Current;
    }

    public void SetPossibleMissionRewards(PossibleMissionReward possible)
    {
        var remainingItems = possible.Items.OfType<PossibleMissionReward.PossibleRewardItem>().ToList();
        Items = [.. remainingItems.Select(it => new Entry(it.Item, 1))];
        Chances = [.. remainingItems.Select(it => it.ConfigChance)];
    }
}
