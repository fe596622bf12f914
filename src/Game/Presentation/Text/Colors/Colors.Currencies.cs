namespace Skelmoor;

public static partial class Colors
{
    /// <summary>Returns the text palette index for amounts of a currency.</summary>
    public static int GetPaletteIndexForCurrency(InGameCurrencies currency) => currency switch
    {
        InGameCurrencies.Coins => CoinsPaletteIndex,
        InGameCurrencies.Prem => PremPaletteIndex,
        InGameCurrencies.Tickets => TicketsPaletteIndex,
        InGameCurrencies.Pumpkin => HalloweenPaletteIndex,
        _ => 0,
    };
}
