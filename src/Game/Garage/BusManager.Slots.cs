using static Skelmoor.BusSlotButton;

namespace Skelmoor;

/// <summary>The garage's slots, which are unlocked by the bus's levels, and new parts that fit them.</summary>
public sealed partial class BusManager
{
    /// <param name="AvailablePositionIDs">the positions on the bus that belong to the slot; none for paint</param>
    public sealed record Slot(string ID, ButtonType ButtonType, params CarPartPositionId[] AvailablePositionIDs)
    {
        public bool IsUnlocked => BusCharacteristicsStorage.Instance.IsLoaded && GetUnlockedSlotsIDs(Instance.Level).Contains(ID);
    }

    /// <summary>The slots by id. Shields start at the door, where the bus is hit first. The rear window has no slot.</summary>
    public OrderedDictionary<string, Slot> Slots { get; } = new(new Slot[]
    {
        new("Paint1", ButtonType.Paint),
        new("Wheel1", ButtonType.Wheel, new CarPartPositionId(13)),
        new("Step1", ButtonType.Step, new CarPartPositionId(10)),
        new("Tube1", ButtonType.Tube, new CarPartPositionId(11)),
        new("TopPipe1", ButtonType.TopPipe, new CarPartPositionId(12)),
        new("Shield1", ButtonType.Shield, new CarPartPositionId(9)),
        new("Shield2", ButtonType.Shield, new CarPartPositionId(8)),
        new("Shield3", ButtonType.Shield, new CarPartPositionId(7)),
        new("Shield4", ButtonType.Shield, new CarPartPositionId(6)),
        new("Shield5", ButtonType.Shield, new CarPartPositionId(5)),
        new("Shield6", ButtonType.Shield, new CarPartPositionId(4)),
        new("Shield7", ButtonType.Shield, new CarPartPositionId(3)),
        new("Shield8", ButtonType.Shield, new CarPartPositionId(2)),
    }.Select(slot => KeyValuePair.Create(slot.ID, slot)));

    public Slot GetSlot(string id) => Slots.GetValueOrDefault(id) ?? throw new ArgumentException("Slot not found: " + id);

    public HashSet<CarPartPositionId> UnlockedPositionIDs =>
        [.. Slots.Values.Where(slot => slot.IsUnlocked).SelectMany(slot => slot.AvailablePositionIDs)];

    public static IEnumerable<string> GetUnlockedSlotsIDs(int level) =>
        Enumerable.Range(StartLevel, Math.Max(0, level))
            .SelectMany(it => BusCharacteristicsStorage.Instance.GetCharacteristics(it).UnlockedSlots);

    /// <summary>Whether there is a paint or a part that the player hasn't seen and can use now.</summary>
    public bool IsRedMarkActive => PaintManager.Instance.HaveNewPaint || HaveAnyNewPartForInsert;

    public bool HaveAnyNewPartForInsert => Slots.Keys.Any(id => GetNewPartsInSlot(id).Any());

    /// <summary>
    /// Returns new parts that can be fitted in the slot now. Wheels can always be replaced; other parts need an empty position.
    /// </summary>
    public IEnumerable<OwnedPart> GetNewPartsInSlot(string slotID)
    {
        var slot = GetSlot(slotID);
        if (!slot.IsUnlocked)
            return [];

        var categories = slot.AvailablePositionIDs.Where(CanFitPart)
            .Select(position => CarPartPositionsStorage.GetPosition(position).Category)
            .ToHashSet();
        return CarPartsManager.Instance.GetFreeParts().Where(part => part.IsNew && categories.Contains(part.Category));

        bool CanFitPart(CarPartPositionId position) =>
            slot.ButtonType == ButtonType.Wheel || CarPartsManager.Instance.GetPartInPosition(CurrentBus, position) == null;
    }
}
