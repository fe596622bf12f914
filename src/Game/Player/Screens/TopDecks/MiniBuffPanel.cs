namespace Skelmoor;

/// <summary>A small picture of a buff with its count.</summary>
public sealed class MiniBuffPanel : Component
{
    const float Size = 22;

    /// <summary>Adds an empty panel centred on (x, y).</summary>
    public static MiniBuffPanel Add(SceneObject parent, TextAnchor anchor, float x, float y)
    {
        var place = parent.AddRect("buff", anchor, x, y, Size, Size);
        place.Pivot = new Vector2(0.5f);
        return place.Object.Add<MiniBuffPanel>();
    }

    public void Init(BuffManager.Type kind, int count)
    {
        Object.DestroyChildren();
        Object.AddFittedImage(Game.RewardResources.BuffsIcons.GetSprite($"{kind}"), TextAnchor.MiddleCenter, 0, 0, Size);
        Object.AddBold($"x{count}", TextAnchor.LowerRight, 2, 2, size: 9);
    }
}
