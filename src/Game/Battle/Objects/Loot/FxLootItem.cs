namespace Skelmoor;

/// <summary>
/// A trunk on the road that contains an item, a part for the bus, or a paint. It opens at a tap or after a while, and its content flies
/// up.
/// </summary>
public sealed class FxLootItem : Component, IFixedStepHandler
{
    const float TapSize = 48, LightSize = 70;
    const float FlyHeight = 56, FadeSeconds = 0.3f;

    static readonly int closedClip = ClipData.Hash(ClipData.PrefixStart + "items");
    static readonly int openingClip = ClipData.Hash(ClipData.PrefixStart + "items_pickup");

    Animator animator = null!;
    Renderer icon = null!;
    Renderer? lighting;
    SceneObject? button;

    /// <summary>What the player gets when the trunk opens; null if he already has the content, or gets it later.</summary>
    QuestReward? gift;
    string itemName = "";
    int itemCount;
    double started;
    float timeToAutoPick = 2;
    bool isAlreadyOpened;

    /// <summary>How many events the opening clip has raised. Each starts the next stage: see <see cref="OnAnimationEvent"/>.</summary>
    int handlerCount;

    /// <summary>Raised when the content has been shown and the trunk has faded.</summary>
    public event Action Opened = delegate { };

    /// <summary>Creates an empty trunk. Call one of the Init methods right afterwards.</summary>
    public static FxLootItem Create(Vector3 position) => new SceneObject("loot item") { Position = position }.Add<FxLootItem>();

    protected override void OnCreate()
    {
        started = Clock.Fixed;
        var container = new SceneObject("sprites", Object);
        container.Add<ApplySpriteOffsetY>();
        animator = container.Add(new Animator { Figure = Figures.Get("fxLootItem"), UpdateMode = UpdateMode.FixedStep });
        animator.Play(closedClip);
        icon = container.Add(new FigureRenderer { Order = BattleEffects.PickUpsOrder });
        button = TapArea.AddButtonTo(container, TapSize, OpenTheBox);
    }

    /// <param name="timeToAutoPick">in seconds</param>
    /// <param name="giveItemOnOpen">false if the player already has the item, or gets it later</param>
    public void Init(CollectableItem item, int itemCount, float timeToAutoPick, bool giveItemOnOpen)
    {
        if (giveItemOnOpen)
            gift = new QuestReward { Items = { [item] = itemCount } };

        Fill(item.Id, item.Type, itemCount, timeToAutoPick);
    }

    public void Init(CarPartId carPart, int itemCount, float timeToAutoPick)
    {
        var type = CarPartsManager.Instance.GetCarPartInfo(carPart, error: false)?.Type ?? ItemType.CommonItem;
        Fill(carPart.ToString(), type, itemCount, timeToAutoPick);
    }

    public void Init(PaintManager.Paint paint, int itemCount, float timeToAutoPick) =>
        Fill(PaintManager.SpriteName(paint), ItemType.CommonItem, itemCount, timeToAutoPick);

    void Fill(string name, ItemType type, int count, float seconds)
    {
        itemName = name;
        itemCount = count;
        timeToAutoPick = seconds;
        lighting = LootLight.AddTo(animator.Object, LightsStorage.GetColor(type), LightSize);

        // The player has already earned the gift, and gets it even if the battle ends first.
        if (gift != null)
            GameController.Instance.LootDue += OpenTheBox;
    }

    protected override void OnDestroy()
    {
        if (GameController.Instance.Exists())
            GameController.Instance.LootDue -= OpenTheBox;
    }

    public void OnFixedStep()
    {
        if (Clock.HasReached(started + timeToAutoPick))
            OpenTheBox();
    }

    public void OpenTheBox()
    {
        if (isAlreadyOpened)
            return;

        isAlreadyOpened = true;
        gift?.Give(animate: false, markAsGiven: true, DropManager.RandomSeed.Common);
        animator.Event += OnAnimationEvent;
        animator.Play(openingClip);
    }

    void OnAnimationEvent()
    {
        handlerCount++;
        if (handlerCount == 1)
            button?.Active = false;
        else if (handlerCount == 2)
            ShowItem();
        else
            OnItemPickupCompleted();
    }

    void ShowItem()
    {
        FxEarnedItem.Show(Object.WorldPosition + new Vector3(0, FlyHeight, -0.01f), itemName, itemCount);
        SoundManager.TryPlayAt<SoundsBattle>(Object.WorldPosition, it => it.DoLoot());
    }

    void OnItemPickupCompleted()
    {
        icon.Freeze();
        // In battle time, because the end of a won battle waits for it.
        lighting?.TweenAlpha(0, FadeSeconds).On(TweenClock.Fixed);
        icon.TweenAlpha(0, FadeSeconds).On(TweenClock.Fixed).OnComplete(OnFadeCompleted);
    }

    void OnFadeCompleted()
    {
        Opened();
        Object.Destroy();
    }
}
