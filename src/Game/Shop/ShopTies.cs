namespace Skelmoor;

/// <summary>
/// What the shop asks of the store, the seller, the offers and this week's event. Each of them answers here once it stands; until then
/// nothing costs money.
/// </summary>
public class ShopTies
{
    public static ShopTies Instance { get; set; } = new();

    /// <summary>An offer, the seller or an event has something that the player hasn't seen.</summary>
    public virtual bool HasNews => false;
}
