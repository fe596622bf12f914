namespace Skelmoor;

public static partial class Colors
{
    /// <summary>Returns the index of the text palette's pair in which amounts of a currency are written.</summary>
    public static int GetPaletteIndexForCurrency(InGameCurrencies currency) => currency switch
    {
        InGameCurrencies.Coins => CoinsPaletteIndex,
        InGameCurrencies.Prem => PremPaletteIndex,
        InGameCurrencies.Tickets => TicketsPaletteIndex,
        InGameCurrencies.Pumpkin => HalloweenPaletteIndex,
        _ => 0,
    };
}
