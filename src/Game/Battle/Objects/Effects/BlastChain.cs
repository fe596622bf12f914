using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>Shows the destruction of something big: a series of explosions.</summary>
public static class BlastChain
{
    /// <summary>
    /// One explosion. Its position is on the screen, relative to the middle of the target and the front edge of the road.
    /// </summary>
    public readonly record struct Blast(float X, float Y, float Size);

    public const float SecondsPerBlast = 0.4f;

    /// <summary>The explosions are drawn in front of all units.</summary>
    const float Depth = -10;

    const float RumbleSeconds = 0.45f;

    /// <summary>A fireball that turns to smoke, as wide as two people are tall.</summary>
    public static Template Fireball { get; } = new("explosion", it =>
    {
        it.Add(new Animator { Figure = Figures.Get("fxBaseBlast") });
        it.Add<FigureRenderer>();
    });

    /// <summary>Shows the explosions. If a battle waits for the last one, the routine has to run in fixed steps.</summary>
    /// <param name="x">where the target was when it was hit: the explosions don't follow it</param>
    /// <param name="onBlast">called for each with its index and position, if the battle is drawn</param>
    public static IEnumerator<float> CoExplode(float x, Blast[] blasts, Action<int, Vector2> onBlast)
    {
        for (int i = 0; i < blasts.Length; i++)
        {
            if (BattleEffects.IsShown)
            {
                var position = new Vector2(x + blasts[i].X, blasts[i].Y);
                Show(new Vector3(position, Depth - i), blasts[i].Size);
                onBlast(i, position);
            }

            yield return Timing.WaitForSeconds(SecondsPerBlast);
        }
    }

    /// <summary>Shows a single explosion, and shakes the camera in proportion to its size.</summary>
    public static void Show(Vector3 position, float size)
    {
        var effects = GameController.Instance.BattleEffects;
        var ball = Fireball.Create(effects.EffectsParent, position);
        ball.Scale = new Vector2(GameRandom.Shared.Next(2) == 0 ? size : -size, size);

        var animator = ball.Require<Animator>();
        animator.Play(ClipData.HashExplosion);
        animator.Event += ball.Destroy;
        effects.Shaker?.ShakeOnGroundHit(RumbleSeconds, size);
    }
}
