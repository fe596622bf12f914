namespace Skelmoor;

/// <summary>The currencies in the player's wallet, in the order of display and saves.</summary>
public enum InGameCurrencies { None = -1, Coins, Spins, Prem, Tickets, XmasGifts, Pumpkin, Count }
