namespace Skelmoor.Debugging;

/// <summary>A bus in each paint, with parts in all places.</summary>
sealed class BusesPage : GalleryPage
{
    const int Columns = 4;
    const float Width = 340, Height = 175;

    readonly List<BusPresenter> buses = [];

    public static IEnumerable<NamedPage> Pages => [new("buses", () => new BusesPage())];

    public override IReadOnlyList<IReadOnlyList<Choice>> Rows =>
    [
        [
            new Choice("Door", () => buses.ForEach(it => it.Skin.DoorAnimation.Restart())),
            new Choice("Jump", () => buses.ForEach(it => it.Skin.LayerEffects!.Jump())),
            new Choice("Touch", () => buses.ForEach(it => it.Skin.LayerEffects!.StartRollingTouch())),
            new Choice("Smoke", () => buses.ForEach(it => it.StartSmokeRolling())),
        ],
    ];

    public override void Build()
    {
        foreach (var paint in Enum.GetValues<PaintManager.Paint>().Where(it => it != PaintManager.Paint.none))
        {
            int number = buses.Count;
            int column = number % Columns;
            int row = number / Columns;
            var bus = BusPresenter.Create(Root, BattleBus.ShadowZ, paint, CreateParts(number));
            bus.Object.Position = new Vector3(column * Width, -row * Height, 0);
            buses.Add(bus);
        }

        VisibleArea = new Bounds(-Width / 2, Height / 2 - buses.Count / Columns * Height, (Columns - 0.5f) * Width, Height / 2);
    }

    /// <summary>Returns the parts of a bus. Their types alternate from bus to bus, and every third window stays glass.</summary>
    static IEnumerable<OwnedPart> CreateParts(int number) =>
        from place in CarPartPositionsStorage.Positions.Values
        let staysGlass = place.Category == CarPartCategory.Window && place.Id.Id % 3 == 1
        where !staysGlass
        let kinds = GetParts(place.Category)
        select new OwnedPart(kinds[(number + place.Id.Id) % kinds.Length], place.Id.Id);

    static CarPartId[] GetParts(CarPartCategory category) =>
        [.. Enum.GetValues<CarPartId>().Where(id => IsPart(id) && CarPartsManager.GetCategory(id) == category)];

    /// <summary>Whether this is a part. Multiples of a hundred only mark the start of a category.</summary>
    static bool IsPart(CarPartId id) => (int)id % 100 != 0;
}
