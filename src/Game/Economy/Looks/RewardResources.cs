using FeatureTypes = Skelmoor.FeaturesLocker.FeatureTypes;

namespace Skelmoor;

/// <summary>The pictures of everything that can be given. The other part describes a whole reward for a card.</summary>
public sealed partial class RewardResources
{
    const string AwardPrefix = "award_", BoxPrefix = "award_box_";

    /// <summary>The figure with the pictures and animations of the buffs.</summary>
    const string Buffs = "buffs";

    static readonly Dictionary<FeatureTypes, string> featureIcons = new()
    {
        [FeatureTypes.WeeklyEvent] = "icons/menu_skull",
        [FeatureTypes.Buffs] = "icons/menu_buff",
        [FeatureTypes.TimeBoxes] = "icons/menu_luggage",
        [FeatureTypes.Seller] = "icons/menu_shop",
        [FeatureTypes.Roulette] = "icons/award_spins",
        [FeatureTypes.ADVideo] = "icons/menu_sound",
        [FeatureTypes.PVP] = "league/league-4",
        [FeatureTypes.Quest] = "icons/menu_quests",
    };

    public SpriteHolder AwardIcons => SpriteHolder.FromFolder("icons");

    /// <summary>The icons of the bars, which are also the pictures that fly there. Here their names begin with "bar_".</summary>
    public SpriteHolder BarIcons => new([.. GetRenamedSprites(AwardPrefix, "bar_")]);

    public SpriteHolder ItemIcons => SpriteHolder.FromFolder("items");
    public SpriteHolder CarPartsIcons => SpriteHolder.FromFolder("bus");
    public SpriteHolder BuffsIcons => SpriteHolder.FromFolder(Buffs);

    /// <summary>For small icons, which use the same pictures.</summary>
    public SpriteHolder MiniBuffIcons => BuffsIcons;
    public SpriteHolder PaintIcons => SpriteHolder.FromFolder("paints");

    /// <summary>The pictures of units that have no figure, by type.</summary>
    public SpriteHolder HumanItemsIcons => SpriteHolder.FromFolder("items");

    // For rewards that are still random or a surprise.
    public Sprite? LootIconItems => Assets.GetSprite("rewards/loot_items");
    public Sprite? LootIconBuffs => Assets.GetSprite("icons/menu_buff");
    public Sprite? LootIconFuel => Assets.GetSprite("rewards/loot_fuel");
    public Sprite? LootIconCoins => Assets.GetSprite("rewards/loot_coins");
    public Sprite? LootIconCurrency => Assets.GetSprite("rewards/loot_currency");

    /// <summary>The picture of a key, for unlocked features.</summary>
    public Sprite? DefaultRewardIcon => Assets.GetSprite("rewards/feature");

    /// <summary>A blueprint behind parts of the bus, which are dark.</summary>
    public Sprite? PartBackdrop => Assets.GetSprite("rewards/part-backdrop");

    /// <summary>The animated buffs. There is a state for each, by its name.</summary>
    public Figure BuffsAnimator => Figures.Get(Buffs);

    public Sprite? StaminaIcon => BarIcons.GetSprite("bar_fuel");
    public Sprite? ExpIcon => AwardIcons.GetSprite("award_exp");
    public LightsStorage Lights => Game.LightsStorage;

    public Sprite? GetCurrencyIcon(InGameCurrencies currency) => BarIcons.GetSprite("bar_{0}", currency.ToString().ToLowerInvariant());

    public Sprite? GetShopBoxIcon(Shop.Box box) => AwardIcons.GetSprite(BoxPrefix + box);

    /// <summary>Returns a picture of the set's landscape, or a map tile as a fallback.</summary>
    public static Sprite? GetSetBackground(int set) =>
        Assets.TryGetSprite($"sets/set{set}", out var sprite) ? sprite : Assets.GetSprite("map/tile4");

    /// <summary>Returns the icon of the button unlocked by this feature; the picture of a key if there is none.</summary>
    public Sprite? GetFeatureIcon(FeatureTypes type) =>
        featureIcons.TryGetValue(type, out string? icon) ? Assets.GetSprite(icon) : DefaultRewardIcon;

    /// <summary>
    /// Returns the picture of a unit; null for units with a figure, which use a <see cref="Portrait"/>. Only these have skins, so the skin
    /// makes no difference here.
    /// </summary>
    public Sprite? GetUnitSprite(SkinnedCreature skinnedCreature) =>
        HumanItemsIcons.TryGetSprite(skinnedCreature.CreatureType.ToString(), out var sprite) ? sprite : null;

    static IEnumerable<Sprite> GetRenamedSprites(string prefix, string newPrefix) => Assets.GetSprites("icons")
        .Where(it => it.Name.StartsWith("icons/" + prefix, StringComparison.Ordinal))
        .Select(it => new Sprite
        {
            Name = it.Name.Replace(prefix, newPrefix),
            Texture = it.Texture,
            TextureArea = it.TextureArea,
            Size = it.Size,
            Pivot = it.Pivot,
        });
}
