namespace Skelmoor;

/// <summary>An amount of water or temper that leaves its card: what was paid, or by how much the price changed.</summary>
public sealed class SpendResourceFlyingText : Component
{
    public enum Way { Up = 1, Down = -1 }

    /// <summary>The same way as numbers over a fight go.</summary>
    const float MoveTime = FxDamageText.MoveTime, MoveDist = FxDamageText.MoveDist;

    const float FadeStart = 0.4f, FadeTime = 0.5f;

    /// <param name="at">counted from the middle of the upper edge</param>
    public static void Add(SceneObject card, string text, WaterManager.Resource resource, Vector2 at, Way way)
    {
        bool isWater = resource == WaterManager.Resource.Water;
        var place = card.AddRect(text, TextAnchor.UpperCenter, at.X, at.Y, 0, 0).Object;
        place.AddIcon(isWater ? "icons/award_water" : "icons/award_rage", TextAnchor.MiddleCenter, -9, 0, 0.8f);
        place.AddBold(text, 12, TextAnchor.MiddleCenter, 5, 0, isWater ? Colors.WaterPaletteIndex : Colors.RagePaletteIndex);
        place.Add(new SpendResourceFlyingText { FliesTo = at.Y + (int)way * MoveDist });
    }

    float FliesTo { get; init; }

    protected override void OnCreate()
    {
        var group = Object.Add<CanvasGroup>();
        group.CatchesPointer = false;
        new Sequence()
            .Append(Object.Rect!.TweenAnchoredY(FliesTo, MoveTime).Eased(Ease.OutCirc))
            .Insert(FadeStart, group.TweenOpacity(0, FadeTime))
            .On(TweenClock.Unscaled).TiedTo(Object).OnComplete(Object.Destroy);
    }
}
