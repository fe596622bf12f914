/*
 * Walks through a reward and calls the handler's method for each kind of content, skipping amounts
 * of 0 and empty lists. The order of the calls matters to handlers that keep only the latest one,
 * as QRLocalization does. Names of store products aren't passed on.
 */
namespace Skelmoor;

public sealed partial class QuestReward
{
    /// <summary>Calls the handler for each part, in display order. Coins for the safe are left out.</summary>
    public void Handle(IQuestRewardHandler handler)
    {
        if (XP != 0)
            handler.HandleRewardXP(XP);
        if (Stamina != 0)
            handler.HandleRewardStamina(Stamina);

        HandleCurrencies(handler);
        HandleEach(Items, handler.HandleRewardItem);
        HandleEach(CarParts, handler.HandleRewardCarPart);
        HandleEach(Packs, handler.HandlePacks);
        HandleEach(Buffs, handler.HandleBuff);
        Paints.ForEach(handler.HandlePaint);

        foreach (var element in RandomItems.Where(element => element.Count != 0))
            handler.HandleRandomItem(element);

        if (RandomBuffs != 0)
            handler.HandleRandomBuffs(RandomBuffs);
        if (RandomPaints != 0)
            handler.HandleRandomPaints(RandomPaints);
        // The rarities go out together in one call, unlike the people below, who get one call
        // each.
        if (RandomUnitTypes.Count > 0)
            handler.HandleRandomUnits(RandomUnitTypes);

        Units.ForEach(handler.HandleUnits);
        foreach (string feature in Features)
            handler.HandleFeature(feature);

        foreach (var (unit, skins) in UnitSkins)
            skins.ForEach(skin => handler.HandleUnitSkins(new SkinnedCreature(unit, skin)));
    }

    /// <summary>Calls the handler once per currency: a fixed and a random amount become one range.</summary>
    void HandleCurrencies(IQuestRewardHandler handler)
    {
        foreach (var (currency, amount) in Currencies.Where(it => it.Value != 0))
        {
            // Without a random amount the range is empty, so min equals max. A fixed 100 with a
            // random 20 to 50 is passed as 120 to 150.
            var range = RandomCurrencies.GetValueOrDefault(currency);
            handler.HandleRewardCurrency(currency, amount + range.Min, amount + range.Max);
        }

        // Takes the currencies that the first loop skipped; without the check for 0, one with both
        // amounts would be passed twice.
        foreach (var (currency, range) in RandomCurrencies.Where(it => Currencies[it.Key] == 0 && !it.Value.IsZero))
            handler.HandleRewardCurrency(currency, range.Min, range.Max);
    }

    static void HandleEach<T>(IDictionary<T, int> counts, Action<T, int> handle)
    {
        // Entries are read while the handler runs, so it must not add to or remove from this
        // reward. Negative counts are passed on.
        foreach (var (thing, count) in counts.Where(it => it.Value != 0))
            handle(thing, count);
    }
}
