namespace Skelmoor;

/// <summary>A floating amount of water or rage. A paid price rises from its card, and a change of the price drops into it.</summary>
public sealed class SpendResourceFlyingText : Component
{
    public enum Way { Up = 1, Down = -1 }

    /// <summary>A change drops onto the price from above, because there is no room below the cards.</summary>
    const float FallHeight = FxDamageText.MoveDist + 13;

    Way way;

    /// <param name="position">from the card's upper left corner</param>
    public static SpendResourceFlyingText Add(SceneObject card, Vector2 position, Way way) =>
        card.AddRect("flying text", TextAnchor.UpperLeft, position.X, position.Y, 0, 0).Object
            .Add(new SpendResourceFlyingText { way = way });

    /// <param name="staticText">stays in place, and fades with the other text</param>
    public void Init(string staticText, string flyingText, WaterManager.Resource resource)
    {
        int palette = Colors.GetResourceColorPaletteIndex(resource);
        Object.AddBold(staticText, 10, TextAnchor.MiddleCenter, 0, 0, palette);
        float from = way == Way.Down ? FallHeight : 0;
        var flying = Object.AddRect("amount", TextAnchor.MiddleCenter, 0, from, 0, 0);
        flying.Object.AddIcon(CostMana.GetIconName(resource), TextAnchor.MiddleCenter, -14, 0, 0.8f);
        flying.Object.AddBold(flyingText, 12, TextAnchor.MiddleCenter, 0, 0, palette);

        var canvasGroup = Object.Add<CanvasGroup>();
        canvasGroup.BlocksRaycasts = false;
        new Sequence()
            .Append(flying.TweenAnchoredY(from + (int)way * FxDamageText.MoveDist, FxDamageText.MoveTime).WithEase(Ease.OutCirc))
            .Insert(FxDamageText.AlphaStartTime, canvasGroup.TweenOpacity(0, FxDamageText.AlphaHideDuration))
            .On(TweenClock.Unscaled).LinkedTo(Object).OnComplete(Object.Destroy);
    }
}
