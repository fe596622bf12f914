/*
 * Turns a reward into a list of card descriptions. GetRewards hands a new QRResourcesHandler to
 * the reward, which calls back for its parts, and the handler collects one or more Data records in
 * Storage. Parts that can be a surprise start as a generic record, and a second step fills in the
 * real picture and texts unless hideResolved is set. Titles come from QRLocalization, which is
 * given the same handler call as the one being served.
 */
using Light = Skelmoor.LightsStorage.Color;

namespace Skelmoor;

public sealed partial class RewardResources
{
    /// <summary>
    /// Random units are also reported as Units, while other random parts have kinds of their own.
    /// GetSingleRewardData relies on these values to recognise people.
    /// </summary>
    public enum Resource
    {
        None, XP, Stamina, Currencies, Items, CarParts, Packs, Buffs, Paint,
        RandomItems, RandomBuffs, RandomCarParts, RandomPaints, Units, UnitSkins, Feature,
    }

    /// <summary>Everything that a card needs to show one part of a reward.</summary>
    public sealed record Data
    {
        public Resource ResourceType { get; init; }
        /// <summary>
        /// Null for a revealed buff, which has an Animator, and for a revealed unit without a
        /// sprite, which is drawn from Unit.
        /// </summary>
        public Sprite? Icon { get; init; }

        /// <summary>The given unit. Its <see cref="Portrait"/> is shown if there is no icon.</summary>
        public SkinnedCreature? Unit { get; init; }

        public Sprite? Light { get; init; }
        public float LightScale { get; init; } = 1;

        /// <summary>Plays <see cref="AnimationStateName"/> in place of an icon.</summary>
        public Figure? Animator { get; init; }
        public string? AnimationStateName { get; init; }

        /// <summary>The title above the picture: the name of the reward, or of its type if the name is below.</summary>
        public string? Category { get; init; }
        public string? BottomTitle { get; init; }

        /// <summary>Whether the card shows the amount.</summary>
        public bool RequireRewardPanel { get; init; }
        /// <summary>
        /// Set for revealed bus parts and paints only; a surprise leaves it false.
        /// </summary>
        public bool RequirePartBG { get; init; }
        /// <summary>
        /// Twice the size unless a part overrides it: revealed buffs use 3, revealed units and
        /// features use 1.
        /// </summary>
        public Vector2 IconScale { get; init; } = new(2);

        /// <summary>The icon's position on a shop card, where it isn't scaled.</summary>
        public Vector2 Position { get; init; } = new(0, 23);

        /// <summary>Shows the bonuses of an item or a part.</summary>
        public Action<IReadOnlyList<SmallCharacteristicPanel>>? CharacteristicsInit { get; init; }

        public bool NeedStarParticles { get; init; }
    }

    /// <param name="hideResolved">whether to show only the type, as a surprise</param>
    public List<Data> GetRewards(QuestReward reward, bool hideResolved)
    {
        // The handler gathers results in its own list, so each call needs a new one.
        var handler = new QRResourcesHandler(this, hideResolved);
        reward.Handle(handler);
        return handler.Storage;
    }

    /// <summary>Returns the data for a reward with a single part, or with several people, of whom the first is shown.</summary>
    /// <exception cref="InvalidOperationException">the reward is empty, or has several parts that aren't all people</exception>
    public Data GetSingleRewardData(QuestReward reward, bool hideResolved)
    {
        var all = GetRewards(reward, hideResolved);
        // TrueForAll is also true for an empty list, so the next check asks for more than one
        // entry as well. A unit and a skin give the first of them; a random item with a count of 2
        // gives two RandomItems entries and throws.
        bool areAllPeople = all.TrueForAll(it => it.ResourceType is Resource.Units or Resource.UnitSkins);
        if (all.Count == 1 || all.Count > 1 && areAllPeople)
            return all[0];

        string kinds = string.Join(' ', all.Select(it => it.ResourceType));
        throw new InvalidOperationException("RewardResources. Expected single reward but: " + kinds);
    }

