using System.Diagnostics;
using System.Text.Json;

namespace Skelmoor.Workbench;

/// <summary>
/// A second run of this program, which answers one question. The game's state is static, so whatever must run beside it, or must leave
/// it untouched, needs a process of its own.
/// </summary>
static class Twin
{
    const string AnswerMark = "answer ";

    public static Process Start(params string[] words) => Process.Start(
        new ProcessStartInfo(Environment.ProcessPath!, [typeof(Twin).Assembly.Location, .. words])
        {
            RedirectStandardInput = true,
            RedirectStandardOutput = true,
        })!;

    /// <summary>Whatever else the twin prints is passed on.</summary>
    /// <exception cref="InvalidOperationException">it ended without an answer</exception>
    public static T Ask<T>(params string[] words)
    {
        using var twin = Start(words);
        var answer = ReadAnswer<T>(twin).Result;
        while (twin.StandardOutput.ReadLine() is { } line)
            Console.WriteLine(line);
        twin.WaitForExit();
        return answer;
    }

    /// <summary>The next one of a twin that goes on.</summary>
    /// <exception cref="InvalidOperationException">it ended without an answer</exception>
    public static async Task<T> ReadAnswer<T>(Process twin)
    {
        while (await twin.StandardOutput.ReadLineAsync() is { } line)
        {
            if (line.StartsWith(AnswerMark, StringComparison.Ordinal))
                return JsonSerializer.Deserialize<T>(line[AnswerMark.Length..])!;
            Console.WriteLine(line);
        }
        throw new InvalidOperationException($"'{string.Join(' ', twin.StartInfo.ArgumentList.Skip(1))}' gave no answer");
    }

    public static void Answer<T>(T answer) => Console.WriteLine(AnswerMark + JsonSerializer.Serialize(answer));
}
