namespace Skelmoor;

/// <summary>
/// A chest that the player taps, one of a <see cref="ChestPlace"/>. Its reward is given when it appears, but until the tap it only shows
/// the type.
/// </summary>
public sealed class FxLootPackItem : Component
{
    const float TapSize = 84, FadeSeconds = 0.2f;

    SingleQuestReward singleReward = null!;
    Button button = null!;

    public event Action<FxLootPackItem> Clicked = delegate { };

    public CanvasGroup CanvasGroup { get; private set; } = null!;
    public QuestReward Reward { get; private set; } = null!;
    public bool IsClicked { get; private set; }
    public bool CanBeClicked { get; private set; }

    public static FxLootPackItem Add(SceneObject parent) =>
        parent.AddRect("chest", TextAnchor.MiddleCenter, 0, 0, TapSize, TapSize).Object.Add<FxLootPackItem>();

    protected override void OnCreate()
    {
        CanvasGroup = Object.Add<CanvasGroup>();
        Object.Add<RaycastableGraphic>();
        button = Object.Add(new Button { Clicked = Open });
    }

    /// <summary>Gives the player the reward at once. Opening the chest only shows it.</summary>
    public void InitAndGive(QuestReward reward, DropManager.RandomSeed seed)
    {
        Reward = reward;
        reward.Give(animate: true, markAsGiven: true, seed);
        singleReward = SingleQuestReward.Add(Object, TextAnchor.MiddleCenter, 0, 0);

        // The first part is enough for a surprise. When the chest opens, each part gets a card.
        singleReward.Init(QuestRewardSplit.Split(reward)[0], hideResolved: true, showTopTitle: false);

        var rarest = reward.ItemsList.Select(item => item.Type).DefaultIfEmpty(ItemType.CommonItem).Max();
        // Rare items also twinkle, because their light only differs in colour.
        if (rarest != ItemType.CommonItem)
        {
            float interval = rarest == ItemType.LegendaryItem ? 0.15f : 0.5f;
            Object.AddStretched("precious").Object.Add(new StarParticles { IntervalSeconds = interval });
        }
    }

    /// <summary>Makes the chest clickable.</summary>
    public void AnimationStopped() => CanBeClicked = true;

    /// <summary>Briefly squeezes the chest, as if something moved inside.</summary>
    public void DoBubble()
    {
        var card = singleReward.Object;
        card.Scale = Vector2.One;
        new Sequence().LinkedTo(Object)
            .Append(card.TweenScale(0.85f, 0.1f).WithEase(Ease.OutQuad))
            .Append(card.TweenScale(1, 0.8f).WithEase(Ease.OutElastic));
    }

    public void Open()
    {
        if (!CanBeClicked || IsClicked)
            return;

        IsClicked = true;
        CanvasGroup.BlocksRaycasts = false;
        button.Enabled = false;
        Clicked(this);
        Object.TweenScale(1.5f, FadeSeconds);
        CanvasGroup.TweenOpacity(0, FadeSeconds).OnComplete(Object.Destroy);
    }
}
