/*
 * Turns a reward into the text that RewardTextReader parses. QuestReward.Handle reports the
 * contents one after the other, and the handler appends a token for each to a shared builder, so
 * the order of the text is the order of those calls. Write sets the separators; only range limits
 * and further skins are appended directly to the token before them.
 */
using System.Globalization;
using System.Text;

namespace Skelmoor;

/// <summary>
/// Writes a reward as text that can be read again. The safe's coins and the ids of store products are left out, because <see
/// cref="QuestReward.Handle"/> skips them.
/// </summary>
public static class QuestRewardSaveToString
{
    public static string SaveToString(QuestReward reward)
    {
        var handler = new QRStringHandler();
        reward.Handle(handler);
        return handler.Text;
    }

    sealed class QRStringHandler : IQuestRewardHandler
    {
        readonly StringBuilder builder = new();
        /// <summary>
        /// The unit of the latest skin, which tells whether the next skin can extend the same
        /// token.
        /// </summary>
        CreatureType lastSkinnedUnit;

        public string Text => builder.ToString();

        public void HandleRewardXP(int xp) => Write(QuestRewardTokens.Xp, xp);

        public void HandleRewardStamina(int stamina) => Write(QuestRewardTokens.Stamina, stamina);

        /// <summary>
        /// Equal limits mean a fixed amount: 100 and 100 give "Coins 100", while 10 and 20 give
        /// "Coins 10-20".
        /// </summary>
        public void HandleRewardCurrency(InGameCurrencies currency, int min, int max)
        {
            Write(currency, min);
            if (min != max)
                builder.Append(QuestRewardTokens.SplitRange).Append(CultureInfo.InvariantCulture, $"{max}");
        }

        /// <summary>
        /// Items have no keyword. Their id is the kind, which the reader looks up with FindItem.
        /// </summary>
        public void HandleRewardItem(CollectableItem item, int count) => Write(item.Id, count);

        public void HandleRewardCarPart(CarPartId part, int count) => Write(QuestRewardTokens.PartJsonPrefix + part, count);

        /// <summary>Writes boxes in lower case, as everywhere in saves and the configuration.</summary>
        public void HandlePacks(Shop.Box pack, int count) => Write(pack.ToString().ToLowerInvariant(), count);

        public void HandleBuff(BuffManager.Type buff, int count) => Write(QuestRewardTokens.Buff, buff, count);

        public void HandleRandomBuffs(int count) => Write(QuestRewardTokens.RandomBuffs, count);

        public void HandlePaint(PaintManager.Paint paint) => Write(QuestRewardTokens.Paint, paint);

        public void HandleRandomPaints(int count) => Write(QuestRewardTokens.RandomPaints, count);

        public void HandleRandomItem(QuestReward.RandomElement element)
        {
            // The other categories have no keyword, so they throw here instead of producing text
            // that can't be read.
            string kind = element.ItemCategory switch
            {
                QuestReward.RandomElement.Category.Item => QuestRewardTokens.RandomItems,
                QuestReward.RandomElement.Category.CarPart => QuestRewardTokens.RandomCarParts,
                _ => throw new InvalidOperationException("QuestRewardSaveToString invalid RandomItem category: " + element.ItemCategory),
            };
            // The count must come before the rarities, because the reader takes the first value as
            // the count, as in "RandomItems 2 CommonItem RareItem".
            Write([kind, element.Count, .. element.AvailableTypes]);
        }

        public void HandleUnits(CreatureType unit) => Write(QuestRewardTokens.Unit, unit);

        /// <summary>
        /// The list must not be empty: the reader takes the keyword alone as all rarities.
        /// </summary>
        public void HandleRandomUnits(List<CreatureTemplate.CreatureRarity> types) => Write([QuestRewardTokens.RandomUnit, .. types]);

        public void HandleFeature(string feature) => Write(feature);

        /// <summary>Writes a skin. Skins of the same person follow each other and share a token.</summary>
        public void HandleUnitSkins(SkinnedCreature skinnedCreature)
        {
            // The skin is appended to the end of the text, whatever stands there, so no other
            // content may come between skins of one unit. Skins 1 and 3 give "1,3".
            if (skinnedCreature.CreatureType == lastSkinnedUnit)
                builder.Append(QuestRewardTokens.SplitSkins).Append(CultureInfo.InvariantCulture, $"{skinnedCreature.Skin}");
            else
                Write(QuestRewardTokens.UnitSkin, skinnedCreature.CreatureType, skinnedCreature.Skin);

            lastSkinnedUnit = skinnedCreature.CreatureType;
        }

        void Write(params object[] words)
        {
            // The separator goes before each token except the first, so the text doesn't end with
            // one.
            if (builder.Length > 0)
                builder.Append(QuestRewardTokens.SplitRewards);

            var texts = words.Select(word => Convert.ToString(word, CultureInfo.InvariantCulture));
            builder.AppendJoin(QuestRewardTokens.SplitTokens, texts);
        }
    }
}
