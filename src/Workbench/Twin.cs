using System.Diagnostics;
using System.Globalization;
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

    /// <summary>Deals the missions out to a twin a processor. Each gets the numbers of his share behind the words.</summary>
    public static T[] AskSideBySide<T>(IReadOnlyList<MissionInfo> missions, params string[] words)
    {
        // each twin warms up for a second or two, which fewer missions wouldn't repay
        const int leastMissions = 3;
        int twins = Math.Clamp(missions.Count / leastMissions, 1, Environment.ProcessorCount);
        var asked = missions.Index().GroupBy(it => it.Index % twins, static it => $"{it.Item.Id}")
            .Select(ids => Task.Factory.StartNew(() => Ask<T>([.. words, .. ids]), TaskCreationOptions.LongRunning));
        return Task.WhenAll(asked).Result;
    }

    /// <summary>The share that <see cref="AskSideBySide"/> gave to this twin.</summary>
    public static IEnumerable<MissionInfo> MissionsOf(string[] ids) =>
        ids.Select(static id => MissionsStorage.Instance.Missions[int.Parse(id, CultureInfo.InvariantCulture)]);

    public static void Answer<T>(T answer) => Console.WriteLine(AnswerMark + JsonSerializer.Serialize(answer));
}
