namespace Skelmoor;

/// <summary>Shows a thrown object flying in a high arc and turning.</summary>
static class ThrownPicture
{
    const float StartHeight = 30;

    /// <param name="thrown">positioned where it was thrown</param>
    /// <param name="turn">in degrees</param>
    /// <returns>the picture; null in a battle that isn't drawn</returns>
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
