using System.Diagnostics;
using System.Text.Json;

namespace Skelmoor.Workbench;

/// <summary>Runs this program a second time and reads its answer. The game's state is static, so two games need two processes.</summary>
static class ChildProcess
{
    const string AnswerMark = "answer ";

    public static Process Start(params string[] words) => Process.Start(
        new ProcessStartInfo(Environment.ProcessPath!, [typeof(ChildProcess).Assembly.Location, .. words])
        {
            RedirectStandardInput = true,
            RedirectStandardOutput = true,
        })!;

    /// <summary>Runs the workbench with these arguments, and prints its output.</summary>
    /// <returns>its exit code</returns>
    public static int Run(params string[] words)
    {
        using var child = Start(words);
        PrintUntilEnd(child);
        return child.ExitCode;
    }

    static void PrintUntilEnd(Process child)
    {
        while (child.StandardOutput.ReadLine() is { } line)
            Console.WriteLine(line);
        child.WaitForExit();
    }

    /// <summary>Runs the workbench with these arguments, and returns its answer. Prints all other output.</summary>
    /// <exception cref="AuthorsFault">the process ended without an answer</exception>
    public static T Ask<T>(params string[] words)
    {
        using var child = Start(words);
        var answer = ReadAnswer<T>(child).Result;
        PrintUntilEnd(child);
        return answer;
    }

    /// <summary>Waits for the next answer of a running child process.</summary>
    /// <exception cref="AuthorsFault">the process ended without an answer</exception>
    public static async Task<T> ReadAnswer<T>(Process child)
    {
        while (await child.StandardOutput.ReadLineAsync() is { } line)
        {
            if (line.StartsWith(AnswerMark, StringComparison.Ordinal))
                return JsonSerializer.Deserialize<T>(line[AnswerMark.Length..])!;
            Console.WriteLine(line);
        }
        throw new AuthorsFault($"'{string.Join(' ', child.StartInfo.ArgumentList.Skip(1))}' gave no answer.");
    }

    /// <summary>Returns this answer to the parent process.</summary>
    public static void Answer<T>(T answer) => Console.WriteLine(AnswerMark + JsonSerializer.Serialize(answer));
}
