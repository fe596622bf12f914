namespace Skelmoor;

/// <summary>Something flies in a high arc and turns on its way. Only its picture does: where it lands is known from the start.</summary>
static class ThrownPicture
{
    const float StartHeight = 30;

    /// <param name="thrown">stands where it was thrown</param>
    /// <param name="turn">in degrees</param>
    /// <returns>none without a window</returns>
    public static SpriteRenderer? Throw(
        SceneObject thrown, string sprite, float scale, Vector3 landing, float seconds, float topHeight, float turn)
    {
        if (!BattleEffects.IsShown)
            return null;
        float ground = ApplySpriteOffsetY.Get(landing.Z);
        var piece = new SceneObject("piece", thrown) { Position = new Vector3(0, ground + StartHeight, 0), Scale = new Vector2(scale) };
        float side = landing.X - thrown.WorldPosition.X;
        piece.TweenX(side, seconds).Eased(Ease.Linear).On(TweenClock.Fixed);
        piece.TweenAngle(MathF.CopySign(turn, -side), seconds).On(TweenClock.Fixed);
        new Sequence()
            .Append(piece.TweenY(ground + topHeight, seconds * 0.4f).Eased(Ease.OutQuad))
            .Append(piece.TweenY(ground, seconds * 0.6f).Eased(Ease.InQuad))
            .On(TweenClock.Fixed).TiedTo(piece);
        return piece.Add(new SpriteRenderer { Sprite = Assets.GetSprite(sprite) });
    }
}
