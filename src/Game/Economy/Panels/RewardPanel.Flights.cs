/*
 * Connects the counters to Game.FlyingRewardAnimator, which is handed callbacks that fill in a
 * Positions object for a reward type. The start comes from the picture on this panel and, for a
 * flight between panels, the end comes from the picture on the destination. Both go through
 * GetPosition and GetImageForRewardType, which find the counter in resourceByType. The
 * destination's AddCurrency is passed along as well, to raise its counters.
 */
using Positions = Skelmoor.FlyingRewardAnimator.Positions;

namespace Skelmoor;

/// <summary>Where each type of reward starts and lands on the panel.</summary>
public sealed partial class RewardPanel
{
    /// <summary>
    /// Some types share a counter and so a position: both kinds of coins, and items with paints. A
    /// type missing here gets a logged warning and no position.
    /// </summary>
    static readonly Dictionary<RewardType, Resource> resourceByType = new()
    {
        [RewardType.Coins] = Resource.Coins,
        [RewardType.SafeCoins] = Resource.Coins,
        [RewardType.Prem] = Resource.Prem,
        [RewardType.Tickets] = Resource.Tickets,
        [RewardType.Experience] = Resource.XP,
        [RewardType.Stamina] = Resource.Stamina,
        [RewardType.ShopBox1] = Resource.Shop_Box1,
        [RewardType.LegBox] = Resource.LegBox,
        [RewardType.Items] = Resource.Boxes,
        [RewardType.Paints] = Resource.Boxes,
        [RewardType.Buffs] = Resource.Buffs,
        [RewardType.SeasonalEventCurrency] = Resource.SeasonalEventCurrency,
        [RewardType.SeasonalEventBox] = Resource.SeasonalEventBox,
        [RewardType.Default] = Resource.Default,
    };

    /// <summary>Lets the reward fly to the bars.</summary>
    /// <param name="reward">must have been given with animation</param>
    public void AnimateFlyingReward(QuestReward reward, Action? completeCallback = null, bool shiftItemsDestPosDown = false) =>
        Game.FlyingRewardAnimator.AnimateReward(reward, SetStartPosition, completeCallback, shiftItemsDestPosDown: shiftItemsDestPosDown);

    /// <summary>Lets the reward fly to the other panel, which counts the currencies that land. The wallet isn't changed.</summary>
    public void AnimateFlyingRewardToRewardPanel(QuestReward reward, RewardPanel destPanel, Action? completeCallback) =>
        Game.FlyingRewardAnimator.AnimateReward(reward, (type, positions) => SetPositions(type, positions, destPanel), completeCallback,
            currencyStepCompleteCallback: destPanel.AddCurrency);

    /// <summary>
    /// Runs on the destination panel. A currency without a counter, such as Spins, is skipped here,
    /// whereas CurrencyToResource would throw.
    /// </summary>
    void AddCurrency(InGameCurrencies currency, int amount)
    {
        if (FindResource(currency) is { } resource)
            AddResource(resource, amount);
    }

    public void SetStartPosition(RewardType type, Positions positions) => positions.StartPosition = GetPosition(type);

    public void SetEndPosition(RewardType type, Positions positions) => positions.EndPosition = GetPosition(type);

    public void SetPositions(RewardType type, Positions positions, RewardPanel destPanel)
    {
        SetStartPosition(type, positions);
        destPanel.SetEndPosition(type, positions);
    }

    public Image? GetImageForRewardType(RewardType type)
    {
        if (resourceByType.TryGetValue(type, out var resource))
            return this[resource].View.Image;

        Log.Warning($"GetImageForRewardType {type}");
        return null;
    }

    /// <summary>
    /// Null if the type has no counter or its view has no image, so callers may store a null start
    /// or end in Positions.
    /// </summary>
    FlyingMoney.AnimPosition? GetPosition(RewardType type) => GetImageForRewardType(type) is { } image ? new(image) : null;
}
