using Seed = Skelmoor.DropManager.RandomSeed;

namespace Skelmoor.Tests;

/// <summary>A game with only a few rewards of each kind. It records what the player is given.</summary>
sealed class FakeRewardServices : RewardServices
{
    public static readonly CollectableItem Bread = new() { Id = "item_bread", SellPrice = Coins(60) };
    public static readonly CollectableItem Brush = new() { Id = "item_brush", SellPrice = Coins(60) };
    public static readonly CollectableItem Stew = new() { Id = "item_stew", Type = ItemType.RareItem, SellPrice = Coins(250) };
    public static readonly CollectableItem Blood = new() { Id = "item_blood", Type = ItemType.LegendaryItem, SellPrice = Coins(900) };

    readonly List<CollectableItem> items = [Bread, Brush, Stew, Blood];

    public List<string> Given { get; } = [];
    public HashSet<CreatureType> Units { get; } = [];
    public HashSet<SkinnedCreature> Skins { get; } = [];
    public List<PaintManager.Paint> LockedPaints { get; } = [PaintManager.Paint.blue, PaintManager.Paint.red];
    public bool HasPartsLeft { get; init; } = true;

    static QuestReward Coins(int amount) => QuestRewardFactory.FromCurrency(InGameCurrencies.Coins, amount);

    public override CollectableItem? FindItem(string id) => items.Find(item => item.Id == id);
    public override bool IsOpenableBox(Shop.Box box) => box is Shop.Box.Shop_Box1 or Shop.Box.LegBox;
    public override QuestReward? FindInAppContents(string inApp) => inApp == "iap_1" ? QuestReward.Parse("unit h_guard;Coins 300") : null;

    public override CollectableItem? GetRandomItem(IEnumerable<CollectableItem> except, HashSet<ItemType> types, Seed seed)
    {
        var left = items.Except(except).Where(item => types.Contains(item.Type)).ToList();
        return DropManager.Instance.GenerateBySeed(left.Count, i => left[i], _ => 1, seed);
    }

    public override CarPartId GetRandomCarPart(IEnumerable<CarPartId> except, HashSet<ItemType> types, Seed seed) =>
        HasPartsLeft ? CarPartId.Pipe1 + DropManager.Instance.RandomInt(0, 4, seed) : CarPartId.None;

    public override int PaintsLeft => LockedPaints.Count;

    public override PaintManager.Paint GetRandomPaint(IEnumerable<PaintManager.Paint> except, Seed seed)
    {
        var left = LockedPaints.Except(except).ToList();
        return left[DropManager.Instance.RandomInt(0, left.Count, seed)];
    }

    public override IEnumerable<(CreatureType Unit, int Weight)> GetWinnableUnits(ICollection<CreatureTemplate.CreatureRarity> rarities) =>
        rarities.Contains(CreatureTemplate.CreatureRarity.Rare) ? [(CreatureType.h_saw, 10), (CreatureType.h_carol, 10)] : [];

    public override bool AreBuffsUnlocked => true;
    public override bool HasUnit(CreatureType unit) => Units.Contains(unit);
    public override bool HasSkin(SkinnedCreature skin) => Skins.Contains(skin);
    public override bool HasPaint(PaintManager.Paint paint) => !LockedPaints.Contains(paint);

    public override void AddItem(CollectableItem item, int count, bool defersEvent) => Given.Add($"{item.Id} {count}");
    public override void AddCarParts(IEnumerable<CarPartId> parts, bool defersEvent) =>
        Given.AddRange(parts.Select(part => part.ToString()));
    public override void AddBox(Shop.Box box, int count, bool defersEvent) => Given.Add($"{box} {count}");
    public override void AddBuff(BuffManager.Type buff, int count, bool defersEvent) => Given.Add($"{buff} {count}");
    public override void UnlockPaint(PaintManager.Paint paint, bool defersEvent) => Given.Add($"{paint}");
    public override void AddUnit(CreatureType unit) => Given.Add($"{unit}");
    public override void AddSkin(SkinnedCreature skin) => Given.Add($"{skin}");
    public override void ClaimFeature(string feature) => Given.Add(feature);
    public override void MarkAsPurchased(string inApp) => Given.Add(inApp);
    public override QuestReward GetPrice(CarPartId part) => Coins(70);
    public override QuestReward BoxPrice => Coins(400);
}

/// <summary>A test with a new player in a game with few rewards.</summary>
public abstract class EconomyTest : EngineTest
{
    /// <summary>Decides what the player owns and can win, and records what he is given.</summary>
    private protected FakeRewardServices World { get; } = new();

    protected EconomyTest()
    {
        RewardServices.Instance = World;
        MoneyManager.Instance.CleanupBeforeOnLoad();
        SafeManager.Instance.CleanupBeforeOnLoad();
        DropManager.Instance.CleanupBeforeOnLoad();
        DropManager.Instance.OnLoad(SaveGame.SaveGameLoaders.Default, SaveGame.SaveGameLoaders.Default);
    }
}
