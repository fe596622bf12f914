using System.Globalization;

namespace Skelmoor.Workbench;

/// <summary>Describes what the player owns, to detect whether a second click has paid or given something again.</summary>
static class Purse
{
    public static IReadOnlyList<InGameCurrencies> Currencies { get; } =
        [InGameCurrencies.Coins, InGameCurrencies.Prem, InGameCurrencies.Tickets, InGameCurrencies.Pumpkin];

    public static string Now
    {
        get
        {
            // In a fight, coins also come from loot, by another amount each time.
            bool isFighting = GameController.Instance is { IsInProgress: true };
            var currencies = Currencies.Where(it => it != InGameCurrencies.Coins || !isFighting);
            string money = string.Join(' ', currencies.Select(it => $"{it} {MoneyManager.Instance.CurrencyAmount(it)}"));
            int items = ItemStorage.Instance.InventoryWithReservedItems.Sum(it => it.Count);
            int buffs = BuffManager.All.Sum(it => BuffManager.Instance.GetBuffCount(it));
            int people = UnitsManager.Instance.HumanUnits.Count(it => UnitsManager.Instance.IsUnitOwned(it.UnitId));
            int fuel = StaminaManager.Instance.Stamina;
            int bus = BusManager.Instance.Level;
            return string.Create(CultureInfo.InvariantCulture,
                $"{money} fuel {fuel} items {items} buffs {buffs} people {people} bus {bus}");
        }
    }
}
