/*
 * Init hangs a randomly turned puff under a container that carries the sprite offset, then a
 * single sequence slides the object, fades and turns the puff, and destroys the object.
 */
namespace Skelmoor;

/// <summary>A puff of a shielder's dust, which rolls away over the road and fades.</summary>
public sealed class ShielderSmoke : Component
{
    const float Seconds = 2, Height = 12, HalfTurn = 180;

    public void Init(int moveDistance)
    {
        var container = new SceneObject("sprites", Object);
        // Called by hand so that the offset is applied at once, not first on a later frame.
        container.Add<ApplySpriteOffsetY>().OnLateFrame();

        float angle = GameRandom.Shared.NextSingle() * 2 * HalfTurn;
        var puff = new SceneObject("puff", container) { Position = new Vector3(0, Height, 0), Angle = angle };
        puff.Add(new Animator { Figure = Figures.Get("fxShielderSmoke") }).Play(ClipData.HashFx);

        var sprite = puff.Add<FigureRenderer>();
        var (sin, cos) = MathF.SinCos(GameRandom.Shared.NextSingle() * MathF.Tau);
        // Only X and Z change: distance 100 at a quarter turn adds about (0, 0, 100).
        var end = Object.Position + moveDistance * new Vector3(cos, 0, sin);
        int turnDirection = GameRandom.Shared.Next(2) == 0 ? -1 : 1;
        new Sequence()
            .Append(Tweener.To(() => Object.Position, it => Object.Position = it, end, Seconds).WithEase(Ease.OutQuint))
            .Join(sprite.TweenAlpha(0, Seconds))
            .Join(puff.TweenAngle(puff.Angle + turnDirection * HalfTurn, Seconds).WithEase(Ease.OutQuint))
            .LinkedTo(Object).OnComplete(Object.Destroy);
    }
}
