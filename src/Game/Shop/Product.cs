namespace Skelmoor;

/// <summary>Something in the shop: what it is, what it costs and what it brings.</summary>
public sealed class Product
{
    readonly Lazy<QuestReward> reward;
    Lazy<ProductCost> cost;

    public ProductId Id { get; }
    public ProductId.ProductCategory Category => Id.Category;
    public string ShortId => Id.ShortId;
    public ProductCost Cost => cost.Value;

    /// <summary>What the buyer gets. Give a clone: all purchases share this, and its random part is drawn for each.</summary>
    public QuestReward Reward => reward.Value;

    public Product(ProductId id, ProductCost cost, QuestReward reward) : this(id, () => cost, () => reward) { }

    /// <param name="readCost">called at the first use; what it names may have to be read first</param>
    /// <param name="readReward">the same</param>
    internal Product(ProductId id, Func<ProductCost> readCost, Func<QuestReward> readReward)
    {
        Id = id;
        cost = new Lazy<ProductCost>(readCost);
        reward = new Lazy<QuestReward>(readReward);
    }

    public void ChangeCost(ProductCost newCost) => cost = new Lazy<ProductCost>(newCost);

    public override string ToString() => $"{Id} cost:'{Cost}' reward:'{Reward}'";
}
