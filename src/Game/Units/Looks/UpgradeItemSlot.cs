namespace Skelmoor;

/// <summary>A slot that the player fills from a list.</summary>
interface IListSlot
{
    /// <summary>Whether its list is open.</summary>
    bool IsListOpen { get; }
}

/// <summary>
/// A square button for one item: an upgrade item, a part of the bus or a paint. It is empty, filled or invisible. The object must have its
/// size before the component is added.
/// </summary>
public abstract class UpgradeItemSlot<T> : Component, IListSlot where T : class
{
    /// <summary>The maximum share of the slot's width for a picture.</summary>
    const float PictureFraction = 0.78f;

    Slot slot = null!;
    GreenButton button = null!;
    Image plus = null!;
    SpriteHolder? spriteHolderItems;

    public event Action<UpgradeItemSlot<T>> ClickedEmpty = delegate { };
    public event Action<UpgradeItemSlot<T>> ClickedItem = delegate { };

    public T? Item { get; private set; }

    /// <summary>Whether taps are ignored.</summary>
    public bool Locked { get; set; }

    public bool IsListOpen => button.DenyContentUp;

    /// <summary>Whether an empty slot shows a bright plus even if no item is available.</summary>
    public bool IsCraft { get; set; }

    /// <summary>The cross that shows that a tap removes the item.</summary>
    public Image CloseIcon { get; private set; } = null!;

    /// <summary>The part that moves when pressed, and is hidden while the slot is invisible.</summary>
    protected SceneObject Face => button.Face;

    /// <summary>The centre of the slot, in world coordinates.</summary>
    public Vector3 Middle => new(Object.Rect.GetWorldCenter(), Object.WorldDepth);

    /// <summary>Returns the picture shown faintly in an empty slot; null shows a plus.</summary>
    protected virtual Sprite? GetSpriteForEmptyItem() => null;

    /// <summary>Returns the name of the item's picture in the sprite holder.</summary>
    protected abstract string? GetSpriteName();

    protected override void OnCreate()
    {
        float scale = Object.Rect.Size.X / Slot.Size;
        var root = Object.AddStretched("button").Object;
        // A player may click an invisible slot, or one that still slides in, to fill it as soon as it is there.
        root.Add<RaycastableGraphic>();
        var face = root.AddStretched("face");
        face.Object.Add(new CanvasGroup { BlocksRaycasts = false });
        slot = face.Object.AddSlot(Slot.SlotState.Empty, TextAnchor.MiddleCenter, 0, 0, scale);
        plus = face.Object.AddIcon("ui/glyph-plus", TextAnchor.MiddleCenter, 0, 0.5f, scale);
        CloseIcon = face.Object.AddIcon("ui/glyph-close", TextAnchor.UpperRight, -2, -2, scale: 0.5f);
        button = root.Add(new GreenButton { TransformToMove = face, Clicked = OnClicked });
        SetEmpty(isGreen: false);
    }

    void OnClicked()
    {
        if (Locked)
            return;

        // It would undo the first one.
        DoubleClickGuard.IgnoreSecondPress();

        if (Item == null)
            ClickedEmpty(this);
        else
            ClickedItem(this);
    }

    /// <param name="spriteHolder">the pictures of all possible items</param>
    public void Init(SpriteHolder spriteHolder)
    {
        spriteHolderItems = spriteHolder;
        SetItem(null, isEmptyAndGreen: false);
    }

    /// <param name="isEmptyAndGreen">whether an empty slot is green, because an item fits</param>
    public void SetItem(T? item, bool isEmptyAndGreen)
    {
        Item = item;

        if (item == null)
            SetEmpty(isEmptyAndGreen);
        else
            SetWithItem();
    }

    public void SetEmpty(bool isGreen)
    {
        var hint = GetSpriteForEmptyItem();
        Show(isGreen ? Slot.SlotState.Ready : Slot.SlotState.Empty, hint, alpha: 0.45f);
        plus.Object.Active = hint == null;
        plus.Color = Color.White.WithAlpha(isGreen || IsCraft ? 1 : 0.3f);
    }

    void SetWithItem()
    {
        string? name = GetSpriteName();
        if (string.IsNullOrEmpty(name))
            throw new InvalidOperationException("Can't get sprite in UpgradeItemSlot. Type: " + typeof(T).Name);

        Show(Slot.SlotState.Filled, spriteHolderItems?.GetSprite(name), alpha: 1);
        plus.Object.Active = false;
    }

    void Show(Slot.SlotState state, Sprite? sprite, float alpha)
    {
        Face.Active = true;
        slot.State = state;
        slot.Picture.SetSprite(sprite);
        slot.Picture.Color = Color.White.WithAlpha(alpha);

        if (sprite != null)
        {
            float longerSide = Math.Max(sprite.Size.X, sprite.Size.Y);
            slot.Picture.Rect.SizeDelta = sprite.Size * (Object.Rect.Size.X * PictureFraction / longerSide);
        }

        CloseIcon.Enabled = state == Slot.SlotState.Filled;
    }

    public void SetInvisible() => Face.Active = false;

    /// <summary>Shows the slot this far to the right of the place where it is pressed.</summary>
    public void ShiftFace(float x) => Face.Rect.AnchoredPosition = Face.Rect.AnchoredPosition with { X = x };

    /// <summary>Keeps the button pressed while the slot's list is open.</summary>
    public void HoldButton()
    {
        button.MoveContentDown();
        button.DenyContentUp = true;
    }

    public void ReleaseButton()
    {
        button.DenyContentUp = false;
        button.MoveContentUp();
    }

    /// <summary>Lets the item's picture fly away. The slot becomes empty or invisible immediately.</summary>
    public void AnimateItem(Vector3 destPos, bool setInvisible, Action? completeCallback)
    {
        MenuManager.Instance.FlyingMoney.AnimateOneItem(new(Middle), new(destPos), slot.Picture.Sprite, completeCallback);

        if (setInvisible)
            SetInvisible();
        else
            SetEmpty(isGreen: false);
    }
}
