namespace Skelmoor;

/// <summary>A product in the shop, with its price and contents.</summary>
public sealed class Product
{
    readonly Lazy<QuestReward> reward;
    Lazy<ProductCost> cost;

    public ProductId Id { get; }
    public ProductId.ProductCategory Category => Id.Category;
    public string ShortId => Id.ShortId;
    public ProductCost Cost => cost.Value;

    /// <summary>
    /// What the buyer gets. Only give clones, because all purchases share this object and decide its random parts separately.
    /// </summary>
    public QuestReward Reward => reward.Value;

    public Product(ProductId id, ProductCost cost, QuestReward reward) : this(id, () => cost, () => reward) { }

    /// <param name="readCost">called on first use, because it may refer to things that are read later</param>
    /// <param name="readReward">like readCost</param>
    internal Product(ProductId id, Func<ProductCost> readCost, Func<QuestReward> readReward)
    {
        Id = id;
        cost = new Lazy<ProductCost>(readCost);
        reward = new Lazy<QuestReward>(readReward);
    }

    public void ChangeCost(ProductCost newCost) => cost = new Lazy<ProductCost>(newCost);

    public override string ToString() => $"{Id} cost:'{Cost}' reward:'{Reward}'";
}
