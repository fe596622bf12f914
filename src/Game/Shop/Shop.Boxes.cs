using Seed = Skelmoor.DropManager.RandomSeed;

namespace Skelmoor;

public sealed partial class Shop : CommonReader
{
    public enum Box
    {
        /// <summary>The common box.</summary>
        Shop_Box1,

        /// <summary>The legendary box.</summary>
        LegBox,

        /// <summary>Unused.</summary>
        XmasBox,

        /// <summary>The box of the seasonal event, which is Halloween.</summary>
        HWBox,
        Count,
    }

    readonly SortedList<Box, PossibleRewards> boxRewards = [];

    readonly SortedList<Box, int> chestCounts = [];

    /// <summary>From this number on, opened seasonal boxes contain the seasonal unit if the player doesn't have it.</summary>
    public const int BoxesForSeasonalUnit = 100;
    public const CreatureType SeasonalUnit = CreatureType.h_turbogirl;

    public static Shop Instance { get; } = new();

    Shop() : base("shopReward_")
    {
        boxesChangedEvent = new DeferredEvent(RaiseBoxesChanged);
        for (var box = Box.Shop_Box1; box < Box.Count; box++)
            boxRewards[box] = new PossibleRewards(ItemPrefix + GetName(box), new PackRewardsGenerator());
    }

    public override bool LoadItems(ConfigValues dict)
    {
        foreach (var (box, rewards) in boxRewards)
        {
            rewards.LoadItems(dict);

            int maxCount = Math.Max(1, rewards.Data.Count);
            chestCounts[box] = dict.WithPrefix("shop_boxCount_").GetInt(GetName(box), defaultValue: 1, min: 1, max: maxCount);
        }

        return true;
    }

    public override void ClearLoadedItems()
    {
        foreach (var rewards in boxRewards.Values)
            rewards.ClearLoadedItems();

        chestCounts.Clear();
    }

    /// <summary>Whether this box has any contents configured.</summary>
    public bool HasCargoInfo(Box box) => boxRewards.TryGetValue(box, out var rewards) && rewards.Data.Count > 0;

    public PossibleRewards GetBoxRewards(Box box) => boxRewards[box];

    /// <summary>Returns the number of rewards in this type of box.</summary>
    public int GetChestCountInBoxPack(Box box) => chestCounts[box];

    /// <summary>Returns the advertised contents of a box: everything guaranteed, and common items in place of the random rewards.</summary>
    public QuestReward GetBoxRewardsAsQuestReward(Box box)
    {
        var guaranteed = boxRewards[box].Data.Where(row => row.Guaranteed).ToList();
        var contents = guaranteed.Aggregate(new QuestReward(), (sum, row) => sum + row.Reward);
        int randomCount = chestCounts[box] - guaranteed.Count;
        if (randomCount > 0)
        {
            var items = new QuestReward.RandomElement(QuestReward.RandomElement.Category.Item, [ItemType.CommonItem], randomCount);
            items.AddToList(contents.RandomItems);
        }

        return contents;
    }

    /// <summary>Removes one of the player's boxes. The caller must give the contents to the player before anything is saved.</summary>
    /// <returns>the contents; null if the player has no such box</returns>
    public List<QuestReward>? OpenBox(Box box)
    {
        if (GetUnopenedAssistantPacksCount(box) < 1)
            return null;

        if (box == Box.HWBox)
            SeasonalEventBoxOpenedCount++;

        // Changes this count after the other one, because it raises the event for both.
        AddUnopenedPack(box, -1);
        return GenerateRewards(box);
    }

    public List<QuestReward> GenerateRewards(Box box)
    {
        bool isSeasonalUnitDue = box == Box.HWBox && SeasonalEventBoxOpenedCount >= BoxesForSeasonalUnit;
        if (isSeasonalUnitDue && !RewardServices.Instance.HasUnit(SeasonalUnit))
            return [new QuestReward { Units = { SeasonalUnit } }];

        var seed = GetBoxSeed(box);
        var rows = boxRewards[box].GenerateList(chestCounts[box], seed);
        return PossibleRewards.Resolve(rows, seed);
    }

    /// <summary>Returns the random sequence of this type of box.</summary>
    public static Seed GetBoxSeed(Box box) => box switch
    {
        Box.Shop_Box1 => Seed.PackRewards,
        Box.LegBox => Seed.LegBoxRewards,
        Box.HWBox => Seed.SeasonalEventBoxRewards,
        _ => throw new NotSupportedException($"This box can't be opened: {box}"),
    };

    /// <summary>The box's name in configuration, saves and texts.</summary>
    static string GetName(Box box) => box.ToString().ToLowerInvariant();
}
