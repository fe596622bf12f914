/*
 * Receives a reward part by part, when Set passes the panel to reward.Handle. Experience, stamina,
 * and currencies and packs with a counter are written at once, while other parts are summed in
 * three fields. The handlers only add to these sums, so Reset has to clear them before a reward is
 * read.
 */
namespace Skelmoor;

/// <summary>Maps the parts of a reward to counters.</summary>
public sealed partial class RewardPanel : IQuestRewardHandler
{
    // The sums of parts that share a counter. Set shows them when all parts have been read.
    int buffsToHandle;
    /// <summary>
    /// ShowItemSprites also compares this with the number of parts that have pictures, and adds the
    /// suitcase if this is higher.
    /// </summary>
    int boxesToHandle;
    int defaultRewardToHandle;

    public void HandleRewardXP(int xp) => SetExperience(xp);

    public void HandleRewardStamina(int stamina) => SetStamina(stamina);

    public void HandleRewardCurrency(InGameCurrencies currency, int min, int max)
    {
        // Spins are only shown at the wheel.
        if (currency == InGameCurrencies.Spins)
            return;
        // A range such as 10 to 20 has no single number to show, so amounts must be resolved
        // beforehand.
        if (min != max)
            throw new NotSupportedException("Cannot use unresolved currency");

        SetOrCountAsOther(FindResource(currency), min, currency);
    }

    public void HandlePacks(Shop.Box pack, int count) => SetOrCountAsOther(FindResource(pack), count, pack);

    void SetOrCountAsOther(Resource? resource, int amount, Enum kind)
    {
        if (resource is { } known)
        {
            this[known].SetResourceTargetValue(amount);
            return;
        }

        // The parcel stands for whatever has no counter: 3 packs of an unknown kind add 3 to its
        // number.
        Log.Warning($"RewardPanel has no counter for {kind}");
        defaultRewardToHandle += amount;
    }

    public void HandleRewardItem(CollectableItem item, int count) => boxesToHandle += count;

    public void HandleRewardCarPart(CarPartId part, int count) => boxesToHandle += count;

    public void HandlePaint(PaintManager.Paint paint) => boxesToHandle++;

    public void HandleRandomPaints(int count) => boxesToHandle += count;

    public void HandleRandomItem(QuestReward.RandomElement element) => boxesToHandle += element.Count;

    public void HandleBuff(BuffManager.Type buff, int count) => buffsToHandle += count;

    public void HandleRandomBuffs(int count) => buffsToHandle += count;

    public void HandleUnits(CreatureType unit) => defaultRewardToHandle++;

    /// <summary>
    /// Adds one per call, however many rarities the list holds.
    /// </summary>
    public void HandleRandomUnits(List<CreatureTemplate.CreatureRarity> types) => defaultRewardToHandle++;

    public void HandleUnitSkins(SkinnedCreature skinnedCreature) => defaultRewardToHandle++;

    public void HandleFeature(string feature) => defaultRewardToHandle++;
}
