namespace Skelmoor;

/// <summary>What can be found on a tile.</summary>
public sealed partial class Cell
{
    /// <summary>Whether there is a reward on the tile, and whether the player has collected it.</summary>
    public enum Reward { None, Waiting, Collected }

    /// <summary>How a reward is shown, based on its most important part. A case is a box from the shop.</summary>
    public enum VisualCellReward { None, OneItem, TwoItems, ThreeItems, Case, Fuel }

    public Reward RewardStatus { get; private set; }
    public QuestReward? CellReward { get; private set; }

    public bool HasRewardWaiting => CellColor == Color.Green && RewardStatus == Reward.Waiting;

    public void SetReward(QuestReward reward, bool isCollected)
    {
        CellReward = CellReward == null ? reward : throw new InvalidOperationException("this.cellReward != null");
        RewardStatus = isCollected ? Reward.Collected : Reward.Waiting;
    }

    public void MarkAsRewardCollected()
    {
        RewardStatus = Reward.Collected;
        UpdateRewardIcon();
    }

    public void UpdateRewardIcon() => Viewer?.UpdateRewardIcon(VisualReward);

    /// <summary>What can be found here. For a mission, what a win may still give.</summary>
    public VisualCellReward VisualReward
    {
        get
        {
            if (MissionId is { } id)
            {
                var possibleItems = MissionsStorage.Instance.CalcPossibleMissionReward(id).Items;
                return FromItemCount(possibleItems.Count(item => item != null));
            }

            if (CellReward == null)
                return VisualCellReward.None;

            int itemCount = CellReward.TotalItemsAndCarPartsCount + CellReward.TotalPaints;
            if (itemCount > 0)
                return FromItemCount(itemCount);
            if (CellReward.Stamina > 0)
                return VisualCellReward.Fuel;

            return CellReward.Packs.Values.Sum() > 0 ? VisualCellReward.Case : VisualCellReward.None;
        }
    }

    static VisualCellReward FromItemCount(int count) => (VisualCellReward)Math.Min(count, (int)VisualCellReward.ThreeItems);
}
