using System.Diagnostics;
using System.Globalization;

namespace Skelmoor.Workbench;

/// <summary>
/// Counts the flashes in all <see cref="FlashPlaces"/>. Prints "off" behind each that flashes so often that it can cause seizures.
/// </summary>
static class Flashes
{
    /// <summary>Makes a child process watch a share of the places.</summary>
    const string ShareOption = "--share";

    /// <summary>Places with fewer flashes per second aren't printed.</summary>
    const double MinPrintedFlashes = 2;

    sealed record Tally(int Places, int Off);

    /// <returns>the exit code; null if the arguments are invalid</returns>
    public static int? Run(string[] args) => args switch
    {
        [] => Run(part: "", folder: ""),
        [ShareOption, var share, var count, var part, var folder] => RunShare(ParseNumber(share), ParseNumber(count), part, folder),
        [var part] => Run(part, folder: ""),
        [var part, var folder] => Run(part, OutputPath.CreateFolder(folder)),
        _ => null,
    };

    static int ParseNumber(string text) => int.Parse(text, CultureInfo.InvariantCulture);

    /// <param name="part">part of the places' names; empty for all</param>
    /// <param name="folder">where to save pictures of the flashes; empty for none</param>
    static int Run(string part, string folder)
    {
        // Without a graphics card, each process would otherwise also draw with as many threads as there are cores. Even one such thread
        // could crash it on a busy machine, because Mesa may free memory that the thread still uses.
        Environment.SetEnvironmentVariable("LP_NUM_THREADS", "0");

        var stopwatch = Stopwatch.StartNew();
        int count = Environment.ProcessorCount;
        var tallies = Enumerable.Range(0, count).AsParallel().WithDegreeOfParallelism(count)
            .Select(share => ChildProcess.GetResult<Tally>("flashes", ShareOption, $"{share}", $"{count}", part, folder)).ToList();
        int places = tallies.Sum(it => it.Places);
        if (places == 0)
            throw new ToolException($"No page or fight has \"{part}\" in its name.");

        int off = tallies.Sum(it => it.Off);
        Console.WriteLine($"places {places}, off {off}  ({stopwatch.Elapsed.TotalSeconds:0} s)");

        return off == 0 ? 0 : 1;
    }

    /// <summary>Watches a share of the places, in a child process.</summary>
    static int RunShare(int share, int shareCount, string part, string folder)
    {
        if (!Screenshot.StartInWindow(FlashRecorder.Width, FlashRecorder.Height))
            return 1;

        var places = FlashPlaces.FindAll().Where(it => it.Name.Contains(part, StringComparison.Ordinal))
            .Where((_, i) => i % shareCount == share).ToList();
        int off = places.Count(place => IsOff(place, folder));
        ChildProcess.SendResult(new Tally(places.Count, off));
        return 0;
    }

    /// <summary>Watches a place, and prints how much it flashes.</summary>
    static bool IsOff(FlashPlace place, string folder)
    {
        var recorder = new FlashRecorder();
        place.Watch(recorder);
        if (recorder.MostFlashes < MinPrintedFlashes)
            return false;

        bool isOff = recorder.MostFlashes > FlashMeter.MaxFlashes;
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
            $"{place.Name,-40} {recorder.MostFlashes:0.0} per second, after {recorder.MostFlashesTime:0.0} s{(isOff ? "  off" : "")}"));
        if (folder != "")
            recorder.Save(Path.Combine(folder, place.Name.Replace(':', '-') + ".png"));

        return isOff;
    }
}
