/*
 * Lets a developer read and change what the player owns, with a line of four cells for each sort
 * of thing. AddEntries builds the lines, using AddKinds for goods that come in several kinds, of
 * which one is shown at a time and its name kept in Switches. The buttons come from AddButtons,
 * which limits a removal to the amount there is. Captions are functions that Rows evaluates again
 * in OnFrame, so new amounts show without a rebuild, whereas a new kind needs Refresh.
 */
namespace Skelmoor.Debugging;

/// <summary>Shows the player's possessions, and adds or removes them.</summary>
sealed class GoodsPanel : DebugPanel
{
    static readonly Shop.Box[] boxes = [Shop.Box.Shop_Box1, Shop.Box.LegBox, Shop.Box.XmasBox, Shop.Box.HWBox];

    protected override void AddEntries()
    {
        var money = MoneyManager.Instance;
        var shop = Shop.Instance;
        var fuel = StaminaManager.Instance;
        var items = ItemStorage.Instance;
        var stars = StarsManager.Instance;
        AddKinds("currency", [.. MoneyManager.AllCurrencies], Icons.GetSpriteName,
            remembered: Switches.LastDebugCurrencySelected,
            remember: name => Switches.LastDebugCurrencySelected = name,
            amount: money.CurrencyAmount,
            add: money.AddCurrency,
            remove: (kind, n) => money.RemoveCurrencyNoLog(QuestRewardFactory.FromCurrency(kind, n)),
            largeStep: 1000);

        AddKinds("box", boxes, kind => "icons/award_box_" + kind,
            remembered: Switches.LastDebugBoxSelected,
            remember: name => Switches.LastDebugBoxSelected = name,
            amount: shop.GetUnopenedAssistantPacksCount,
            add: shop.AddUnopenedPack,
            remove: (kind, n) => shop.AddUnopenedPack(kind, -n),
            largeStep: 5);

        Rows.Text(() => $"Stamina: {fuel.Stamina}");
        AddButtons(() => fuel.Stamina, AddFuel, fuel.Remove, largeStep: 10, "No stamina!");
        Rows.Text(() => $"Stars: {stars.Stars}");
        // Unknown stars count as 0, so "-" does nothing while Stars is null.
        AddButtons(() => stars.Stars ?? 0, stars.AddCheatStars, n => stars.AddCheatStars(-n), largeStep: 100);
        Rows.Text(() => $"Items: {items.AvailableItemsCount}");
        AddButtons(() => items.AvailableItemsCount, AddToEachItem, RemoveRandomItem, largeStep: 1);
        Rows.Text(() => "Buffs: " + string.Join(" / ", BuffManager.All.Select(BuffManager.Instance.GetBuffCount)));
        AddButtons(() => BuffManager.Instance.TotalBuffCount, n => ChangeBuffs(n), n => ChangeBuffs(-n), largeStep: 10);

        void AddFuel(int amount)
        {
            // owned after the first call, but only displayed after the second
            fuel.AddToStash(amount);
            fuel.AddFromStash(amount);
        }

        void AddToEachItem(int count)
        {
            // Copied first, so that the loop doesn't depend on AllItems staying unchanged while
            // AddItem runs.
            foreach (var item in items.AllItems.ToList())
                items.AddItem(item.Id, count);
        }

        void RemoveRandomItem(int count)
        {
            // First would throw on an empty inventory, but "-" calls this only while
            // AvailableItemsCount is above 0.
            var slot = items.AvailableInventory.Shuffle().First();
            items.RemoveItem(slot.Item.Id, count);
        }
    }

    static void ChangeBuffs(int by)
    {
        foreach (var type in BuffManager.All)
        {
            int ownedCount = BuffManager.Instance.GetBuffCount(type);
            // Removal stops at zero for each type: -10 with 3 owned gives Math.Max(-10, -3) = -3,
            // while +10 stays 10.
            BuffManager.Instance.AddBuffToStorage(type, Math.Max(by, -ownedCount));
        }
    }

    /// <summary>Adds a line for things of several kinds. Pressing the name shows the next kind.</summary>
    /// <param name="remembered">the name of the kind shown last</param>
    void AddKinds<T>(
        string what, T[] kinds, Func<T, string> picture, string? remembered, Action<string> remember,
        Func<T, int> amount, Action<T, int> add, Action<T, int> remove, int largeStep)
        where T : struct, Enum
    {
        // Shared by the closures below and not reassigned. ShowNextKind only stores a name, which
        // is read when AddEntries runs again.
        var kind = GetRememberedKind();
        Rows.Button(() => $"{kind}: {amount(kind)}", ShowNextKind).WithIcon(picture(kind), scale: 0.7f);
        AddButtons(() => amount(kind), n => add(kind, n), n => remove(kind, n), largeStep);

        void ShowNextKind()
        {
            // The last kind is followed by the first: with four boxes, index 3 gives 4 % 4 = 0.
            int next = (Array.IndexOf(kinds, kind) + 1) % kinds.Length;
            remember($"{kinds[next]}");
            Refresh();
        }

        T GetRememberedKind()
        {
            if (string.IsNullOrEmpty(remembered))
                return kinds[0];
            // A name may parse and still not be among the kinds offered here, so both are checked.
            if (EnumUtils.TryParse(remembered, out T known) && kinds.Contains(known))
                return known;

            Log.Warning($"Failed to parse {what}: no such name ;{what}Str: {remembered}");
            return kinds[0];
        }
    }

    /// <param name="largeStep">how much the third button adds</param>
    /// <param name="emptyMessage">shown if there is nothing to remove</param>
    void AddButtons(Func<int> amount, Action<int> add, Action<int> remove, int largeStep, string? emptyMessage = null)
    {
        // While held, the step is 1 for the first 20 clicks, then 10, then 100, up to the limit in
        // DebugRows.
        Rows.RepeatingButton("+", add);

        Rows.RepeatingButton("-", step =>
        {
            // A held button may ask for more than there is: a step of 100 with 37 left removes 37.
            if (amount() > 0)
                remove(Math.Min(step, amount()));
            else if (emptyMessage != null)
                Toast(emptyMessage);
        });

        Rows.Button($"+{largeStep}", () => add(largeStep));
    }
}
