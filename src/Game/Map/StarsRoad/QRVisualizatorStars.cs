using FeatureTypes = Skelmoor.FeaturesLocker.FeatureTypes;

namespace Skelmoor;

/// <summary>
/// Determines how a reward looks on the stars road and its bar. If there are several things, shows the last, which is the most special.
/// </summary>
/// <param name="localization">the text for the same reward</param>
public sealed class QRVisualizatorStars(QRLocalization.HandleResult? localization) : IQuestRewardHandler
{
    public enum ButtonTypes { None, Small, Medium, Big }

    /// <summary>How a reward looks.</summary>
    /// <param name="Icon">null for a unit, which is shown by its figure</param>
    /// <param name="ShowPanel">whether there is an amount to show</param>
    public sealed record HandleResult(string? MainText, Sprite? Icon, bool ShowPanel)
    {
        /// <summary>The height of a portrait's tile at scale 1.</summary>
        const float TileSize = 54;

        public SkinnedCreature? Unit { get; init; }
        public Sprite? Light { get; init; } = Game.LightsStorage.Get(LightsStorage.Color.Yellow);
        public ButtonTypes ButtonType { get; init; } = ButtonTypes.Medium;
        public string? Description { get; init; }

        /// <summary>Adds the picture, fitted into a square around this position.</summary>
        public SceneObject AddPicture(SceneObject parent, TextAnchor anchor, float x, float y, float size) => Unit is { } unit
            ? Portrait.AddTile(parent, unit, anchor, x, y, size / TileSize)
            : parent.AddFittedImage(Icon, anchor, x, y, size).Object;
    }

    HandleResult? result;

    static RewardResources Resources => Game.RewardResources;

    public static HandleResult Describe(QuestReward reward)
    {
        var visualizator = new QRVisualizatorStars(QRLocalization.Describe(reward.Handle));
        reward.Handle(visualizator);
        return visualizator.Extract()!;
    }

    /// <summary>Returns the result and resets it.</summary>
    public HandleResult? Extract()
    {
        var extracted = result;
        result = null;
        return extracted;
    }

    public void HandleRewardXP(int xp) => HandleCounted(Resources.ExpIcon);

    public void HandleRewardStamina(int stamina) => HandleCounted(Resources.LootIconFuel);

    public void HandleRewardCurrency(InGameCurrencies currency, int min, int max) =>
        HandleCounted(currency == InGameCurrencies.Coins ? Resources.LootIconCoins : Resources.GetCurrencyIcon(currency));

    public void HandleRewardItem(CollectableItem item, int count)
    {
        HandleCounted(Resources.ItemIcons.GetSprite(item.Id));
        result = result! with { Description = localization?.Element };
    }

    public void HandleRewardCarPart(CarPartId part, int count) =>
        Handle(new(localization?.Element, Resources.CarPartsIcons.GetSprite(part.ToString()), ShowPanel: false));

    public void HandlePacks(Shop.Box pack, int count) => HandleCounted(Resources.GetShopBoxIcon(pack));

    public void HandleBuff(BuffManager.Type buff, int count) =>
        Handle(new(MainText: null, Resources.BuffsIcons.GetSprite($"{buff}"), ShowPanel: true) { Light = Resources.Lights.Get(buff) });

    public void HandleRandomBuffs(int count) => HandleCounted(Resources.LootIconBuffs);

    public void HandlePaint(PaintManager.Paint paint) => Handle(
        new(localization?.Element, Resources.PaintIcons.GetSprite(PaintManager.SpriteName(paint)), ShowPanel: false)
        {
            Light = Resources.Lights.Get(paint),
        });

    public void HandleRandomPaints(int count) => HandleCounted(Resources.LootIconItems);

    public void HandleRandomItem(QuestReward.RandomElement element) => HandleCounted(Resources.LootIconItems);

    public void HandleUnits(CreatureType unit) => HandleUnitSkins(new SkinnedCreature(unit, Skin: 0));

    public void HandleRandomUnits(List<CreatureTemplate.CreatureRarity> types) =>
        Handle(new(localization?.Category, Resources.LootIconItems, ShowPanel: false));

    public void HandleUnitSkins(SkinnedCreature skinnedCreature) =>
        Handle(new(localization?.Element, Icon: null, ShowPanel: false) { Unit = skinnedCreature });

    public void HandleFeature(string feature)
    {
        var type = FeaturesLocker.Instance.GetTypeByID(feature);
        if (type == FeatureTypes.Set)
            HandleSet(FeaturesLocker.GetSetFromFeatureId(feature));
        else if (type == FeatureTypes.WeeklyEvent)
            Handle(new(NextEvent, Resources.GetFeatureIcon(type), ShowPanel: true));
        else
            Handle(new(localization?.Category, Resources.GetFeatureIcon(type), ShowPanel: false));
    }

    void HandleSet(int set) => Handle(new(localization?.Element, RewardResources.GetSetBackground(set), ShowPanel: false)
    {
        Light = null,
        ButtonType = ButtonTypes.Big,
    });

    /// <summary>The title of the current or next event. If neither is known, the first event type.</summary>
    static string NextEvent => WeeklyEventManager.Instance.ActiveOrNext == null
        ? Texts.Get("weeklyevent.menu.title." + EventKind.All[0].Type)
        : WeeklyEventManager.Instance.ActiveOrNextTitle;

    void HandleCounted(Sprite? icon) => Handle(new(MainText: null, icon, ShowPanel: true));

    void Handle(HandleResult look) => result = look with { Description = localization?.Description };
}
