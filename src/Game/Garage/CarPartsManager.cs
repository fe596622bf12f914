using Seed = Skelmoor.DropManager.RandomSeed;

namespace Skelmoor;

/// <summary>All parts of the bus, with their effects and prices. The other part of this class manages the player's parts.</summary>
public sealed partial class CarPartsManager : CommonReader
{
    /// <param name="ChanceDropExplore">the weight in random draws; 0 for a part that is never drawn</param>
    /// <param name="BuyPrice">the price that the seller pays</param>
    /// <param name="SellPrice">the price that the seller charges</param>
    /// <param name="Durability">the bonus to the bus's health</param>
    /// <param name="Shield">the damage that the part absorbs before it breaks</param>
    public sealed record CarPartInfo(CarPartId Id, int ChanceDropExplore, QuestReward BuyPrice, QuestReward SellPrice, ItemType Type,
        int Durability, int Shield);

    /// <summary>The default rarities for random draws.</summary>
    public static readonly HashSet<ItemType> DefaultAvailableCategories = [ItemType.CommonItem, ItemType.RareItem];

    /// <summary>The end of each category, in numerical order.</summary>
    static readonly (CarPartId End, CarPartCategory Category)[] categories =
    [
        (CarPartId.PipeEnd, CarPartCategory.Pipe), (CarPartId.WindowEnd, CarPartCategory.Window), (CarPartId.StepEnd, CarPartCategory.Step),
        (CarPartId.TopPipeEnd, CarPartCategory.TopPipe), (CarPartId.BusWheelsEnd, CarPartCategory.BusWheels),
    ];

    readonly SortedList<CarPartId, CarPartInfo> carPartInfos = [];

    public static CarPartsManager Instance { get; } = new();

    public static IEnumerable<CarPartId> PartsExpectingInConfig => Enum.GetValues<CarPartId>().Where(id => !IsMetaPartId(id));

    public IEnumerable<CarPartInfo> AllPartInfos => carPartInfos.Values;

    public CarPartsManager() : base(QuestRewardTokens.PartJsonPrefix) => partsChangedEvent = new DeferredEvent(() => PartsChanged());

    /// <summary>Whether the id is None or the end marker of a category.</summary>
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

    /// <summary>Reads a part by name or number.</summary>
    public static bool ParsePart(string text, out CarPartId partId, bool logWarning)
    {
        if (EnumUtils.TryParseStored(text, out partId) && !IsMetaPartId(partId))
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
                dict.ReportFault(ItemPrefix + id, "Failed to load car part from config: " + id);
        }

        return true;
    }

    static CarPartInfo Read(CarPartId id, ConfigValues row)
    {
        int sellPrice = row.GetInt("sellPrice", min: 1, max: 10_000);
        int buyPrice = row.GetInt("buyPrice", min: 1, max: sellPrice);
        return new CarPartInfo(id,
            row.GetInt("chanceDropExplore", defaultValue: 0, min: 1),
            QuestRewardFactory.FromCurrency(InGameCurrencies.Coins, buyPrice),
            QuestRewardFactory.FromCurrency(InGameCurrencies.Coins, sellPrice),
            row.GetParsed("type", text => EnumUtils.Parse<ItemType>(text)),
            row.GetInt("durability", min: 0),
            row.GetInt("shield", min: 0));
    }

    /// <param name="error">whether to throw if the part doesn't exist; otherwise returns null</param>
    public CarPartInfo? GetCarPartInfo(CarPartId id, bool error)
    {
        var info = carPartInfos.GetValueOrDefault(id);
        if (info == null && error)
            throw new InvalidOperationException(
                $"Car part info not found! May be part not added to config. It can lead to unpredictable behaviour! Part: {id}");

        return info;
    }

    /// <summary>Returns a random part by weight; None if all are excluded.</summary>
    /// <param name="availableCategories">the rarities to draw from; null for the default ones</param>
    public CarPartId GetRandomDetail(IEnumerable<CarPartId> except, HashSet<ItemType>? availableCategories, Seed seed)
    {
        var types = availableCategories ?? DefaultAvailableCategories;
        var parts = carPartInfos.Values.Where(part => types.Contains(part.Type)).ExceptBy(except, part => part.Id).ToList();
        return DropManager.Instance.GenerateBySeed(parts.Count, i => parts[i].Id, i => parts[i].ChanceDropExplore, seed);
    }
}
