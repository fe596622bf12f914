using System.Text;

namespace Skelmoor.Engine;

/// <summary>
/// Writes to the console that started the program. After the player closes that console, output is dropped and the game goes on.
/// </summary>
public sealed class ClosableConsole(TextWriter console) : TextWriter
{
    public override Encoding Encoding => console.Encoding;

    /// <summary>Redirects the program's output and errors through this class. Call this before anything is written.</summary>
    public static void Use()
    {
        Console.SetOut(new ClosableConsole(Console.Out));
        Console.SetError(new ClosableConsole(Console.Error));
    }

    public override void Write(char value) => Try(() => console.Write(value));

    public override void Write(string? value) => Try(() => console.Write(value));

    public override void WriteLine(string? value) => Try(() => console.WriteLine(value));

    public override void Flush() => Try(console.Flush);

    static void Try(Action write)
    {
        try
        {
            write();
        }
        catch (IOException)
        {
            // The console is gone.
        }
    }
}
