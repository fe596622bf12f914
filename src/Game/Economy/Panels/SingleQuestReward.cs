namespace Skelmoor;

/// <summary>
/// The card of one reward: a large picture in front of a turning light, with its name and amount. <see cref="RewardResources"/> provides
/// the contents. The reward can fly from the card to the bars.
/// </summary>
public sealed partial class SingleQuestReward : Component
{
    public enum Element
    {
        None, lightScale, itemLight, itemIcon, rewardPanelInstance, smallCharacteristicInstance, carPartBg, itemIconAnimator,
        topTitle, bottomTitle, debugTitle, itemIconRect, rewardPanelInstanceRect, smallCharacteristicInstanceRect, bottomTitleRect,
    }

    const float BounceSeconds = 1;

    /// <summary>The height from which each element bounces into place.</summary>
    static readonly (Element Key, float Height)[] bounces =
        [(Element.itemIconRect, 12), (Element.rewardPanelInstanceRect, -2), (Element.smallCharacteristicInstanceRect, -2),
            (Element.bottomTitleRect, -2)];

    bool showTopTitle;

    /// <summary>The card's elements, which are hidden and filled again for each reward.</summary>
    public RefreshHelper UI { get; private set; } = null!;

    public QuestReward Reward { get; private set; } = null!;

    /// <param name="reward">must contain a single part, or only people</param>
    /// <param name="hideResolved">whether to show only the type, as a surprise</param>
    /// <param name="isFree">whether the light is always yellow</param>
    public void Init(
        QuestReward reward, bool hideResolved = false, bool showTopTitle = true, bool showDebugTitle = false, bool isShopCard = false,
        bool isFree = false)
    {
        // When a card is reused, a running bounce must not change its final position.
        UI?.ClearAll();
        Reward = reward;
        this.showTopTitle = showTopTitle;

        UI = new RefreshHelper(Object);
        UI.Push(Element.lightScale, lightScale);
        UI.Push(Element.itemLight, itemLight);
        UI.Push(Element.itemIcon, itemIcon);
        UI.Push(Element.rewardPanelInstance, rewardPanelInstance);
        UI.Push(Element.smallCharacteristicInstance, smallCharacteristicInstance);
        UI.Push(Element.carPartBg, carPartBg);
        UI.Push(Element.itemIconAnimator, itemIconAnimator);

        if (showTopTitle)
            UI.Push(Element.topTitle, topTitle);
        else
            topTitle.Object.Active = false;

        UI.Push(Element.bottomTitle, bottomTitle);
        UI.Push(Element.debugTitle, debugTitle);
        UI.Push(Element.itemIconRect, itemIcon.Rect);
        UI.Push(Element.rewardPanelInstanceRect, rewardPanelInstance.Object.Rect);
        UI.Push(Element.smallCharacteristicInstanceRect, smallCharacteristicInstance.Object.Rect);
        UI.Push(Element.bottomTitleRect, bottomTitle.Object.Parent.Rect);
        RefreshContent(hideResolved, showDebugTitle, isShopCard, isFree);
    }

    public void RefreshContent(bool hideResolved = false, bool showDebugTitle = false, bool isShopCard = false, bool isFree = false)
    {
        var data = Game.RewardResources.GetSingleRewardData(Reward, hideResolved);
        UI.ClearAll();
        ShowIcon(data);

        if (isShopCard)
            itemIcon.Rect.AnchoredPosition = data.Position;
        else
            ScaleIcon(data.IconScale);

        if (data.RequirePartBG)
            UI.Activate(Element.carPartBg);
        if (data.RequireRewardPanel)
            UI.GetInstance<RewardPanel>(Element.rewardPanelInstance).Set(Reward);

        data.CharacteristicsInit?.Invoke(UI.GetInstance<SmallCharacteristicsPanelsList>(Element.smallCharacteristicInstance).Panels);
        UI.ImageSprite(Element.itemLight, isFree ? Game.LightsStorage.Get(LightsStorage.Color.Yellow) : data.Light);
        UI.LocalScale(Element.lightScale, new Vector2(data.LightScale));
        ShowTitles(data);

        if (showDebugTitle)
            UI.Text(Element.debugTitle, Reward.ToString());

        SetStarParticlesActive(data.NeedStarParticles);
    }

    void ShowIcon(RewardResources.Data data)
    {
        UI.ImageSprite(Element.itemIcon, data.Icon);
        itemIcon.Enabled = data.Icon != null && data.Unit == null;

        if (data.Animator != null)
            UI.Animator(Element.itemIconAnimator, data.Animator, data.AnimationStateName!);

        ShowPortrait(data.Unit);
    }

    /// <summary>Scales all icons to about the same size, because the drawings differ.</summary>
    void ScaleIcon(Vector2 scale)
    {
        UI.LocalScale(Element.itemIconRect, scale);
        if (!itemIcon.Enabled)
            return;

        var drawnSize = itemIcon.Rect.SizeDelta * scale;
        float longerSide = Math.Max(drawnSize.X, drawnSize.Y);
        itemIcon.Rect.SizeDelta *= Math.Clamp(longerSide, MinIconSize, MaxIconSize) / longerSide;
    }

    void ShowTitles(RewardResources.Data data)
    {
        if (showTopTitle)
            UI.Text(Element.topTitle, data.Category ?? "");

        if (data.BottomTitle == null)
            return;

        UI.Activate(Element.bottomTitleRect);
        UI.Text(Element.bottomTitle, data.BottomTitle);
    }

    public void AppearAnimation()
    {
        foreach (var (key, height) in bounces)
        {
            var element = UI.GetData(key);
            var rect = (Rect)element.Target;
            if (!rect.Object.Active)
                continue;

            element.Tween?.Kill();
            rect.AnchoredPosition = new Vector2(0, height);
            element.Tween = rect.TweenAnchoredY(element.OriginalAnchoredPosition.Y, BounceSeconds).WithEase(Ease.OutElastic)
                .OnKill(() => element.Tween = null);
        }
    }

    /// <param name="reward">must have been given with animation</param>
    public void AnimateFlyingReward(QuestReward reward, FlyingMoney.Options options = FlyingMoney.Options.None) =>
        Game.FlyingRewardAnimator.AnimateReward(
            reward, (type, positions) => positions.StartPosition = new(GetStartImage(type)), options: options);

    /// <summary>Returns the picture from which a part flies: the counter for boxes, if the card has one; otherwise the icon.</summary>
    Image GetStartImage(RewardType type)
    {
        bool isBox = type is RewardType.ShopBox1 or RewardType.LegBox or RewardType.SeasonalEventBox;
        return isBox && rewardPanelInstance.Object.Active
            ? rewardPanelInstance.GetInstance<RewardPanel>().GetImageForRewardType(type)!
            : itemIcon;
    }
}
