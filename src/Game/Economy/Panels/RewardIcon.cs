namespace Skelmoor;

/// <summary>A small icon for the reward on a map tile: up to three items, a box, or fuel.</summary>
public sealed class RewardIcon : Component
{
    const string Item = "rewards/loot_items";

    /// <summary>The pictures for each reward, from back to front, with their centres and widths.</summary>
    static readonly Dictionary<Cell.VisualCellReward, (string Picture, float X, float Y, float Size)[]> piles = new()
    {
        [Cell.VisualCellReward.None] = [],
        [Cell.VisualCellReward.OneItem] = [(Item, 0, 0, 18)],
        [Cell.VisualCellReward.TwoItems] = [(Item, -4, 3, 16), (Item, 4, -2, 16)],
        [Cell.VisualCellReward.ThreeItems] = [(Item, 0, 5, 15), (Item, -6, -3, 15), (Item, 6, -3, 15)],
        [Cell.VisualCellReward.Case] = [("icons/award_box_Shop_Box1", 0, 0, 22)],
        [Cell.VisualCellReward.Fuel] = [("icons/award_fuel", 0, 0, 20)],
    };

    /// <summary>Whether each item has a shadow.</summary>
    public bool HasShadows { get; init; }

    public void Set(Cell.VisualCellReward rewardType)
    {
        Object.DestroyChildren();

        if (HasShadows)
        {
            foreach (var (_, x, y, size) in piles[rewardType])
            {
                var shadow = Object.AddImage("boxes/shadow", TextAnchor.MiddleCenter, x - 1, y - 0.38f * size, 1.2f * size, 0.34f * size);
                shadow.IsRaycastTarget = false;
            }
        }

        foreach (var (picture, x, y, size) in piles[rewardType])
        {
            var image = Object.AddImage(picture, TextAnchor.MiddleCenter, x, y, size, size);
            image.PreservesAspect = true;
            image.IsRaycastTarget = false;
        }
    }
}
