namespace Skelmoor;

/// <summary>
/// An item that raises one stat of a person by a level's worth. The catalogue makes each of them once, so the same item is always
/// the same object.
/// </summary>
public sealed partial class CollectableItem
{
    public required string Id { get; init; }
    public ItemType Type { get; init; }

    /// <summary>Its weight in random draws.</summary>
    public int ChanceDropExplore { get; init; }

    // What it adds to each stat; all but one are 0.
    public int HealthPoints { get; init; }
    public int Damage { get; init; }
    public int BulletDamage { get; init; }
    public int MoveSpeed { get; init; }
    public int Fortune { get; init; }

    /// <summary>What the seller pays the player for it.</summary>
    public QuestReward BuyPrice { get; init; } = new();

    /// <summary>What he asks for it.</summary>
    public QuestReward SellPrice { get; init; } = new();

    public override string ToString() => $"{Id} {Type}";
}
