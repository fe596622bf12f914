using System.Collections.Concurrent;

namespace Skelmoor.Tests;

/// <summary>A test that checks pictures. All tests share one hidden window, which is only used from one thread.</summary>
public abstract class WindowTest : EngineTest
{
    static readonly BlockingCollection<Action> work = [];
    static readonly Lazy<Thread> thread = new(StartThread);

    static Thread StartThread()
    {
        var started = new Thread(WorkForEver) { IsBackground = true };
        started.Start();
        return started;
    }

    static void WorkForEver()
    {
        foreach (var action in work.GetConsumingEnumerable())
            action();
    }

    /// <summary>Runs a part of the test on the window's thread, and returns its result.</summary>
    protected static T InWindow<T>(Func<T> part)
    {
        // the first use of this value starts the thread
        _ = thread.Value;

        var done = new TaskCompletionSource<T>();
        work.Add(() =>
        {
            try
            {
                if (!Window.IsOpen && !Window.Open("Tests", hidden: true))
                    throw new InvalidOperationException("These tests need a screen; ./test brings one.");

                done.SetResult(part());
            }
            catch (Exception error)
            {
                done.SetException(error);
            }
        });

        return done.Task.GetAwaiter().GetResult();
    }

    protected static void InWindow(Action part) => InWindow(() =>
    {
        part();
        return true;
    });

    protected static Pixels TakeScreenshot() => InWindow(SceneRenderer.TakeScreenshot);

    /// <summary>Adds a camera with one unit per pixel, and its origin in the lower left corner of the picture.</summary>
    protected static Camera AddCamera() => new SceneObject("camera")
    {
        Position = new(Screen.Width / 2f, Screen.Height / 2f, 0),
    }.Add<Camera>();

    /// <summary>
    /// Makes a picture of squares that are 8 units wide, one per letter (<see cref="Paint"/>), with the first row on top. Its pivot is the
    /// lower left corner.
    /// </summary>
    protected static Sprite Squares(params string[] rows)
    {
        const int squareTexels = 8 * Texture.TexelsPerUnit;
        int width = rows[0].Length * squareTexels, height = rows.Length * squareTexels;
        var bytes = new byte[width * height * 4];
        for (int i = 0; i < width * height; i++)
        {
            int x = i % width;
            int y = i / width;
            char letter = rows[y / squareTexels][x / squareTexels];
            BitConverter.TryWriteBytes(bytes.AsSpan(i * 4), Paint(letter).Premultiplied);
        }

        return new Sprite
        {
            Name = "squares",
            Texture = new Texture("squares", width, height) { ReadTexels = () => bytes },
            TextureArea = (0, 0, width, height),
            Size = new Vector2(width, height) / Texture.TexelsPerUnit,
            Pivot = Vector2.Zero,
        };
    }

    static Color Paint(char letter) => letter switch
    {
        'r' => new Color(1, 0, 0),
        'g' => new Color(0, 1, 0),
        'b' => new Color(0, 0, 1),
        'w' => Color.White,
        _ => Color.Clear,
    };

    protected static SpriteRenderer Show(Sprite sprite, float x, float y, float depth = 0)
    {
        var renderer = new SceneObject("picture") { Position = new(x, y, depth) }.Add<SpriteRenderer>();
        renderer.Sprite = sprite;
        return renderer;
    }

    /// <summary>Returns the colour of a pixel as "rgb", with one hexadecimal digit each, because drivers differ in finer steps.</summary>
    protected static string Hex(Pixels pixels, int x, int y)
    {
        var color = pixels[x, y];
        return $"{Digit(color.R)}{Digit(color.G)}{Digit(color.B)}";
    }

    static string Digit(float share) => ((int)MathF.Round(share * 15)).ToString("x");
}
