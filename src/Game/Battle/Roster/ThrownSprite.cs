namespace Skelmoor;

/// <summary>Shows a thrown object flying in a high arc and turning.</summary>
static class ThrownSprite
{
    const float StartHeight = 30;

    /// <param name="thrownObject">positioned where it was thrown</param>
    /// <returns>the picture; null in a battle that isn't drawn</returns>
    public static SpriteRenderer? Throw(
        SceneObject thrownObject, string sprite, float scale, Vector3 landing, float seconds, float arcHeight, float spinDegrees)
    {
        if (!BattleEffects.IsShown)
            return null;

        float ground = ApplySpriteOffsetY.Get(landing.Z);
        var start = new Vector3(0, ground + StartHeight, 0);
        var container = new SceneObject("piece", thrownObject) { Position = start, Scale = new Vector2(scale) };
        float offsetX = landing.X - thrownObject.WorldPosition.X;
        container.TweenX(offsetX, seconds).WithEase(Ease.Linear).On(TweenClock.Fixed);
        container.TweenAngle(MathF.CopySign(spinDegrees, -offsetX), seconds).On(TweenClock.Fixed);

        new Sequence()
            .Append(container.TweenY(ground + arcHeight, seconds * 0.4f).WithEase(Ease.OutQuad))
            .Append(container.TweenY(ground, seconds * 0.6f).WithEase(Ease.InQuad))
            .On(TweenClock.Fixed).LinkedTo(container);

        return container.Add(new SpriteRenderer { Sprite = Assets.GetSprite(sprite) });
    }
}
