using Raylib_cs;

namespace Skelmoor.Engine;

/// <summary>Shows a last message in an empty window, using the window library's built-in font.</summary>
static class ExitMessage
{
    const int Size = 20, Margin = 60, LineHeight = 30;

    static readonly Raylib_cs.Color paper = new(24, 28, 32, 255), ink = new(232, 226, 208, 255);

    public static string? Text { get; set; }

    /// <summary>Shows the message, if there is one, until the player presses a key, clicks or closes the window.</summary>
    /// <param name="isClosedBySystem">whether the system is ending the program, which won't wait for the player</param>
    public static void Show(Func<bool> isClosedBySystem)
    {
        if (Text == null)
            return;

        Console.Error.WriteLine(Text);

        while (!IsDismissed() && !isClosedBySystem())
        {
            Raylib.BeginDrawing();
            Raylib.ClearBackground(paper);

            int y = Margin;
            foreach (string line in Wrap(Text, Raylib.GetScreenWidth() - 2 * Margin))
            {
                Raylib.DrawText(line, Margin, y, Size, ink);
                y += LineHeight;
            }

            Window.EndDrawing();
            Thread.Sleep(15);
        }
    }

    static bool IsDismissed() =>
        Raylib.WindowShouldClose() || Raylib.GetKeyPressed() != 0 || Raylib.IsMouseButtonPressed(MouseButton.Left);

    static List<string> Wrap(string text, int width)
    {
        List<string> lines = [""];
        foreach (string word in text.Split(' '))
        {
            string longer = $"{lines[^1]} {word}".TrimStart();
            if (Raylib.MeasureText(longer, Size) <= width)
                lines[^1] = longer;
            else
                lines.Add(word);
        }

        return lines;
    }
}
