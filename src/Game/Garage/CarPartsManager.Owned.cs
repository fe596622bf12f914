using System.Text.Json.Nodes;
using Skelmoor.SaveGame;

namespace Skelmoor;

public sealed partial class CarPartsManager : IPlayerProgress
{
    const string OwnedPartsKey = "CarPartsManager.OwnedParts";

    /// <summary>The player's parts, in the order in which he got them.</summary>
    readonly List<OwnedPart> ownedParts = [];

    readonly DeferredEvent partsChangedEvent;

    /// <summary>Raised when the player has gained or lost parts.</summary>
    public event Action PartsChanged = delegate { };

    public int OwnedPartsCount => ownedParts.Count;

    public void Init()
    {
        // the slots are loaded after the parts
        SaveGameService.Instance.LoadedMultiple += _ => TakeOutPartsInLockedSlots();
        partsChangedEvent.ReleaseOnSceneChange();
    }

    public IEnumerable<OwnedPart> GetOwnedParts(Func<OwnedPart, bool> predicate) => ownedParts.Where(predicate);

    /// <summary>Returns the parts in the boot, which aren't fitted.</summary>
    public IEnumerable<OwnedPart> GetFreeParts() => GetEquippedParts(CarId.None);

    /// <summary>Returns the parts in the boot with their counts, in the order in which the player got them.</summary>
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

    /// <summary>Whether a slot for this category is unlocked, even if it is occupied.</summary>
    public static bool HasUnlockedSlotFor(CarPartCategory category) => GetUnlockedPositionsFor(category).Any();

    /// <summary>Whether the bus has an unlocked and empty slot for this category.</summary>
    public bool HavePositionFor(CarPartCategory category) =>
        GetUnlockedPositionsFor(category).Any(slot => GetPartInPosition(BusManager.Instance.CurrentBus, slot) == null);

    /// <summary>Whether the player has as many parts that are at least as good as there are slots for them. Ignores shields.</summary>
    public bool HasEqualParts(CarPartId partId)
    {
        var category = GetCategory(partId);
        int durability = GetCarPartInfo(partId, error: true)!.Durability;
        int equalCount = ownedParts.Count(part => part.Category == category && part.Info?.Durability >= durability);
        return equalCount >= GetUnlockedPositionsFor(category).Count();
    }

    static IEnumerable<CarPartPositionId> GetUnlockedPositionsFor(CarPartCategory category) =>
        BusManager.Instance.UnlockedPositionIDs.Where(slot => CarPartPositionsStorage.GetPosition(slot).Category == category);

    /// <summary>Whether any part in the boot could be fitted now.</summary>
    public bool HasPartToFit => GetFreeParts().Any(part => HavePositionFor(part.Category));

    public OwnedPart AddOwnedPart(CarPartId partId)
    {
        var part = AddOwnedPartInternal(partId);
        partsChangedEvent.RaiseOrHold();
        return part;
    }

    public void AddOwnedParts(IEnumerable<CarPartId> partIds)
    {
        int before = ownedParts.Count;
        foreach (var partId in partIds)
            AddOwnedPartInternal(partId);

        if (ownedParts.Count > before)
            partsChangedEvent.RaiseOrHold();
    }

    OwnedPart AddOwnedPartInternal(CarPartId partId)
    {
        if (partId == CarPartId.None)
            throw new ArgumentException("Can not add part None");

        // Parts are only marked as new if the player can use them.
        var category = GetCategory(partId);
        bool isUseful = category == CarPartCategory.BusWheels ? GetOwnedPart(partId) == null : HavePositionFor(category);
        var part = new OwnedPart(partId);
        if (!isUseful)
            part.RenoveNew();

        ownedParts.Add(part);
        return part;
    }

    /// <summary>Removes parts from the boot, because they were sold or destroyed.</summary>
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
            partsChangedEvent.RaiseOrHold();
    }

    /// <summary>Delays <see cref="PartsChanged"/> while the icons of new parts fly.</summary>
    public void SuspendEventPartsChanged() => partsChangedEvent.Hold();

    public void ResumeEventPartsChanged() => partsChangedEvent.Release();

    /// <summary>Fits a part, and marks it as seen. The caller has already removed the previous part.</summary>
    /// <param name="positionID">null for a part that gets its position later</param>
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

    /// <summary>
    /// Assigns positions to parts that were fitted without one, such as the first wheels. Excess parts go into the boot.
    /// </summary>
    public void EquipPartsWithoutPosition(CarId carId, IReadOnlyDictionary<CarPartPositionId, CarPartPosition> positions)
    {
        foreach (var part in GetEquippedParts(carId).Where(part => part.PositionID == null).ToList())
        {
            var position = positions.Values.FirstOrDefault(it => it.Category == part.Category && GetPartInPosition(carId, it.Id) == null);
            if (position != null)
            {
                EquipPart(carId, part, position.Id);
                continue;
            }

            Log.Error($"Failed equip to slot, part: {part.Id}. Part will be removed from car.");
            part.SetNoCar();
        }
    }

    /// <summary>Gives a bus without wheels the default ones.</summary>
    void EquipDefaultBusWheels(CarId carId)
    {
        if (GetEquippedPart(carId, CarPartCategory.BusWheels) != null)
            return;

        var wheels = new OwnedPart(CarPartId.BusWheels1);
        ownedParts.Add(wheels);
        EquipPart(carId, wheels, positionID: null);
    }

    /// <summary>Moves parts from locked slots into the boot. The levels' slots may have changed since the game was saved.</summary>
    public void TakeOutPartsInLockedSlots()
    {
        // the unlocked positions depend on the levels, which must be loaded first
        if (!BusCharacteristicsStorage.Instance.IsLoaded)
            return;

        var unlockedPositions = BusManager.Instance.UnlockedPositionIDs;
        foreach (var part in ownedParts.Where(part => part.PositionID is { } position && !unlockedPositions.Contains(position)))
            part.SetNoCar();
    }

    public void OnSave(ISaver saverLocal, ISaver saverServer) =>
        saverServer.SaveItem(OwnedPartsKey, string.Join(';', ownedParts.Select(part => part.SaveToString())));

    /// <summary>Removes the flags of new parts from the saved list.</summary>
    public JsonNode? RemoveSeen(JsonNode? item) =>
        string.Join(';', $"{item}".Split(';').Select(part => part[..Math.Max(0, part.LastIndexOf(' '))]));

    public void CleanupBeforeOnLoad() => ownedParts.Clear();

    public void OnLoad(ILoader loaderLocal, ILoader loaderServer)
    {
        string savedParts = loaderServer.LoadItem(OwnedPartsKey, "") ?? "";
        string[] entries = savedParts.Split(';', StringSplitOptions.RemoveEmptyEntries);
        ownedParts.AddRange(entries.Select(OwnedPart.LoadFromString).OfType<OwnedPart>());
        EquipDefaultBusWheels(CarId.Bus1);
    }
}
