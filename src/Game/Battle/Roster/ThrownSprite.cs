namespace Skelmoor;

/// <summary>Shows a thrown object flying in a high arc and turning.</summary>
static class ThrownSprite
{
    const float StartHeight = 30;

    /// <param name="thrown">positioned where it was thrown</param>
    /// <returns>the picture; null in a battle that isn't drawn</returns>
    public static SpriteRenderer? Throw(
        SceneObject thrown, string sprite, float scale, Vector3 landing, float seconds, float arcHeight, float spinDegrees)
    {
        if (!BattleEffects.IsShown)
            return null;
        float ground = ApplySpriteOffsetY.Get(landing.Z);
        var piece = new SceneObject("piece", thrown) { Position = new Vector3(0, ground + StartHeight, 0), Scale = new Vector2(scale) };
        float side = landing.X - thrown.WorldPosition.X;
        piece.TweenX(side, seconds).WithEase(Ease.Linear).On(TweenClock.Fixed);
        piece.TweenAngle(MathF.CopySign(spinDegrees, -side), seconds).On(TweenClock.Fixed);
        new Sequence()
            .Append(piece.TweenY(ground + arcHeight, seconds * 0.4f).WithEase(Ease.OutQuad))
            .Append(piece.TweenY(ground, seconds * 0.6f).WithEase(Ease.InQuad))
            .On(TweenClock.Fixed).LinkedTo(piece);
        return piece.Add(new SpriteRenderer { Sprite = Assets.GetSprite(sprite) });
    }
}
