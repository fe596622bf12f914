namespace Skelmoor;

/// <summary>
/// Luggage on the road with something in it: an item, a part for the bus, or a paint. A tap opens it, and after a while it opens by itself.
/// What was in it flies up.
/// </summary>
public sealed class FxLootItem : Component, IFixedStep
{
    const float TapSize = 48;
    const float FlyDelay = 0.15f, CrackLifeTime = 0.7f, HidingLifeTime = 0.3f, FadeSeconds = 0.3f;
    const float FlyFrom = 30, FlyHeight = 36;

    /// <summary>Shares of its size while it bursts open.</summary>
    static readonly Vector2 pressed = new(1.2f, 0.75f);

    double opensAt;
    bool isAlreadyOpened;
    SceneObject picture = null!;

    /// <summary>The box has gone, and all has been seen.</summary>
    public event Action Opened = delegate { };

    /// <summary>Name of the picture of what is in it, such as "items/item_bread".</summary>
    public required string ItemSprite { get; init; }

    /// <summary>Given when it opens; none if the player has it already, or gets it later.</summary>
    public QuestReward? Reward { get; init; }

    /// <summary>In seconds.</summary>
    public float TimeToAutoPick { get; init; } = 2;

    public static FxLootItem Make(Vector3 at, FxLootItem item) => new SceneObject("loot item") { Position = at }.Add(item);

    protected override void OnCreate()
    {
        opensAt = Clock.Fixed + TimeToAutoPick - Clock.Rounding;
        var container = new SceneObject("sprites", Object);
        container.Add<ApplySpriteOffsetY>();
        picture = new SceneObject("box", container);
        picture.Add(new SpriteRenderer { Sprite = Assets.GetSprite("stage/suitcase") });
        TapArea.AddTo(container, TapSize, OpenTheBox);
    }

    public void OnFixedStep()
    {
        if (Clock.Fixed >= opensAt)
            OpenTheBox();
    }

    public void OpenTheBox()
    {
        if (isAlreadyOpened)
            return;
        isAlreadyOpened = true;
        Reward?.Give(animate: false, markAsGiven: true, DropManager.RandomSeed.Common);
        new Sequence()
            .Append(Motion.To(() => picture.Scale, value => picture.Scale = value, pressed, FlyDelay))
            .AppendCallback(LetFly)
            .Append(Motion.To(() => picture.Scale, value => picture.Scale = value, Vector2.One, FlyDelay).Eased(Ease.OutBack))
            .AppendInterval(CrackLifeTime)
            .Append(picture.Get<SpriteRenderer>()!.TweenAlpha(0, FadeSeconds))
            .On(TweenClock.Fixed)
            .TiedTo(Object)
            .OnComplete(Finish);
    }

    void LetFly()
    {
        SoundManager.TryPlayOn<SoundsBattle>(static it => it.DoLoot());
        var item = new SceneObject("earned item", picture.Parent) { Position = new Vector3(0, FlyFrom, -0.01f) };
        var icon = item.Add(new SpriteRenderer { Sprite = Assets.GetSprite(ItemSprite), Order = 1 });
        new Sequence()
            .Append(item.TweenY(FlyFrom + FlyHeight, CrackLifeTime))
            .Append(icon.TweenAlpha(0, HidingLifeTime))
            .TiedTo(item)
            .OnComplete(item.Destroy);
    }

    void Finish()
    {
        Opened();
        Object.Destroy();
    }
}
