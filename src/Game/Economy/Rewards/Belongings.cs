using Seed = Skelmoor.DropManager.RandomSeed;

namespace Skelmoor;

/// <summary>
/// What rewards ask of the managers of other rooms: what there is, what the player has, and to take what is given. Tests put a small world
/// in its place.
/// </summary>
public class Belongings
{
    public static Belongings Instance { get; set; } = new();

    public virtual CollectableItem? FindItem(string id) => ItemStorage.Instance.GetAbstractItem(id, throwIfUnknown: false);

    /// <summary>Whether such a box can be opened at all.</summary>
    public virtual bool HasContents(Shop.Box box) => Shop.Instance.HasCargoInfo(box);

    /// <summary>Returns what a store product brings; null if there is no such product.</summary>
    public virtual QuestReward? ContentsOf(string inApp) =>
        ProductsManager.Instance.GetProductForIap(new StoreProductId(inApp))?.Reward;

    /// <summary>Draws an item by weight; null if all are left out.</summary>
    public virtual CollectableItem? DrawItem(IEnumerable<CollectableItem> except, HashSet<ItemType> types, Seed seed) =>
        ItemStorage.Instance.GetRandomItem(except, types, seed);

    /// <summary>Draws a part of the bus by weight; None if all are left out.</summary>
    public virtual CarPartId DrawCarPart(IEnumerable<CarPartId> except, HashSet<ItemType> types, Seed seed) =>
        CarPartsManager.Instance.GetRandomDetail(except, types, seed);

    /// <summary>How many paints can still be drawn.</summary>
    public virtual int PaintsLeft => PaintManager.Instance.GetRandomPaintsCountReadyToUnlock();

    public virtual PaintManager.Paint DrawPaint(IEnumerable<PaintManager.Paint> except, Seed seed) =>
        PaintManager.Instance.GetRandomPaintForUnlock(seed, except);

    /// <summary>
    /// People and roof items of these rarities that the player doesn't have yet and that random draws can bring, in the order of the
    /// roster, each with its weight.
    /// </summary>
    public virtual IEnumerable<(CreatureType Unit, int Weight)> UnitsToWin(ICollection<CreatureTemplate.CreatureRarity> rarities) =>
        UnitsManager.Instance.HumanUnits
            .Where(unit => rarities.Contains(unit.Rarity) && unit.RandomWeight > 0 && !HasUnit(unit.UnitId))
            .Select(static unit => (unit.UnitId, unit.RandomWeight));

    public virtual bool HasBuffs => BuffManager.Instance.IsFeatureAvailable;
    public virtual bool HasUnit(CreatureType unit) => UnitsManager.Instance.IsUnitOwned(unit);
    public virtual bool HasSkin(SkinnedCreature skin) => UnitSkinsManager.Instance.IsSkinOwned(skin);
    public virtual bool HasPaint(PaintManager.Paint paint) => PaintManager.Instance.IsPaintUnlocked(paint);

    // For these the caller can hold the news back until an animation ends.

    public virtual void AddItem(CollectableItem item, int count, bool holdsNews)
    {
        if (holdsNews)
            ItemStorage.Instance.SuspendEventItemAdded();
        ItemStorage.Instance.AddItem(item.Id, count);
    }

    public virtual void AddCarParts(IEnumerable<CarPartId> parts, bool holdsNews)
    {
        if (holdsNews)
            CarPartsManager.Instance.SuspendEventPartsChanged();
        CarPartsManager.Instance.AddOwnedParts(parts);
    }

    public virtual void AddBox(Shop.Box box, int count, bool holdsNews)
    {
        if (holdsNews)
            Shop.Instance.SuspendEventPacksChanged();
        Shop.Instance.AddUnopenedPack(box, count);
    }

    public virtual void AddBuff(BuffManager.Type buff, int count, bool holdsNews)
    {
        if (holdsNews)
            BuffManager.Instance.SuspendEventItemAdded();
        BuffManager.Instance.AddBuffToStorage(buff, count);
    }

    public virtual void UnlockPaint(PaintManager.Paint paint, bool holdsNews)
    {
        if (holdsNews)
            PaintManager.Instance.SuspendEventPaintsChanged();
        PaintManager.Instance.UnlockPaint(paint, raiseEvent: true);
    }

    public virtual void AddUnit(CreatureType unit) => UnitsManager.Instance.SetUnitOwned(unit);
    public virtual void AddSkin(SkinnedCreature skin) => UnitSkinsManager.Instance.SetOwnedSkin(skin);
    public virtual void ClaimFeature(string feature) => FeaturesLocker.Instance.ClaimFeature(feature);

    public virtual void MarkAsPurchased(string inApp)
    {
        if (ProductsManager.Instance.GetProductForIap(new StoreProductId(inApp)) is { } product)
            ProductsManager.Instance.MarkAsPurchased(product);
    }

    /// <summary>Returns what the seller asks for a part of the bus.</summary>
    public virtual QuestReward PriceOf(CarPartId part) => CarPartsManager.Instance.GetCarPartInfo(part, error: true)!.SellPrice;

    /// <summary>What the seller asks for the common box.</summary>
    public virtual QuestReward PriceOfBox => SellerManager.Instance.PackCoinsCost;

    /// <summary>Returns what kind of thing a feature opens, such as "Set".</summary>
    public virtual string TypeOfFeature(string feature) => FeaturesLocker.Instance.GetTypeByID(feature).ToString();
}
