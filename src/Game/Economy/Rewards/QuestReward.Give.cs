namespace Skelmoor;

public sealed partial class QuestReward
{
    /// <summary>Whether giving it again is an error.</summary>
    bool given;

    /// <summary>Gives the reward to the player. Random parts are decided first, and replaced by the result.</summary>
    /// <param name="animate">whether bars and counters wait for flying icons to land</param>
    /// <param name="markAsGiven">whether giving it again is an error</param>
    /// <returns>a copy that still has its random parts, but with the coins that actually went into the safe</returns>
    public QuestReward Give(bool animate, bool markAsGiven, DropManager.RandomSeed seed)
    {
        var unresolvedReward = Clone();
        if (markAsGiven && given)
            throw new InvalidOperationException("reward is already given");

        if (IsRandom)
            Resolve(seed, excludeRewards: null);
        if (markAsGiven)
            given = true;

        // The button that claimed the reward may do something else now.
        DoubleClickGuard.IgnoreSecondPress();

        // The safe only takes the coins for which it has room. Coins that are still flying are already in it.
        int safeCoins = SafeManager.Instance.Coins;
        GiveAmounts(animate);
        unresolvedReward.SafeCoins = SafeManager.Instance.Coins - safeCoins;
        GiveItemsAndUnlocks(RewardServices.Instance, defersEvents: animate);

        return unresolvedReward;
    }

    /// <summary>Gives the reward like <see cref="Give"/>.</summary>
    /// <returns>what the player got: the results of random parts, and the coins that actually went into the safe</returns>
    public QuestReward GiveAndGetResult(bool animate, DropManager.RandomSeed seed)
    {
        int safeCoins = Give(animate, markAsGiven: true, seed).SafeCoins;
        var result = Clone();
        result.SafeCoins = safeCoins;
        return result;
    }

    void GiveAmounts(bool animate)
    {
        foreach (var (currency, amount) in Currencies)
        {
            if (animate)
                MoneyManager.Instance.AddCurrencyToStash(currency, amount);
            else
                MoneyManager.Instance.AddCurrency(currency, amount);
        }

        if (animate)
        {
            RankStorage.Instance.AddXPToStash(XP);
            StaminaManager.Instance.AddToStash(Stamina);
            SafeManager.Instance.AddToStash(SafeCoins);
        }
        else
        {
            RankStorage.Instance.AddXP(XP);
            StaminaManager.Instance.Add(Stamina);
            SafeManager.Instance.AddCoinsToSafe(SafeCoins);
        }
    }

    void GiveItemsAndUnlocks(RewardServices player, bool defersEvents)
    {
        foreach (var (item, count) in Items.Where(it => it.Value > 0))
            player.AddItem(item, count, defersEvents);

        if (CarPartsList.Any())
            player.AddCarParts(CarPartsList, defersEvents);

        foreach (var (box, count) in Packs.Where(it => it.Value > 0))
            player.AddBox(box, count, defersEvents);

        foreach (var (buff, count) in Buffs.Where(it => it.Value > 0))
            player.AddBuff(buff, count, defersEvents);

        foreach (var paint in Paints)
            player.UnlockPaint(paint, defersEvents);

        Units.ForEach(player.AddUnit);
        foreach (string feature in Features)
            player.ClaimFeature(feature);

        foreach (var (unit, skins) in UnitSkins)
            skins.ForEach(skin => player.AddSkin(new SkinnedCreature(unit, skin)));

        InApps.ForEach(player.MarkAsPurchased);
    }
}
