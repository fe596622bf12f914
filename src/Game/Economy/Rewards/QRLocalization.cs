namespace Skelmoor;

/// <summary>
/// Describes a reward in the player's language: its type, its name and a description. Of several parts, it describes the last one.
/// </summary>
public sealed class QRLocalization : IQuestRewardHandler
{
    /// <param name="Category">the type, such as "Upgrade item"</param>
    /// <param name="Element">the name; null for random contents</param>
    public sealed record HandleResult(string Category, string? Element, string? Description);

    HandleResult? result;

    QRLocalization() { }

    /// <param name="handle">calls the method for the part to describe</param>
    /// <returns>null for an empty reward</returns>
    public static HandleResult? Describe(Action<QRLocalization> handle)
    {
        var localization = new QRLocalization();
        handle(localization);
        return localization.result;
    }

    public void HandleRewardXP(int xp) => Handle("gui.bar.experience.desc");

    public void HandleRewardStamina(int stamina) => Handle("gui.menu.fuel");

    public void HandleRewardCurrency(InGameCurrencies currency, int min, int max) =>
        Handle("rewardCategory.currency", "gui.menu." + currency, $"gui.menu.Currencies.{currency}.description");

    public void HandleRewardItem(CollectableItem item, int count) => Handle("rewardCategory.item", "item." + item.Id);

    public void HandleRewardCarPart(CarPartId part, int count) => Handle("rewardCategory.carPart", "carpart." + part);

    public void HandlePacks(Shop.Box pack, int count) =>
        Handle("rewardCategory.shopbox", "shopbox." + pack.ToString().ToLowerInvariant(), "shop.boxInfo." + pack);

    public void HandleBuff(BuffManager.Type buff, int count) => Handle("rewardCategory.buff", "buff." + buff);

    public void HandleRandomBuffs(int count) => Handle("rewardCategory.buff");

    public void HandlePaint(PaintManager.Paint paint) => Handle("item.item_paint", "gui.menu.bus.paints.paint_" + paint);

    public void HandleRandomPaints(int count) => Handle("item.item_paint");

    public void HandleRandomItem(QuestReward.RandomElement element) => Handle("rewardCategory.item");

    public void HandleUnits(CreatureType unit)
    {
        Handle("rewardCategory.unit", "unit." + unit);
        result = result! with { Description = UnitTexts.Describe(unit) };
    }

    public void HandleRandomUnits(List<CreatureTemplate.CreatureRarity> types) => Handle("rewardCategory.unit");

    /// <summary>Describes a feature by the name of its type. A set has a name of its own, too.</summary>
    public void HandleFeature(string feature)
    {
        string type = RewardServices.Instance.GetFeatureType(feature);
        Handle("Feature." + type, type == "Set" ? feature : null, feature + ".description");
    }

    public void HandleUnitSkins(SkinnedCreature skinnedCreature) =>
        Handle("rewardCategory.unitSkin", "unit." + skinnedCreature, "shopitem.skin.description.exclusiveskin");

    void Handle(string category, string? element = null, string? description = null)
    {
        // Not everything has a description.
        string? descriptionText = description == null ? null : Texts.GetLocalizationOrNull(description);
        result = new HandleResult(Texts.Get(category), element == null ? null : Texts.Get(element), descriptionText);
    }
}
