using Skelmoor.SaveGame;

namespace Skelmoor;

public sealed partial class CarPartsManager : IHoldings
{
    const string OwnedPartsItem = "CarPartsManager.OwnedParts";

    /// <summary>The player's parts, in the order in which they came.</summary>
    readonly List<OwnedPart> ownedParts = [];

    readonly DeferredEvent partsNews;

    /// <summary>Raised when the player has got parts or lost some.</summary>
    public event Action PartsChanged = delegate { };

    public int OwnedPartsCount => ownedParts.Count;

    public void Init()
    {
        // the slots are loaded later than the parts
        SaveGameService.Instance.LoadedMultiple += _ => TakeOutPartsInLockedSlots();
        Game.Instance.SceneControllerChanged += _ => ResumeEventPartsChanged();
    }

    public IEnumerable<OwnedPart> GetOwnedParts(Func<OwnedPart, bool> predicate) => ownedParts.Where(predicate);

    /// <summary>Returns the parts that aren't fitted, but lie in the boot.</summary>
    public IEnumerable<OwnedPart> GetFreeParts() => GetEquippedParts(CarId.None);

    /// <summary>Returns how many of each kind lie in the boot, in the order in which the kinds first came.</summary>
    public OrderedDictionary<CarPartId, int> GetStackFreeParts()
    {
        var stacks = new OrderedDictionary<CarPartId, int>();
        foreach (var part in GetFreeParts())
            stacks[part.Id] = stacks.GetValueOrDefault(part.Id) + 1;
        return stacks;
    }

    public OwnedPart? GetFreeOwnedPart(CarPartId partId) => GetFreeParts().FirstOrDefault(part => part.Id == partId);

    public OwnedPart? GetOwnedPart(CarPartId partId) => ownedParts.Find(part => part.Id == partId);

    public IEnumerable<OwnedPart> GetEquippedParts(CarId carId = CarId.Bus1) => ownedParts.Where(part => part.UsedInCar == carId);

    public OwnedPart? GetEquippedPart(CarId carId, CarPartCategory category) =>
        GetEquippedParts(carId).FirstOrDefault(part => part.Category == category);

    public OwnedPart? GetPartInPosition(CarId carId, CarPartPositionId? positionID) =>
        GetEquippedParts(carId).FirstOrDefault(part => part.PositionID == positionID);

    /// <summary>Whether a slot for such a part is open, even if another part is in it.</summary>
    public static bool HasOpenSlotFor(CarPartCategory category) =>
        BusManager.Instance.UnlockedPositionIDs.Any(position => CarPartPositionsStorage.GetPosition(position).Category == category);

    /// <summary>Whether the bus has an open and empty slot for such a part.</summary>
    public bool HavePositionFor(CarPartCategory category) =>
        BusManager.Instance.UnlockedPositionIDs.Any(position =>
            CarPartPositionsStorage.GetPosition(position).Category == category
            && GetPartInPosition(BusManager.Instance.CurrentBus, position) == null);

    /// <summary>Whether something in the boot could be fitted at once.</summary>
    public bool HasPartToFit => GetFreeParts().Any(part => HavePositionFor(part.Category));

    public OwnedPart AddOwnedPart(CarPartId partId)
    {
        var part = AddOwnedPartInternal(partId);
        partsNews.RaiseOrHold();
        return part;
    }

    public void AddOwnedParts(IEnumerable<CarPartId> partIds)
    {
        int before = ownedParts.Count;
        foreach (var partId in partIds)
            AddOwnedPartInternal(partId);
        if (ownedParts.Count > before)
            partsNews.RaiseOrHold();
    }

    OwnedPart AddOwnedPartInternal(CarPartId partId)
    {
        // It is marked as new only if the player could do something with it.
        var category = GetCategory(partId);
        bool isOfUse = category == CarPartCategory.BusWheels ? GetOwnedPart(partId) == null : HavePositionFor(category);
        var part = new OwnedPart(partId);
        if (!isOfUse)
            part.RenoveNew();
        ownedParts.Add(part);
        return part;
    }

    /// <summary>Takes parts out of the boot, because they were sold or broke.</summary>
    public void DeleteUnequippedOwnedPart(CarPartId partId, int count)
    {
        int before = ownedParts.Count;
        for (int i = 0; i < count; i++)
        {
            if (GetFreeOwnedPart(partId) is { } part)
                ownedParts.Remove(part);
            else
                Log.Warning("Unable to delete part as it is not found as unequipped: " + partId);
        }
        if (ownedParts.Count < before)
            partsNews.RaiseOrHold();
    }

    /// <summary>Holds <see cref="PartsChanged"/> back while the icons of new parts fly.</summary>
    public void SuspendEventPartsChanged() => partsNews.Hold();

    public void ResumeEventPartsChanged() => partsNews.Release();

    /// <summary>Fits a part, which is no longer new then. The caller has taken off the one that was there.</summary>
    /// <param name="positionID">null for a part that gets its place later</param>
    public void EquipPart(CarId carId, OwnedPart part, CarPartPositionId? positionID)
    {
        if (!ownedParts.Contains(part))
        {
            Log.Warning($"Can not select not owned car part {carId} {part}");
            return;
        }
        part.RenoveNew();
        part.SetToCar(carId, positionID);
        BusManager.Instance.RaiseRequireRedMarkRefresh();
    }

    /// <summary>Gives places to parts that were fitted without one, as the first wheels are. Parts without room go into the boot.</summary>
    public void EquipPartsWithoutPosition(CarId carId, IReadOnlyDictionary<CarPartPositionId, CarPartPosition> positions)
    {
        foreach (var part in GetEquippedParts(carId).Where(static part => part.PositionID == null).ToList())
        {
            var place = positions.Values.FirstOrDefault(it => it.Category == part.Category && GetPartInPosition(carId, it.Id) == null);
            if (place != null)
            {
                EquipPart(carId, part, place.Id);
                continue;
            }
            Log.Error($"Failed equip to slot, part: {part.Id}. Part will be removed from car.");
            part.SetNoCar();
        }
    }

    /// <summary>Gives a bus without wheels the first kind.</summary>
    void EquipDefaultBusWheels(CarId carId)
    {
        if (GetEquippedPart(carId, CarPartCategory.BusWheels) != null)
            return;
        var wheels = new OwnedPart(CarPartId.BusWheels1);
        ownedParts.Add(wheels);
        EquipPart(carId, wheels, positionID: null);
    }

    /// <summary>Puts parts from closed slots into the boot. Levels may open other slots than when the game was saved.</summary>
    public void TakeOutPartsInLockedSlots()
    {
        // the open places follow from the levels, which must be loaded first
        if (!BusCharacteristicsStorage.Instance.IsLoaded)
            return;
        var open = BusManager.Instance.UnlockedPositionIDs;
        foreach (var part in ownedParts.Where(part => part.PositionID is { } position && !open.Contains(position)))
            part.SetNoCar();
    }

    public void OnSave(ISaver saverLocal, ISaver saverServer) =>
        saverServer.SaveItem(OwnedPartsItem, string.Join(';', ownedParts.Select(static part => part.SaveToString())));

    public void CleanupBeforeOnLoad() => ownedParts.Clear();

    public void OnLoad(ILoader loaderLocal, ILoader loaderServer)
    {
        string saved = loaderServer.LoadItem(OwnedPartsItem, "") ?? "";
        ownedParts.AddRange(saved.Split(';', StringSplitOptions.RemoveEmptyEntries).Select(OwnedPart.LoadFromString).OfType<OwnedPart>());
        EquipDefaultBusWheels(CarId.Bus1);
    }
}
