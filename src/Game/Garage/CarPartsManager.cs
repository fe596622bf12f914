using Seed = Skelmoor.DropManager.RandomSeed;

namespace Skelmoor;

/// <summary>
/// The parts that there are for the bus, with what they are worth on it and to the seller. The other parts of this class keep those that
/// the player has, and fit them.
/// </summary>
public sealed partial class CarPartsManager : CommonReader
{
    /// <param name="ChanceDropExplore">its weight in random draws</param>
    /// <param name="BuyPrice">what the seller pays for it</param>
    /// <param name="SellPrice">what the seller asks for it</param>
    /// <param name="Durability">what it adds to the health of the bus</param>
    /// <param name="Shield">what it takes before it breaks</param>
    public sealed record CarPartInfo(CarPartId Id, int ChanceDropExplore, QuestReward BuyPrice, QuestReward SellPrice, ItemType Type,
        int Durability, int Shield);

    /// <summary>The rarities that random draws bring if the caller names none.</summary>
    public static readonly HashSet<ItemType> DefaultAvailableCategories = [ItemType.CommonItem, ItemType.RareItem];

    /// <summary>The end of each category, in the order of the numbers.</summary>
    static readonly (CarPartId End, CarPartCategory Category)[] categories =
    [
        (CarPartId.PipeEnd, CarPartCategory.Pipe), (CarPartId.WindowEnd, CarPartCategory.Window), (CarPartId.StepEnd, CarPartCategory.Step),
        (CarPartId.TopPipeEnd, CarPartCategory.TopPipe), (CarPartId.BusWheelsEnd, CarPartCategory.BusWheels),
    ];

    readonly SortedList<CarPartId, CarPartInfo> carPartInfos = [];

    public static CarPartsManager Instance { get; } = new();

    public static IEnumerable<CarPartId> PartsExpectingInConfig => Enum.GetValues<CarPartId>().Where(static id => !IsMetaPartId(id));

    public IEnumerable<CarPartInfo> AllPartInfos => carPartInfos.Values;

    public CarPartsManager() : base("carpart_") => partsNews = new DeferredEvent(() => PartsChanged());

    /// <summary>Whether the id is None or only marks where a category ends.</summary>
    public static bool IsMetaPartId(CarPartId id) => id == CarPartId.None || Array.Exists(categories, it => it.End == id);

    public static CarPartCategory GetCategory(CarPartId id)
    {
        if (IsMetaPartId(id))
            throw new ArgumentException("CarPartsManager.GetCategory detected trying to get category of meta id: " + id);
        foreach (var (end, category) in categories)
        {
            if (id < end)
                return category;
        }
        throw new ArgumentException("Unknown category for part " + id);
    }

    /// <summary>Reads a part by its name or its number.</summary>
    public static bool ParsePart(string text, out CarPartId partId, bool logWarning)
    {
        if (EnumNames.TryParseStored(text, out partId) && !IsMetaPartId(partId))
            return true;
        partId = CarPartId.None;
        if (logWarning)
            Log.Warning("Unknown car part: " + text);
        return false;
    }

    public override void ClearLoadedItems() => carPartInfos.Clear();

    public override bool LoadItems(ConfigValues dict)
    {
        foreach (var id in PartsExpectingInConfig)
        {
            if (GetValues(dict, ItemPrefix + id, warn: false) is { } row)
                carPartInfos[id] = Read(id, row);
            else
                dict.Note(ItemPrefix + id, "Failed to load car part from config: " + id);
        }
        return true;
    }

    static CarPartInfo Read(CarPartId id, ConfigValues row)
    {
        int sellPrice = row.Whole("sellPrice", min: 1, max: 10_000);
        int buyPrice = row.Whole("buyPrice", min: 1, max: sellPrice);
        return new CarPartInfo(id,
            row.Whole("chanceDropExplore", min: 1),
            QuestRewardFactory.FromCurrency(InGameCurrencies.Coins, buyPrice),
            QuestRewardFactory.FromCurrency(InGameCurrencies.Coins, sellPrice),
            row.Parsed("type", static text => EnumNames.Parse<ItemType>(text)),
            row.Whole("durability", min: 0),
            row.Whole("shield", min: 0));
    }

    /// <param name="error">whether to fail if there is no such part; else the answer is null</param>
    public CarPartInfo? GetCarPartInfo(CarPartId id, bool error)
    {
        var info = carPartInfos.GetValueOrDefault(id);
        if (info == null && error)
            throw new InvalidOperationException("Car part info not found! Part: " + id);
        return info;
    }

    /// <summary>Draws a part by weight; None if all are left out.</summary>
    /// <param name="availableCategories">the rarities to draw from; null for the usual ones</param>
    public CarPartId GetRandomDetail(IEnumerable<CarPartId> except, HashSet<ItemType>? availableCategories, Seed seed)
    {
        var types = availableCategories ?? DefaultAvailableCategories;
        var parts = carPartInfos.Values.Where(part => types.Contains(part.Type)).ExceptBy(except, static part => part.Id).ToList();
        return DropManager.Instance.GenerateBySeed(parts.Count, i => parts[i].Id, i => parts[i].ChanceDropExplore, seed);
    }
}
