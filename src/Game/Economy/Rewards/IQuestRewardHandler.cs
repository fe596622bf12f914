namespace Skelmoor;

/// <summary>Visits a reward part by part, to write, price or show it. Empty parts are skipped.</summary>
public interface IQuestRewardHandler
{
    void HandleRewardXP(int xp);
    void HandleRewardStamina(int stamina);

    /// <param name="max">larger than min for an amount that is still random</param>
    void HandleRewardCurrency(InGameCurrencies currency, int min, int max);
    void HandleRewardItem(CollectableItem item, int count);
    void HandleRewardCarPart(CarPartId part, int count);

    /// <param name="pack">the type of the boxes</param>
    void HandlePacks(Shop.Box pack, int count);

    void HandleBuff(BuffManager.Type buff, int count);
    void HandleRandomBuffs(int count);
    void HandlePaint(PaintManager.Paint paint);
    void HandleRandomPaints(int count);
    void HandleRandomItem(QuestReward.RandomElement element);
    void HandleUnits(CreatureType unit);
    void HandleRandomUnits(List<CreatureTemplate.CreatureRarity> types);
    void HandleFeature(string feature);
    void HandleUnitSkins(SkinnedCreature skinnedCreature);
}
