namespace Skelmoor;

public sealed partial class PutItemPanel
{
    /// <summary>What an entry of the list contains.</summary>
    public enum WrapperMode { None, Currency, Item, CarPart, Paint }

    /// <summary>An entry of the list: an item, a car part or a paint, with its count.</summary>
    public sealed class CollectableItemsWrapper : IComparable<CollectableItemsWrapper>
    {
        public CollectableItemsWrapper(CollectableItem item, int count) : this(WrapperMode.Item, count) => Item = item;

        public CollectableItemsWrapper(CarPartId part, int count) : this(WrapperMode.CarPart, count) => Part = part;

        public CollectableItemsWrapper(PaintManager.Paint paint, int count) : this(WrapperMode.Paint, count) => Paint = paint;

        CollectableItemsWrapper(WrapperMode mode, int count)
        {
            Mode = mode;
            Count = count;
        }

        public WrapperMode Mode { get; }
        public CollectableItem? Item { get; }
        public CarPartId Part { get; } = CarPartId.None;
        public PaintManager.Paint Paint { get; } = PaintManager.Paint.none;

        /// <summary>Set by the panel that shows the entry.</summary>
        public Action? OnCountChange { get; set; }

        public int Count
        {
            get;
            set
            {
                field = value;
                OnCountChange?.Invoke();
            }
        }

        public string NameKey => Mode switch
        {
            WrapperMode.Item => Item!.Id,
            WrapperMode.CarPart => Part.ToString(),
            _ => PaintManager.SpriteName(Paint),
        };

        public string LocalizationName => Texts.Get(Mode switch
        {
            WrapperMode.Item => "item." + NameKey,
            WrapperMode.CarPart => "carpart." + NameKey,
            _ => "gui.menu.bus.paints." + NameKey,
        });

        public Sprite? Sprite => (Mode switch
        {
            WrapperMode.Item => Game.RewardResources.ItemIcons,
            WrapperMode.CarPart => Game.RewardResources.CarPartsIcons,
            _ => Game.RewardResources.PaintIcons,
        }).GetSprite(NameKey);

        /// <summary>Removes one from the player's storage. Throws for paints, which aren't used up.</summary>
        public void RemoveFromStorage()
        {
            if (Mode == WrapperMode.Item)
                ItemStorage.Instance.RemoveItem(Item!.Id, 1);
            else if (Mode == WrapperMode.CarPart)
                CarPartsManager.Instance.DeleteUnequippedOwnedPart(Part, 1);
            else
                throw new InvalidOperationException("Can't remove from storage for WrapperMode: " + Mode);
        }

        /// <summary>Items come first, the best before others, then car parts, then paints.</summary>
        public int CompareTo(CollectableItemsWrapper? other)
        {
            if (other == null)
                return 1;
            if (Item != null && other.Item != null)
                return Item.CompareTo(other.Item);

            return (Mode, Part, Paint).CompareTo((other.Mode, other.Part, other.Paint));
        }
    }
}
