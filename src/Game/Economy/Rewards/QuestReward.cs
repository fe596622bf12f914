namespace Skelmoor;

/// <summary>
/// What the player receives or pays. Missions, quests, ranks, products, boxes and prices all use this class. Parts of it may still be
/// random. The other files combine and compare rewards, decide their random parts, and give them to the player.
/// </summary>
public sealed partial class QuestReward
{
    /// <summary>Currencies with random amounts.</summary>
    internal Dictionary<InGameCurrencies, RandomRange> RandomCurrencies { get; private set; } = [];

    public int XP { get; set; }

    /// <summary>Fuel.</summary>
    public int Stamina { get; set; }

    /// <summary>Coins that go into the safe, which the player must pay to open.</summary>
    public int SafeCoins { get; set; }
    public InGameCurrenciesList Currencies { get; private set; } = [];
    public Dictionary<CollectableItem, int> Items { get; private set; } = [];
    public Dictionary<CarPartId, int> CarParts { get; private set; } = [];

    /// <summary>Boxes by type.</summary>
    public SortedList<Shop.Box, int> Packs { get; private set; } = [];

    public SortedList<BuffManager.Type, int> Buffs { get; private set; } = [];
    public List<PaintManager.Paint> Paints { get; private set; } = [];
    public List<CreatureType> Units { get; private set; } = [];

    /// <summary>Skins by unit.</summary>
    public Dictionary<CreatureType, List<int>> UnitSkins { get; private set; } = [];

    /// <summary>The units in their default skins, followed by the skins.</summary>
    public IEnumerable<SkinnedCreature> UnitsAndSkins => Units.Select(unit => new SkinnedCreature(unit, Skin: 0))
        .Concat(UnitSkins.SelectMany(it => it.Value.Select(skin => new SkinnedCreature(it.Key, skin))));

    /// <summary>Ids of unlocked features, which start with "Feature.".</summary>
    public HashSet<string> Features { get; private set; } = [];

    /// <summary>Store products whose contents were added to this reward. They count as bought once it is given.</summary>
    public List<string> InApps { get; private set; } = [];

    /// <summary>Random items and parts of the bus.</summary>
    public List<RandomElement> RandomItems { get; private set; } = [];

    public int RandomBuffs { get; set; }
    public int RandomPaints { get; set; }

    /// <summary>The rarities for one random unit; empty for none.</summary>
    public List<CreatureTemplate.CreatureRarity> RandomUnitTypes { get; private set; } = [];

    /// <summary>The currency of a price: the first with a fixed or random amount; coins if there is none.</summary>
    public InGameCurrencies CurrencyType
    {
        get
        {
            var withFixedAmount = Currencies.Where(amount => amount.Value != 0).Select(amount => amount.Key);
            var withRandomAmount = RandomCurrencies.Where(range => !range.Value.IsZero).Select(range => range.Key);
            return withFixedAmount.Concat(withRandomAmount).FirstOrDefault(InGameCurrencies.Coins);
        }
    }

    public int CurrencyAmount => Currencies.Values.FirstOrDefault(amount => amount != 0);

    /// <summary>The kind of the single box: the first with a count of exactly 1. Throws if there is none.</summary>
    public Shop.Box OneShopBoxBoxType => Packs.First(pack => pack.Value == 1).Key;

    /// <summary>Each item, repeated by its count.</summary>
    public IEnumerable<CollectableItem> ItemsList => Expand(Items);
    public IEnumerable<CarPartId> CarPartsList => Expand(CarParts);
    public IEnumerable<BuffManager.Type> BuffList => Expand(Buffs);

    public int TotalItemsAndCarPartsCount => Items.Values.Sum() + CarParts.Values.Sum() + TotalRandomItems;
    public int TotalRandomItems => RandomItems.Sum(element => element.Count);
    public int TotalPaints => Paints.Count + RandomPaints;
    public int TotalBuffs => Buffs.Values.Sum() + RandomBuffs;

    public bool IsEmpty =>
        (XP, Stamina, SafeCoins, RandomBuffs, RandomPaints) == default
        && AreZero(Currencies.Values) && AreZero(Items.Values) && AreZero(CarParts.Values) && AreZero(Packs.Values) && AreZero(Buffs.Values)
        && Paints.Count + Units.Count + UnitSkins.Count + Features.Count == 0
        && RandomCurrencies.Count + RandomItems.Count + RandomUnitTypes.Count == 0;

    bool IsRandom => RandomCurrencies.Count + RandomItems.Count + RandomUnitTypes.Count > 0 || RandomBuffs != 0 || RandomPaints != 0;

    /// <summary>Whether the reward is a single box and nothing else.</summary>
    public bool IsOneShopBox() => Enumerable.Range(0, (int)Shop.Box.Count).Any(box => this == QuestRewardFactory.OneShopBox((Shop.Box)box));

    /// <summary>Returns a copy that hasn't been given yet. Giving and resolving change a reward, so use a copy for it.</summary>
    public QuestReward Clone() => this + new QuestReward();

    /// <summary>Returns a copy with only the currencies.</summary>
    public QuestReward ExtractCurrencies() => new() { Currencies = MergeDictionaries(new InGameCurrenciesList(), Currencies) };

    /// <summary>Returns a copy with only the units.</summary>
    public QuestReward ExtractUnits() => new() { Units = [.. Units] };

    /// <summary>Returns a copy with only the paints.</summary>
    public QuestReward ExtractPaints() => new() { Paints = [.. Paints] };

    /// <summary>Returns a copy with only the boxes.</summary>
    public QuestReward ExtractPacks() => new() { Packs = new(Packs) };

    public void ClearCurrencies() => Currencies = [];

    /// <summary>Returns the text for <see cref="Parse"/>.</summary>
    public override string ToString() => QuestRewardSaveToString.SaveToString(this);

    static bool AreZero(IEnumerable<int> counts) => counts.All(count => count == 0);

    static IEnumerable<T> Expand<T>(IDictionary<T, int> counts) =>
        counts.SelectMany(count => Enumerable.Repeat(count.Key, Math.Max(0, count.Value)));
}
