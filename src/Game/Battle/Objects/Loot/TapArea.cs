namespace Skelmoor;

/// <summary>Lets the player touch something that stands on the road. Without a picture nobody can.</summary>
static class TapArea
{
    /// <summary>From the ground to the middle of what is touched.</summary>
    const float Height = 10;

    /// <param name="size">in units; a finger is wider than a coin</param>
    public static void AddTo(SceneObject parent, float size, Action onTouch)
    {
        if (GameController.Instance.BattleEffects.Camera is not { } camera)
            return;
        var area = new SceneObject("tap", parent) { Position = new Vector3(0, Height, 0) };
        area.Add(new Canvas { IsInWorld = true, Camera = camera });
        area.Rect!.SizeDelta = new Vector2(size);
        area.Add(new Image { Color = Color.Clear });
        area.Add<PointerEvents>().PointerDown += _ => onTouch();
    }
}
