using System.Collections.Concurrent;
using System.Diagnostics;

namespace Skelmoor.Tests;

/// <summary>The real program in its own process and window, controlled through the screen's pointer and keyboard.</summary>
sealed class RunningGame : IDisposable
{
    /// <summary>The longest wait for the game, reached only if it hangs.</summary>
    static readonly TimeSpan timeout = TimeSpan.FromMinutes(2);

    readonly Process process;
    readonly ConcurrentQueue<string> lines = [];
    string window = "";

    /// <param name="home">folder for the data folder</param>
    public RunningGame(string home, params string[] arguments)
    {
        string program = Path.Combine(AppContext.BaseDirectory, "Skelmoor.dll");
        // If the tests run under nohup, the game would otherwise inherit that SIGHUP is ignored.
        process = Process.Start(new ProcessStartInfo("env", ["--default-signal=HUP", "dotnet", program, "--log", .. arguments])
        {
            RedirectStandardOutput = true,
            RedirectStandardError = true,
            // Without a limit the software renderer takes every core. Swedish numbers look least like those in the game's files.
            Environment = { ["XDG_DATA_HOME"] = home, ["LP_NUM_THREADS"] = "2", ["LC_ALL"] = "sv_SE.UTF-8" },
        })!;
        process.OutputDataReceived += (_, line) => lines.Enqueue(line.Data ?? "");
        process.ErrorDataReceived += (_, line) => lines.Enqueue(line.Data ?? "");
        process.BeginOutputReadLine();
        process.BeginErrorReadLine();
    }

    public IEnumerable<string> Lines => lines;

    /// <returns>the exit code and the output</returns>
    public static (int Code, string Output) RunWorkbench(params string[] arguments)
    {
        string program = Path.Combine(AppContext.BaseDirectory, "Skelmoor.Workbench.dll");
        using var workbench = Process.Start(new ProcessStartInfo("dotnet", [program, .. arguments])
        {
            RedirectStandardOutput = true,
            // profile-guided compilation doesn't pay off in such a short run
            Environment = { ["LP_NUM_THREADS"] = "2", ["DOTNET_TieredPGO"] = "0" },
        })!;
        string output = workbench.StandardOutput.ReadToEnd();
        workbench.WaitForExit();

        return (workbench.ExitCode, output);
    }

    /// <summary>Waits for the window and focuses it, because there is no window manager to do so.</summary>
    public void Focus()
    {
        Repeat(() => window = Xdotool($"search --onlyvisible --pid {process.Id}").Trim(), () => window != "", "a window");
        Xdotool($"windowfocus {window}");
    }

    public static void Press(string key) => Xdotool($"key {key}");

    /// <summary>Clicks at this position in pixels from the window's upper left corner.</summary>
    public void Click(int x, int y) => Xdotool($"mousemove --window {window} {x} {y} click 1");

    public void RepeatUntilLogged(string words, Action attempt) => Repeat(attempt, () => lines.Any(line => line.Contains(words)), words);

    /// <summary>Ends the game with the usual termination signal, or with another one.</summary>
    /// <returns>the exit code</returns>
    public int Close(string signal = "TERM")
    {
        Process.Start("sh", ["-c", $"kill -{signal} {process.Id}"]).WaitForExit();
        return RepeatUntilEnded(() => { });
    }

    /// <summary>Ends the game's connection to the screen, as a logout does, and waits for its end.</summary>
    public void LogOut()
    {
        Xdotool($"windowkill {window}");
        RepeatUntilEnded(() => { });
    }

    /// <returns>the exit code</returns>
    public int RepeatUntilEnded(Action attempt)
    {
        Repeat(attempt, () => process.HasExited, "the end");
        // this call also waits for the last lines
        process.WaitForExit();
        return process.ExitCode;
    }

    public void Dispose()
    {
        process.Kill();
        process.WaitForExit();
        process.Dispose();
    }

    void Repeat(Action attempt, Func<bool> isDone, string what)
    {
        var watch = Stopwatch.StartNew();
        while (!isDone())
        {
            bool hasFailed = process.HasExited || watch.Elapsed > timeout || lines.Any(line => line.StartsWith("Exception:"));
            // asked again, since the end of the game may be what the test waits for
            Assert.False(hasFailed && !isDone(), $"Waited in vain for \"{what}\":\n{string.Join('\n', lines)}");
            attempt();
            Thread.Sleep(100);
        }
    }

    static string Xdotool(string command)
    {
        using var tool = Process.Start(new ProcessStartInfo("xdotool", command) { RedirectStandardOutput = true })!;
        return tool.StandardOutput.ReadToEnd();
    }
}