    sealed class QRResourcesHandler(RewardResources resources, bool hideResolved) : IQuestRewardHandler
    {
        /// <summary>The scale of the light behind items and parts, which are small.</summary>
        const float ItemLightScale = 0.8f;

        /// <summary>
        /// Keeps the order in which the reward calls the handler, which decides what
        /// GetSingleRewardData returns for several people.
        /// </summary>
        public List<Data> Storage { get; } = [];

        LightsStorage Lights => resources.Lights;

        /// <summary>
        /// Bypasses Add, so XP looks the same whether or not surprises are hidden.
        /// </summary>
        public void HandleRewardXP(int xp) =>
            Storage.Add(CreateData(Resource.XP, resources.ExpIcon, Lights.Get(Light.Blue)) with { RequireRewardPanel = true });

        public void HandleRewardStamina(int stamina) =>
            Add(CreateData(Resource.Stamina, resources.LootIconFuel, Lights.Get(Light.Red)), it => it with
            {
                Icon = resources.StaminaIcon,
                RequireRewardPanel = true,
                Category = GetTexts(texts => texts.HandleRewardStamina(stamina)).Category,
            });

        public void HandleRewardCurrency(InGameCurrencies currency, int min, int max)
        {
            // Needed in both cases: a surprise swaps the icon for a generic one, but its title and
            // light still depend on the currency.
            string? name = GetTexts(texts => texts.HandleRewardCurrency(currency, min, max)).Element;
            Add(CreateData(Resource.Currencies, resources.LootIconCurrency, Lights.Get(currency)) with { Category = name },
                it => it with { Icon = resources.GetCurrencyIcon(currency), RequireRewardPanel = true });
        }

        /// <summary>
        /// The light is chosen before hiding, so even a surprise shows the rarity by its colour.
        /// The characteristics are filled in only when the card invokes the delegate with its
        /// panels.
        /// </summary>
        public void HandleRewardItem(CollectableItem item, int count) =>
            Add(CreateDataWithItemIcon(Resource.Items, Lights.Get(item)) with { LightScale = ItemLightScale }, it => it with
            {
                Icon = resources.ItemIcons.GetSprite(item.Id),
                CharacteristicsInit = panels => SmallCharacteristicPanel.InitUnitParamPanels(item, panels),
                Category = GetTexts(texts => texts.HandleRewardItem(item, count)).Element,
            });

        public void HandleRewardCarPart(CarPartId part, int count) =>
            Add(CreateDataWithItemIcon(Resource.CarParts, Lights.Get(Light.Blue)) with { LightScale = ItemLightScale }, it => it with
            {
                Icon = resources.CarPartsIcons.GetSprite(part.ToString()),
                CharacteristicsInit = panels => SmallCharacteristicPanel.InitUnitParamPanels(part, panels),
                RequirePartBG = true,
                Category = GetTexts(texts => texts.HandleRewardCarPart(part, count)).Element,
            });

        public void HandlePacks(Shop.Box pack, int count)
        {
            // Only HWBox gets the yellow light and, below, only LegBox gets the star particles.
            // Packs are shown openly even when hideResolved is set.
            var light = Lights.Get(pack == Shop.Box.HWBox ? Light.Yellow : Light.LightBlue);
            Storage.Add(CreateData(Resource.Packs, resources.GetShopBoxIcon(pack), light) with
            {
                NeedStarParticles = pack == Shop.Box.LegBox,
                BottomTitle = GetTexts(texts => texts.HandlePacks(pack, count)).Element,
            });
        }

        public void HandleBuff(BuffManager.Type buff, int count)
        {
            var name = GetTexts(texts => texts.HandleBuff(buff, count));
            // Revealing clears the generic icon, because the animation plays in its place. The
            // state is looked up by the enum name, so renaming a buff type also requires renaming
            // its state in the figure.
            Add(CreateData(Resource.Buffs, resources.LootIconBuffs, Lights.Get(buff)), it => it with
            {
                Icon = null,
                Animator = resources.BuffsAnimator,
                AnimationStateName = buff.ToString(),
                IconScale = new(3),
                Category = name.Category,
                BottomTitle = name.Element,
            });
        }

