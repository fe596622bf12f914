namespace Skelmoor;

/// <summary>What can be found on a tile.</summary>
public sealed partial class Cell
{
    public enum Reward { None, Waiting, Collected }

    /// <summary>What the tile promises.</summary>
    public enum VisualCellReward { None, OneItem, TwoItems, ThreeItems, Case, Fuel }

    public Reward RewardStatus { get; private set; }
    public QuestReward? CellReward { get; private set; }

    /// <summary>The player may take it.</summary>
    public bool HasRewardWaiting => CellColor == Color.Green && RewardStatus == Reward.Waiting;

    public void SetReward(QuestReward reward, bool isCollected)
    {
        CellReward = CellReward == null ? reward : throw new InvalidOperationException($"{Coord} has a reward already");
        RewardStatus = isCollected ? Reward.Collected : Reward.Waiting;
    }

    public void MarkAsRewardCollected()
    {
        RewardStatus = Reward.Collected;
        UpdateRewardIcon();
    }

    public void UpdateRewardIcon() => Viewer?.UpdateRewardIcon(VisualReward);

    public VisualCellReward VisualReward
    {
        get
        {
            if (MissionId is { } id)
                return Things(MissionsStorage.Instance.CalcPossibleMissionReward(id).Items.Count(static item => item != null));
            if (CellReward == null)
                return VisualCellReward.None;
            int things = CellReward.TotalItemsAndCarPartsCount + CellReward.TotalPaints;
            return things > 0 ? Things(things)
                : CellReward.Stamina > 0 ? VisualCellReward.Fuel
                : CellReward.Packs.Values.Sum() > 0 ? VisualCellReward.Case
                : VisualCellReward.None;
        }
    }

    static VisualCellReward Things(int count) => (VisualCellReward)Math.Min(count, (int)VisualCellReward.ThreeItems);
}
