namespace Skelmoor;

/// <summary>What the player's wallet holds, in the order in which it is shown and saved.</summary>
public enum InGameCurrencies { None = -1, Coins, Spins, Prem, Tickets, XmasGifts, Pumpkin, Count }
