namespace Skelmoor;

/// <summary>One thing that a win brings, on a tray; with its number if there are several.</summary>
public sealed class VictoryMenuItemPanel : Component
{
    const float PictureSize = 23;

    Image imageItem = null!;
    TextV2 textCount = null!;

    /// <param name="x">of its middle</param>
    public static VictoryMenuItemPanel Add(SceneObject parent, TextAnchor side, float x, float y)
    {
        var tray = parent.AddIcon("ui/slot-filled", side, x, y).Object;
        var cell = tray.Add<VictoryMenuItemPanel>();
        cell.imageItem = tray.AddRect("thing", TextAnchor.MiddleCenter, 0, 1, PictureSize, PictureSize).Object
            .Add(new Image { PreservesAspect = true, CatchesPointer = false });
        cell.textCount = tray.AddBold("", 12, TextAnchor.LowerRight, 0, 5);
        return cell;
    }

    public void Init(SpriteHolder holder, CollectableItem item, int count) => Show(holder.GetSprite(item.Id), count);

    public void Init(SpriteHolder holder, CarPartId carPart, int count) => Show(holder.GetSprite(carPart.ToString()), count);

    public void Init(SpriteHolder holder, PaintManager.Paint paint) => Show(holder.GetSprite(PaintManager.SpriteName(paint)), 1);

    public void Init(Shop.Box box, int count) => Show(Game.RewardResources.GetShopBoxIcon(box), count);

    void Show(Sprite? picture, int count)
    {
        imageItem.Sprite = picture;
        textCount.Text = $"{count}";
        textCount.Object.Active = count > 1;
    }
}
