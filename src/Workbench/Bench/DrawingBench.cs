/*
 * Times how fast a SpriteBatch takes in sprites. A single batch is filled and then cleared in each
 * round, and the fastest round, divided by its number of sprites, gives the result.
 */
using System.Diagnostics;

namespace Skelmoor.Workbench;

public static class DrawingBench
{
    const int Sprites = 5000, DifferentSprites = 16;
    const int Rounds = 200;

    /// <summary>Nanoseconds to collect one sprite for a frame, without drawing it.</summary>
    public static double NanosecondsPerSprite()
    {
        var texture = new Texture("bench", 256, 256);
        var sprites = new Sprite[DifferentSprites];
        for (int i = 0; i < sprites.Length; i++)
        {
            // Strips 16 wide fill the texture's 256 exactly: the last starts at 15 * 16 = 240.
            sprites[i] = new Sprite
            {
                Name = "bench",
                Texture = texture,
                TextureArea = (i * 16, 0, 16, 64),
                Size = new Vector2(4, 16),
                Pivot = new Vector2(2, 8),
            };
        }

        var batch = new SpriteBatch();
        double best = double.MaxValue;
        for (int round = 0; round < Rounds; round++)
        {
            long start = Stopwatch.GetTimestamp();
            for (int i = 0; i < Sprites; i++)
                batch.Draw(sprites[i % DifferentSprites], new Matrix3x2(0.8f, 0.6f, -0.6f, 0.8f, i, round), 0xFFFFFFFF, 0x80FFFFFF);

            best = Math.Min(best, Stopwatch.GetElapsedTime(start).TotalNanoseconds);
            // Clearing comes after the time is taken, and keeps sprites from piling up over the
            // rounds.
            batch.Clear();
        }

        return best / Sprites;
    }
}
