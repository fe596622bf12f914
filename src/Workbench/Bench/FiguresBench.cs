/*
 * Times how long a crowd's shadows and bodies take to enter a SpriteBatch. The walkers are created
 * once; each frame then advances their animators, times both passes and empties the batch, and the
 * fastest frame is the result.
 */
using System.Diagnostics;

namespace Skelmoor.Workbench;

public static class FiguresBench
{
    const int CrowdSize = 80;
    const int Frames = 3000;

    /// <summary>Milliseconds to pose 80 figures and collect their parts and shadows for a frame, without drawing them.</summary>
    public static double PoseAndCollect()
    {
        Frame.Reset();

        var (animators, renderers) = CreateCrowd();
        var batch = new SpriteBatch();
        double best = double.MaxValue;
        for (int frame = 0; frame < Frames; frame++)
        {
            foreach (var animator in animators)
                animator.Advance(Clock.Step);

            // The clock starts only now, so the Advance calls above don't count.
            long start = Stopwatch.GetTimestamp();
            foreach (var renderer in renderers)
                renderer.DrawShadow(batch);

            foreach (var renderer in renderers)
                renderer.Draw(batch);

            best = Math.Min(best, Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            batch.Clear();
        }

        Frame.Reset();
        return best;
    }

    /// <summary>Makes walkers of every kind, each at a different point of its step.</summary>
    static (Animator[] Animators, FigureRenderer[] Renderers) CreateCrowd()
    {
        int move = Animator.Hash("Move");
        // At least one figure must have the state, or i % kinds.Length below divides by zero.
        Figure[] kinds = [.. Figures.All.Where(figure => figure.HasState(move))];
        var animators = new Animator[CrowdSize];
        var renderers = new FigureRenderer[CrowdSize];
        for (int i = 0; i < CrowdSize; i++)
        {
            var walker = new SceneObject("walker") { Position = new Vector3(i * 4, 0, i) };
            animators[i] = walker.Add(new Animator { Figure = kinds[i % kinds.Length], UpdateMode = UpdateMode.Manual });
            // Without the cast, integer division would start all walkers at 0; with it, they start
            // from 0 to 79 / 80 = 0.9875.
            animators[i].Play(move, i / (float)CrowdSize);
            renderers[i] = walker.Add<FigureRenderer>();
        }

        return (animators, renderers);
    }
}
