using static Skelmoor.ProductId;

namespace Skelmoor;

/// <summary>Fills the card of a currency pack.</summary>
public sealed class ShopCardRefresher : CardRefresher
{
    RewardPanel titleReward = null!;

    /// <summary>The discount, in percent.</summary>
    public int Discount { get; private set; }

    protected override void OnCreate()
    {
        var stage = Card.Stage;
        stage.AddRays(ProductsManager.GetLightSpriteForProduct(Product), TextAnchor.UpperCenter, 0, -34, size: 130);

        var picture = stage.AddFittedImage(ProductsManager.GetSpriteForProduct(Product), TextAnchor.UpperCenter, 0, -31, size: 68).Object;
        if (Product.Category == ProductCategory.PremPack)
            picture.Add(new StarParticles { Size = 0.5f, IntervalSeconds = 0.5f });

        var amount = stage.AddRect("amount", TextAnchor.UpperCenter, 0, -71, 0, 0).Object;
        amount.Scale = new Vector2(1.2f);
        titleReward = RewardPanel.Template.Create(amount).Require<RewardPanel>();
        titleReward.Set(Product.Reward);
    }

    public override void Refresh()
    {
        bool isGift = Product.Cost.IsFree && !IsPurchased;
        string categoryColor = Product.Category switch
        {
            ProductCategory.PremPack => "green",
            ProductCategory.Pumpkin => "purple",
            _ => "blue",
        };
        Card.ShowProduct(isGift ? "yellow" : categoryColor, ProductsManager.GetTitleForProduct(Product), SoldOutKey);
        Card.RefreshFirstPurchaseNote();
    }

    public void SetDiscount(double percent)
    {
        Discount = (int)Math.Floor(percent);
        Card.ShowDiscount(Discount);
    }

    protected override void Deliver(ProductsManager.Purchase purchase)
    {
        purchase.GiveReward(animate: true);
        titleReward.AnimateFlyingReward(purchase.Reward);
    }
}