        /// <summary>
        /// Adds a single entry whatever the count, unlike random items, which get one entry each.
        /// </summary>
        public void HandleRandomBuffs(int count) =>
            Storage.Add(CreateData(Resource.RandomBuffs, resources.LootIconBuffs, Lights.Get(Light.White)));

        public void HandlePaint(PaintManager.Paint paint) => Add(CreateDataWithItemIcon(Resource.Paint, Lights.Get(paint)), it => it with
        {
            Icon = resources.PaintIcons.GetSprite(PaintManager.SpriteName(paint)),
            RequirePartBG = true,
            BottomTitle = GetTexts(texts => texts.HandlePaint(paint)).Category,
        });

        public void HandleRandomPaints(int count) => Storage.Add(CreateDataWithItemIcon(Resource.RandomPaints, Lights.Get(Light.Blue)));

        public void HandleRandomItem(QuestReward.RandomElement element)
        {
            // The category is checked before the count, so an unknown one throws even if the count
            // is 0. With a count of 3, the same record is added three times; sharing it works
            // because its properties are init-only.
            var data = element.ItemCategory switch
            {
                QuestReward.RandomElement.Category.Item => CreateDataWithItemIcon(Resource.RandomItems, Lights.Get(Light.White)),
                QuestReward.RandomElement.Category.CarPart => CreateDataWithItemIcon(Resource.RandomCarParts, Lights.Get(Light.Blue)),
                _ => throw new InvalidOperationException("QRResourcesHandler invalid RandomItem category: " + element.ItemCategory),
            };
            // Each is a surprise of its own. A faulty reward may have a negative count.
            Storage.AddRange(Enumerable.Repeat(data, Math.Max(0, element.Count)));
        }

        /// <summary>
        /// Wraps the plain type with skin 0, so that units and skins share AddUnit.
        /// </summary>
        public void HandleUnits(CreatureType unit) => AddUnit(Resource.Units, new SkinnedCreature(unit, Skin: 0));

        /// <summary>
        /// Leaves Unit null and ignores the rarities, so the card shows the generic item picture
        /// with or without hiding.
        /// </summary>
        public void HandleRandomUnits(List<CreatureTemplate.CreatureRarity> types) =>
            Storage.Add(CreateDataWithItemIcon(Resource.Units, Lights.Get(Light.Yellow)));

        public void HandleUnitSkins(SkinnedCreature skinnedCreature) => AddUnit(Resource.UnitSkins, skinnedCreature);

        public void HandleFeature(string feature) => Add(CreateDataWithItemIcon(Resource.Feature, Lights.Get(Light.Yellow)), it => it with
        {
            Icon = resources.DefaultRewardIcon,
            IconScale = Vector2.One,
            BottomTitle = GetTexts(texts => texts.HandleFeature(feature)).Category,
        });

        /// <summary>
        /// GetUnitSprite returns null for a unit with a figure, so Unit must be set along with Icon
        /// for the portrait to be drawn.
        /// </summary>
        void AddUnit(Resource kind, SkinnedCreature unit) => Add(CreateDataWithItemIcon(kind, Lights.Get(Light.Yellow)),
            it => it with { Icon = resources.GetUnitSprite(unit), Unit = unit, IconScale = Vector2.One });

        /// <param name="hiddenData">what a surprise shows</param>
        /// <param name="reveal">adds what is only shown otherwise</param>
        void Add(Data hiddenData, Func<Data, Data> reveal) => Storage.Add(hideResolved ? hiddenData : reveal(hiddenData));

        /// <summary>
        /// The generic loot picture is what a surprise keeps; the reveal step replaces it where the
        /// real one is known.
        /// </summary>
        Data CreateDataWithItemIcon(Resource kind, Sprite? light) => CreateData(kind, resources.LootIconItems, light);

        static Data CreateData(Resource kind, Sprite? icon, Sprite? light) => new() { ResourceType = kind, Icon = icon, Light = light };

        static QRLocalization.HandleResult GetTexts(Action<QRLocalization> handle) => QRLocalization.Describe(handle)!;
    }
}
