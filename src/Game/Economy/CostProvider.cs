namespace Skelmoor;

/// <summary>Lets a screen track a price that can change while it is open, whatever is sold.</summary>
public sealed class CostProvider : IDisposable
{
    readonly Func<QuestReward> getCostFunc;
    readonly Action<Action<QuestReward>> unsubscribeListener;

    public event Action<QuestReward> CostChanged = delegate { };

    /// <param name="subscribeListener">adds its argument to the event that tells a new price</param>
    /// <param name="unsubscribeListener">removes its argument from that event</param>
    public CostProvider(
        Func<QuestReward> getCostFunc, Action<Action<QuestReward>> subscribeListener, Action<Action<QuestReward>> unsubscribeListener)
    {
        this.getCostFunc = getCostFunc;
        this.unsubscribeListener = unsubscribeListener;
        subscribeListener(OnCostChanged);
    }

    public QuestReward GetCost() => getCostFunc();

    public void Dispose() => unsubscribeListener(OnCostChanged);

    void OnCostChanged(QuestReward cost) => CostChanged(cost);
}
