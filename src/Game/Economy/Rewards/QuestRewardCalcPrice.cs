/*
 * Adds up what a reward is worth by passing a handler to QuestReward.Handle, which reports the
 * contents to it. Each supported kind adds its unit price times its count to Price, which starts
 * as an empty reward. Any other kind throws NotSupportedException, so a caller gets a complete
 * price or none. Price accumulates, so each calculation needs a new handler.
 */
namespace Skelmoor;

/// <summary>Calculates a reward's price at the seller, who only trades items, parts of the bus, common boxes and fuel.</summary>
public static class QuestRewardCalcPrice
{
    public static QuestReward CalcPrice(QuestReward reward)
    {
        var handler = new QRPriceHandler();
        reward.Handle(handler);
        return handler.Price;
    }

    sealed class QRPriceHandler : IQuestRewardHandler
    {
        public QuestReward Price { get; private set; } = new();

        /// <summary>
        /// SellPrice is itself a reward, so the item decides the currency it is sold for.
        /// </summary>
        public void HandleRewardItem(CollectableItem item, int count) => Price += item.SellPrice * count;

        public void HandleRewardCarPart(CarPartId part, int count) => Price += RewardServices.Instance.GetPrice(part) * count;

        public void HandleRewardStamina(int stamina) =>
            Price += QuestRewardFactory.FromCurrency(InGameCurrencies.Coins, WebConfigParams.Instance.StaminaSellerPricePerOne * stamina);

        /// <summary>
        /// For a box other than Shop_Box1, the exception comes before the assignment, so Price
        /// keeps its earlier sum.
        /// </summary>
        public void HandlePacks(Shop.Box pack, int count) =>
            Price += pack == Shop.Box.Shop_Box1 ? RewardServices.Instance.BoxPrice * count : throw NoPrice(pack);

        /// <summary>
        /// Fixed amounts are refused like random ones, so one currency in the reward prevents a
        /// price for the rest.
        /// </summary>
        public void HandleRewardCurrency(InGameCurrencies currency, int min, int max) =>
            throw new NotSupportedException("QRPriceHandler invalid currency: " + currency);

        public void HandleRewardXP(int xp) => throw NoPrice("XP");
        public void HandleBuff(BuffManager.Type buff, int count) => throw NoPrice(buff);
        public void HandleRandomBuffs(int count) => throw NoPrice("random buffs");
        public void HandlePaint(PaintManager.Paint paint) => throw NoPrice(paint);
        public void HandleRandomPaints(int count) => throw NoPrice("random paints");
        public void HandleRandomItem(QuestReward.RandomElement element) => throw NoPrice("random items");
        public void HandleUnits(CreatureType unit) => throw NoPrice(unit);
        public void HandleRandomUnits(List<CreatureTemplate.CreatureRarity> types) => throw NoPrice("random people");
        public void HandleFeature(string feature) => throw NoPrice(feature);
        public void HandleUnitSkins(SkinnedCreature skinnedCreature) => throw NoPrice(skinnedCreature);

        static NotSupportedException NoPrice(object thing) => new("The seller has no price for " + thing);
    }
}
