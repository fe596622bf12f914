namespace Skelmoor;

/// <summary>Shows a thrown object flying in a high arc and turning.</summary>
static class ThrownSprite
{
    /// <summary>Height over the road at which an object starts that nobody holds.</summary>
    const float StartHeight = 30;

    /// <param name="thrownObject">positioned where it was thrown</param>
    /// <param name="thrower">has the object in his hand, as the part "item"; null if nobody has</param>
    /// <returns>the picture; null in a battle that isn't drawn</returns>
    public static SpriteRenderer? Throw(
        SceneObject thrownObject, string sprite, float scale, Vector3 landing, float seconds, float arcHeight, float spinDegrees,
        Animator? thrower = null)
    {
        if (!BattleEffects.IsShown)
            return null;

        float ground = ApplySpriteOffsetY.Get(landing.Z);
        float startX = thrownObject.WorldPosition.X;
        var start = thrower?.FindJointPosition("item") ?? new Vector2(startX, ground + StartHeight);
        var container = new SceneObject("piece", thrownObject)
        {
            Position = new Vector3(start.X - startX, start.Y, 0),
            Scale = new Vector2(scale),
        };
        float offsetX = landing.X - startX;
        container.TweenX(offsetX, seconds).WithEase(Ease.Linear).On(TweenClock.Fixed);
        container.TweenAngle(MathF.CopySign(spinDegrees, -offsetX), seconds).On(TweenClock.Fixed);

        new Sequence()
            .Append(container.TweenY(ground + arcHeight, seconds * 0.4f).WithEase(Ease.OutQuad))
            .Append(container.TweenY(ground, seconds * 0.6f).WithEase(Ease.InQuad))
            .On(TweenClock.Fixed).LinkedTo(container);

        return container.Add(new SpriteRenderer { Sprite = Assets.GetSprite(sprite) });
    }
}
