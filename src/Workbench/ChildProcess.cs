using System.Diagnostics;
using System.Text.Json;

namespace Skelmoor.Workbench;

/// <summary>Runs this program a second time and reads its result. The game's state is static, so two games need two processes.</summary>
static class ChildProcess
{
    /// <summary>Marks the line with the result. No other output may begin like this.</summary>
    const string ResultPrefix = "result: ";

    public static Process Start(params string[] args) => Process.Start(
        new ProcessStartInfo(Environment.ProcessPath!, [typeof(ChildProcess).Assembly.Location, .. args])
        {
            RedirectStandardInput = true,
            RedirectStandardOutput = true,
        })!;

    /// <summary>Runs the workbench with these arguments, and prints its output.</summary>
    /// <returns>its exit code</returns>
    public static int Run(params string[] args)
    {
        using var child = Start(args);
        PrintUntilEnd(child);
        return child.ExitCode;
    }

    static void PrintUntilEnd(Process child)
    {
        while (child.StandardOutput.ReadLine() is { } line)
            Console.WriteLine(line);

        child.WaitForExit();
    }

    /// <summary>Runs the workbench with these arguments, and returns its result. Prints all other output.</summary>
    /// <exception cref="ToolException">the process ended without a result</exception>
    public static T GetResult<T>(params string[] args)
    {
        using var child = Start(args);
        var result = ReadResult<T>(child).Result;
        PrintUntilEnd(child);
        return result;
    }

    /// <summary>Waits for the next result of a running child process.</summary>
    /// <exception cref="ToolException">the process ended without a result</exception>
    public static async Task<T> ReadResult<T>(Process child)
    {
        while (await child.StandardOutput.ReadLineAsync() is { } line)
        {
            if (line.StartsWith(ResultPrefix, StringComparison.Ordinal))
                return JsonSerializer.Deserialize<T>(line[ResultPrefix.Length..])!;

            Console.WriteLine(line);
        }

        throw new ToolException($"'{string.Join(' ', child.StartInfo.ArgumentList.Skip(1))}' returned no result.");
    }

    /// <summary>Returns this result to the parent process.</summary>
    public static void SendResult<T>(T result) => Console.WriteLine(ResultPrefix + JsonSerializer.Serialize(result));
}
