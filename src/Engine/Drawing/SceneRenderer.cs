using Raylib_cs;

namespace Skelmoor.Engine;

/// <summary>Draws each frame, camera by camera, and captures it for tools.</summary>
public static class SceneRenderer
{
    static readonly List<Camera> cameras = [];

    internal static void Add(Camera camera)
    {
        // Nothing is drawn without a window, but destroyed cameras must still leave the list.
        RemoveDestroyed();
        cameras.Add(camera);
    }

    /// <summary>Removes destroyed cameras, which would keep their whole scene in memory.</summary>
    internal static void RemoveDestroyed() => cameras.RemoveAll(it => it.Destroyed);

    internal static void Draw()
    {
        Sort();

        // The bars beside the picture stay black.
        Surface.Clear(Color.Black, 0, 0, Screen.WindowWidth, Screen.WindowHeight);

        // Cameras before the last one that fills the picture are hidden. If one throws, the others are still drawn.
        int firstVisible = 0;
        for (int i = 0; i < cameras.Count; i++)
        {
            if (!cameras[i].IsActiveInScene)
                continue;

            Log.SafeInvoke(it => it.Prepare(), cameras[i]);
            if (cameras[i].HidesPrevious)
                firstVisible = i;
        }

        for (int i = 0; i < cameras.Count; i++)
        {
            if (!cameras[i].IsActiveInScene)
                continue;

            if (i < firstVisible)
                Log.SafeInvoke(it => it.ShowTargetOnly(), cameras[i]);
            else
                Log.SafeInvoke(it => it.Show(), cameras[i]);
        }
    }

    /// <summary>Sorts the cameras by order; at equal order, newer ones are drawn on top.</summary>
    static void Sort()
    {
        // An insertion sort keeps the order of equals, and allocates nothing.
        for (int i = 1; i < cameras.Count; i++)
        {
            for (int j = i; j > 0 && cameras[j - 1].Order > cameras[j].Order; j--)
                (cameras[j - 1], cameras[j]) = (cameras[j], cameras[j - 1]);
        }
    }

    /// <summary>Captures what the player would see now, without the bars.</summary>
    public static unsafe Pixels TakeScreenshot()
    {
        Draw();

        // Raylib's LoadImageFromScreen reads a larger area than the window if the system shows everything larger.
        var image = new Raylib_cs.Image
        {
            Data = Rlgl.ReadScreenPixels(Screen.WindowWidth, Screen.WindowHeight),
            Width = Screen.WindowWidth,
            Height = Screen.WindowHeight,
            Mipmaps = 1,
            Format = PixelFormat.UncompressedR8G8B8A8,
        };
        int top = Screen.WindowHeight - Screen.Bottom - Screen.Height;
        Raylib.ImageCrop(ref image, new Rectangle(Screen.Left, top, Screen.Width, Screen.Height));

        byte[] bytes = new Span<byte>(image.Data, image.Width * image.Height * 4).ToArray();
        var pixels = new Pixels(image.Width, image.Height, bytes);
        Raylib.UnloadImage(image);

        return pixels;
    }

    /// <summary>Saves what the player would see now as a PNG.</summary>
    public static void Save(string file) => TakeScreenshot().Save(file);
}
