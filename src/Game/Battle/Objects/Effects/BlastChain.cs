using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>Shows the end of something big: blasts one after another.</summary>
public static class BlastChain
{
    /// <summary>One blast. Its middle is given on the screen, from the middle of what blows up and from the road's front line.</summary>
    public readonly record struct Blast(float X, float Y, float Size);

    public const float SecondsEach = 0.4f;

    /// <summary>The blasts are drawn in front of all units.</summary>
    const float Depth = -10;

    const float RumbleSeconds = 0.45f;

    /// <summary>A ball of fire, as wide as two people are tall, that turns to smoke.</summary>
    public static Template Ball { get; } = new("explosion", static it =>
    {
        it.Add(new Animator { Figure = Figures.Get("fxBaseBlast") });
        it.Add<FigureRenderer>();
    });

    /// <summary>Shows the blasts. Where a battle waits for the last, the routine has to run in fixed steps.</summary>
    /// <param name="x">where it stood when it was hit: the blasts don't follow what drives away</param>
    /// <param name="showBlast">called for each with its number, from 0, and its place, if the battle is drawn</param>
    public static IEnumerator<float> CoExplode(float x, Blast[] blasts, Action<int, Vector2> showBlast)
    {
        for (int i = 0; i < blasts.Length; i++)
        {
            if (BattleEffects.IsShown)
            {
                var at = new Vector2(x + blasts[i].X, blasts[i].Y);
                Show(new Vector3(at, Depth - i), blasts[i].Size);
                showBlast(i, at);
            }
            yield return Timing.WaitForSeconds(SecondsEach);
        }
    }

    /// <summary>Shows a single blast, and shakes the picture, the more the larger it is.</summary>
    public static void Show(Vector3 at, float size)
    {
        var effects = GameController.Instance.BattleEffects;
        var ball = Ball.Make(effects.EffectsParent, at);
        ball.Scale = new Vector2(Luck.Shared.Next(2) == 0 ? size : -size, size);
        var animator = ball.Require<Animator>();
        animator.Play(ClipData.HashExplosion);
        animator.Event += ball.Destroy;
        effects.Shaker?.ShakeOnGroundHit(RumbleSeconds, size);
    }
}
