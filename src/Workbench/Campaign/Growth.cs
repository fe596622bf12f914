using System.Globalization;

namespace Skelmoor.Workbench;

/// <summary>
/// Checks that a campaign's player always has something ahead: a level of the bus in each set, and powers before the end.
/// </summary>
static class Growth
{
    /// <summary>For how many sets people should fight with the power that they have learnt.</summary>
    const double ShortestService = 1.25, LongestService = 2;

    public static bool Report(Career career, IEnumerable<MissionInfo> order, TextWriter report)
    {
        var sets = order.GroupBy(static it => it.SetId, it => career.Arrivals[it.Id]).Select(static it => it.ToList()).ToList();
        var last = sets[^1][^1];
        int[] levels = [.. sets.Select(static it => it[0].BusLevel), last.BusLevel];
        int[] gains = [.. levels.Zip(levels[1..], static (before, after) => after - before)];
        // once the bus can rise no further, powers take the place of its levels
        bool isSteady = levels.Zip(gains).All(static it => it.First == BusManager.MaxLevel || it.Second > 0);
        report.WriteLine($"Levels of the bus in each set: {string.Join(' ', gains)}{(isSteady ? "" : " off")}");

        double service = last.Powers.Select(power => sets.Sum(set => set.Average(it => it.Powers.Contains(power) ? 1.0 : 0)))
            .DefaultIfEmpty().Average();
        bool isInTime = service is >= ShortestService and <= LongestService;
        report.WriteLine(
            string.Create(CultureInfo.InvariantCulture, $"A special power served him for {service:0.0} sets{(isInTime ? "" : " off")}"));
        return isSteady && isInTime;
    }
}
