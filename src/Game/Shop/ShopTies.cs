namespace Skelmoor;

/// <summary>
/// What the shop asks of the store, the seller, the offers and this week's event. Each of them answers here once it stands; until then
/// nothing costs money.
/// </summary>
public class ShopTies
{
    public static ShopTies Instance { get; set; } = new();

    /// <summary>Begins a payment with money. If it succeeds, the store tells <see cref="ProductsManager.OnPurchaseReceived"/>.</summary>
    /// <returns>false if nobody takes it</returns>
    public virtual bool RequestPayment(StoreProductId id)
    {
        Log.Warning("No store sells " + id);
        return false;
    }

    /// <summary>0 until the store has told.</summary>
    public virtual double PriceOf(StoreProductId id) => 0;

    /// <summary>An offer, the seller or an event has something that the player hasn't seen.</summary>
    public virtual bool HasNews => false;

    /// <summary>Boxes of the festival that the player has opened.</summary>
    public virtual int SeasonalEventBoxOpenedCount => 0;
}
