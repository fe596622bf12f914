/*
 * Breaks a reward into a list of smaller ones, in the order in which QuestReward.Handle reports
 * the contents. Each handler method builds a reward with one thing in it, and Add puts as many
 * copies in the list as there are pieces. XP, stamina, a currency amount and the boxes of one type
 * stay together as one entry. Random currencies must be resolved before the split.
 */
namespace Skelmoor;

/// <summary>Splits a reward, so that each part can have its own box or card.</summary>
public static class QuestRewardSplit
{
    public static List<QuestReward> Split(QuestReward reward)
    {
        var handler = new QRSplitHandler();
        reward.Handle(handler);
        return handler.HandleResult;
    }

    sealed class QRSplitHandler : IQuestRewardHandler
    {
        public List<QuestReward> HandleResult { get; } = [];

        public void HandleRewardXP(int xp) => Add(new QuestReward { XP = xp });

        public void HandleRewardStamina(int stamina) => Add(new QuestReward { Stamina = stamina });

        public void HandleRewardCurrency(InGameCurrencies currency, int min, int max)
        {
            // The entry is built with FromCurrency, which can only hold a fixed amount.
            if (min != max)
                throw new NotSupportedException("Cannot to handle unresolved currency");

            Add(QuestRewardFactory.FromCurrency(currency, min));
        }

        /// <summary>
        /// An item with a count of 3 becomes three rewards with a count of 1.
        /// </summary>
        public void HandleRewardItem(CollectableItem item, int count) => Add(new QuestReward { Items = { [item] = 1 } }, count);

        public void HandleRewardCarPart(CarPartId part, int count) => Add(new QuestReward { CarParts = { [part] = 1 } }, count);

        /// <summary>
        /// Three boxes of one type become a single reward with a count of 3, unlike items.
        /// </summary>
        public void HandlePacks(Shop.Box pack, int count) => Add(new QuestReward { Packs = { [pack] = count } });

        public void HandleBuff(BuffManager.Type buff, int count) => Add(new QuestReward { Buffs = { [buff] = 1 } }, count);

        public void HandleRandomBuffs(int count) => Add(new QuestReward { RandomBuffs = 1 }, count);

        public void HandlePaint(PaintManager.Paint paint) => Add(new QuestReward { Paints = { paint } });

        public void HandleRandomPaints(int count) => Add(new QuestReward { RandomPaints = 1 }, count);

        public void HandleRandomItem(QuestReward.RandomElement element) =>
            Add(new QuestReward { RandomItems = { new(element.ItemCategory, element.AvailableTypes, 1) } }, element.Count);

        public void HandleUnits(CreatureType unit) => Add(new QuestReward { Units = { unit } });

        /// <summary>
        /// The rarities stay in one reward, because together they are the choices for a single
        /// unit. One reward for each would give several units.
        /// </summary>
        public void HandleRandomUnits(List<CreatureTemplate.CreatureRarity> types)
        {
            var reward = new QuestReward();
            reward.RandomUnitTypes.AddRange(types);
            Add(reward);
        }

        public void HandleFeature(string feature) => Add(new QuestReward { Features = { feature } });

        public void HandleUnitSkins(SkinnedCreature skinnedCreature) =>
            Add(new QuestReward { UnitSkins = { [skinnedCreature.CreatureType] = [skinnedCreature.Skin] } });

        void Add(QuestReward reward, int count = 1)
        {
            // Each entry is its own copy, so resolving or giving one leaves the others unchanged.
            // A count of zero or less adds nothing.
            for (int i = 0; i < count; i++)
                HandleResult.Add(reward.Clone());
        }
    }
}
