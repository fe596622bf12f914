using Seed = Skelmoor.DropManager.RandomSeed;

namespace Skelmoor;

/// <summary>Gives rewards access to other managers: what exists, what the player has, and how to give it. Tests replace it.</summary>
public class RewardServices
{
    public static RewardServices Instance { get; set; } = new();

    public virtual CollectableItem? FindItem(string id) => ItemStorage.Instance.GetAbstractItem(id, throwIfUnknown: false);

    /// <summary>Whether the box can be opened.</summary>
    public virtual bool IsOpenableBox(Shop.Box box) => Shop.Instance.HasCargoInfo(box);

    /// <summary>Returns the contents of a store product; null if it doesn't exist.</summary>
    public virtual QuestReward? FindInAppContents(string inApp) =>
        ProductsManager.Instance.GetProductForIap(new StoreProductId(inApp))?.Reward;

    /// <summary>Returns a random item by weight; null if all are excluded.</summary>
    public virtual CollectableItem? GetRandomItem(IEnumerable<CollectableItem> except, HashSet<ItemType> types, Seed seed) =>
        ItemStorage.Instance.GetRandomItem(except, types, seed);

    /// <summary>Returns a random part of the bus by weight; None if all are excluded.</summary>
    public virtual CarPartId GetRandomCarPart(IEnumerable<CarPartId> except, HashSet<ItemType> types, Seed seed) =>
        CarPartsManager.Instance.GetRandomDetail(except, types, seed);

    /// <summary>The number of paints that can still be random rewards.</summary>
    public virtual int PaintsLeft => PaintManager.Instance.GetRandomPaintsCountReadyToUnlock();

    public virtual PaintManager.Paint GetRandomPaint(IEnumerable<PaintManager.Paint> except, Seed seed) =>
        PaintManager.Instance.GetRandomPaintForUnlock(seed, except);

    /// <summary>
    /// Returns people and battle items of these rarities that random rewards can contain and the player doesn't have, in roster order, with
    /// their weights.
    /// </summary>
    public virtual IEnumerable<(CreatureType Unit, int Weight)> GetWinnableUnits(ICollection<CreatureTemplate.CreatureRarity> rarities) =>
        UnitsManager.Instance.HumanUnits
            .Where(unit => rarities.Contains(unit.Rarity) && unit.RandomWeight > 0 && !HasUnit(unit.UnitId))
            .Select(unit => (unit.UnitId, unit.RandomWeight));

    public virtual bool AreBuffsUnlocked => BuffManager.Instance.IsFeatureAvailable;
    public virtual bool HasUnit(CreatureType unit) => UnitsManager.Instance.IsUnitOwned(unit);
    public virtual bool HasSkin(SkinnedCreature skin) => UnitSkinsManager.Instance.IsSkinOwned(skin);
    public virtual bool HasPaint(PaintManager.Paint paint) => PaintManager.Instance.IsPaintUnlocked(paint);

    // With defersEvent, the manager of these rewards raises its event only when an animation has ended.

    public virtual void AddItem(CollectableItem item, int count, bool defersEvent)
    {
        if (defersEvent)
            ItemStorage.Instance.SuspendEventItemAdded();

        ItemStorage.Instance.AddItem(item.Id, count);
    }

    public virtual void AddCarParts(IEnumerable<CarPartId> parts, bool defersEvent)
    {
        if (defersEvent)
            CarPartsManager.Instance.SuspendEventPartsChanged();

        CarPartsManager.Instance.AddOwnedParts(parts);
    }

    public virtual void AddBox(Shop.Box box, int count, bool defersEvent)
    {
        if (defersEvent)
            Shop.Instance.SuspendEventPacksChanged();

        Shop.Instance.AddUnopenedPack(box, count);
    }

    public virtual void AddBuff(BuffManager.Type buff, int count, bool defersEvent)
    {
        if (defersEvent)
            BuffManager.Instance.SuspendEventItemAdded();

        BuffManager.Instance.AddBuffToStorage(buff, count);
    }

    public virtual void UnlockPaint(PaintManager.Paint paint, bool defersEvent)
    {
        if (defersEvent)
            PaintManager.Instance.SuspendEventPaintsChanged();

        PaintManager.Instance.UnlockPaint(paint, raiseEvent: true);
    }

    public virtual void AddUnit(CreatureType unit) => UnitsManager.Instance.SetUnitOwned(unit);
    public virtual void AddSkin(SkinnedCreature skin) => UnitSkinsManager.Instance.SetOwnedSkin(skin);

    /// <summary>Unlocks a feature.</summary>
    public virtual void ClaimFeature(string feature) => FeaturesLocker.Instance.ClaimFeature(feature);

    public virtual void MarkAsPurchased(string inApp)
    {
        if (ProductsManager.Instance.GetProductForIap(new StoreProductId(inApp)) is { } product)
            ProductsManager.Instance.MarkAsPurchased(product);
    }

    /// <summary>Returns the price that the seller charges for a part of the bus.</summary>
    public virtual QuestReward GetPrice(CarPartId part) => CarPartsManager.Instance.GetCarPartInfo(part, error: true)!.SellPrice;

    /// <summary>The seller's price for the common box.</summary>
    public virtual QuestReward BoxPrice => SellerManager.Instance.PackCoinsCost;

    /// <summary>Returns the type of a feature, such as "Set".</summary>
    public virtual string GetFeatureType(string feature) => FeaturesLocker.Instance.GetTypeByID(feature).ToString();
}
