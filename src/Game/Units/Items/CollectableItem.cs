namespace Skelmoor;

/// <summary>
/// A kind of item that raises one stat of a person when it is used for a level. Each kind is a single object, compared by reference.
/// </summary>
public sealed class CollectableItem : IComparable<CollectableItem>
{
    public required string Id { get; init; }
    public ItemType Type { get; init; }

    /// <summary>The weight in random draws.</summary>
    public int ChanceDropExplore { get; init; }

    // the points added to each stat; all but one are 0
    public int HealthPoints { get; init; }
    public int Damage { get; init; }
    public int BulletDamage { get; init; }
    public int MoveSpeed { get; init; }

    /// <summary>Luck, which raises agility and the chance of critical hits.</summary>
    public int Fortune { get; init; }

    /// <summary>The price that the seller pays.</summary>
    public QuestReward BuyPrice { get; init; } = new();

    /// <summary>The price that the seller charges.</summary>
    public QuestReward SellPrice { get; init; } = new();

    /// <summary>Returns the points that the item adds to a stat.</summary>
    public int GetValue(UnitUpgradeManager.UpgradeType upgradeType) => upgradeType switch
    {
        UnitUpgradeManager.UpgradeType.Health => HealthPoints,
        UnitUpgradeManager.UpgradeType.Melee => Damage,
        UnitUpgradeManager.UpgradeType.Ranged => BulletDamage,
        UnitUpgradeManager.UpgradeType.Speed => MoveSpeed,
        UnitUpgradeManager.UpgradeType.Fortune => Fortune,
        _ => throw new ArgumentOutOfRangeException(nameof(upgradeType), upgradeType, null),
    };

    /// <summary>Whether the item fits into one of the unit's slots.</summary>
    public bool IsEffectiveForUnit(CreatureTemplate creature)
    {
        for (int slot = 0; slot < UnitUpgradeManager.UpgradeSlotCount; slot++)
        {
            if (GetValue(UnitUpgradeManager.GetUpgradeTypeForSlot(slot, creature)) != 0)
                return true;
        }

        return false;
    }

    /// <summary>Returns the first stat that the item raises.</summary>
    public UnitUpgradeManager.UpgradeType GetPrimaryStat()
    {
        if (HealthPoints != 0)
            return UnitUpgradeManager.UpgradeType.Health;
        if (Damage != 0)
            return UnitUpgradeManager.UpgradeType.Melee;
        if (BulletDamage != 0)
            return UnitUpgradeManager.UpgradeType.Ranged;

        return Fortune != 0 ? UnitUpgradeManager.UpgradeType.Fortune : throw new InvalidOperationException(Id + " raises no stat");
    }

    /// <summary>Sorts rare and strong items before others.</summary>
    public int CompareTo(CollectableItem? other) => other == null ? -1 : other.Rank.CompareTo(Rank);

    (ItemType, int, int, int, int, int) Rank => (Type, HealthPoints, Damage, BulletDamage, MoveSpeed, Fortune);

    public override string ToString() => $"{Id} {Type}";

    internal static CollectableItem Read(string id, ConfigValues row)
    {
        int sellPrice = row.GetInt("sellPrice", min: 1, max: 10_000);
        int buyPrice = row.GetInt("buyPrice", min: 1, max: sellPrice);
        var item = new CollectableItem
        {
            Id = id,
            Type = row.GetParsed("type", EnumUtils.Parse<ItemType>),
            ChanceDropExplore = row.GetInt("chanceDropExplore", min: 1),
            HealthPoints = row.GetInt("healthPoints", min: 0),
            Damage = row.GetInt("damage", min: 0),
            BulletDamage = row.GetInt("bulletDamage", min: 0),
            MoveSpeed = row.GetInt("moveSpeed", min: 0),
            Fortune = row.GetInt("fortune", min: 0),
            BuyPrice = Coins(buyPrice),
            SellPrice = Coins(sellPrice),
        };

        // No slot takes items that only raise speed.
        if (item is { HealthPoints: 0, Damage: 0, BulletDamage: 0, Fortune: 0 })
            row.ReportFault("healthPoints", "Item is incorrect: it must raise health, damage or fortune");

        return item;

        static QuestReward Coins(int count) => QuestRewardFactory.FromCurrency(InGameCurrencies.Coins, count);
    }
}
