namespace Skelmoor;

/// <summary>A floating amount of water or rage. A paid price rises from its card, and a change of the price drops into it.</summary>
public sealed class SpendResourceFlyingText : Component
{
    public enum Direction { Up = 1, Down = -1 }

    /// <summary>Height from which a change drops onto the price. There is no room below the cards.</summary>
    const float FallHeight = FxDamageText.MoveDist + 13;

    Direction direction;

    /// <param name="position">from the card's upper left corner</param>
    public static SpendResourceFlyingText Add(SceneObject card, Vector2 position, Direction direction) =>
        card.AddRect("flying text", TextAnchor.UpperLeft, position.X, position.Y, 0, 0).Object
            .Add(new SpendResourceFlyingText { direction = direction });

    /// <param name="staticText">stays in place, and fades with the other text</param>
    public void Init(string staticText, string flyingText, WaterManager.Resource resource)
    {
        int paletteIndex = Colors.GetResourceColorPaletteIndex(resource);
        Object.AddBold(staticText, TextAnchor.MiddleCenter, 0, 0, size: 10, paletteIndex);

        float from = direction == Direction.Down ? FallHeight : 0;
        var flyingAmount = Object.AddRect("amount", TextAnchor.MiddleCenter, 0, from, 0, 0);
        flyingAmount.Object.AddIcon(CostMana.GetIconName(resource), TextAnchor.MiddleCenter, -14, 0, scale: 0.8f);
        flyingAmount.Object.AddBold(flyingText, TextAnchor.MiddleCenter, 0, 0, size: 12, paletteIndex);

        var canvasGroup = Object.Add<CanvasGroup>();
        canvasGroup.BlocksRaycasts = false;

        float to = from + (int)direction * FxDamageText.MoveDist;
        new Sequence()
            .Append(flyingAmount.TweenAnchoredY(to, FxDamageText.MoveTime).WithEase(Ease.OutCirc))
            .Insert(FxDamageText.AlphaStartTime, canvasGroup.TweenOpacity(0, FxDamageText.AlphaHideDuration))
            .On(TweenClock.Unscaled).LinkedTo(Object).OnComplete(Object.Destroy);
    }
}
