using Raylib_cs;

namespace Skelmoor.Engine;

/// <summary>Draws on the window, or on the active target.</summary>
static class Surface
{
    /// <param name="background">fills the view first; null draws over what is already there</param>
    public static void Draw(SpriteBatch batch, in View view, Color? background)
    {
        if (background is { } color)
            Clear(color, view.X, view.Y, view.Width, view.Height);

        batch.Flush(view);
    }

    /// <summary>Fills a part with one colour.</summary>
    public static void Clear(Color color, int x, int y, int width, int height)
    {
        uint bytes = color.Premultiplied;

        // Draw what raylib itself has queued first, or it would appear on top.
        Rlgl.DrawRenderBatchActive();
        Rlgl.EnableScissorTest();
        Rlgl.Scissor(x, y, width, height);
        Rlgl.ClearColor((byte)bytes, (byte)(bytes >> 8), (byte)(bytes >> 16), (byte)(bytes >> 24));
        Rlgl.ClearScreenBuffers();
        Rlgl.DisableScissorTest();
    }
}
