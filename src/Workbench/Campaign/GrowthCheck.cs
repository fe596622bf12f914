using System.Globalization;

namespace Skelmoor.Workbench;

/// <summary>
/// Checks that the player always has something to look forward to: a bus level in each set until the highest, and then special powers.
/// </summary>
static class GrowthCheck
{
    /// <summary>For how many sets people should have their special power on average.</summary>
    const double MinSets = 1.25, MaxSets = 2;

    public static bool Report(CampaignHistory history, IEnumerable<MissionInfo> missions, TextWriter report)
    {
        var arrivalsBySet = missions.GroupBy(it => it.SetId, it => history.Arrivals[it.Id]).Select(it => it.ToList()).ToList();
        bool doesBusRise = ReportBus(arrivalsBySet, report);
        return ReportPowers(arrivalsBySet, report) && doesBusRise;
    }

    static bool ReportBus(List<List<CampaignHistory.Arrival>> sets, TextWriter report)
    {
        int[] levels = [.. sets.Select(it => it[0].BusLevel), sets[^1][^1].BusLevel];
        int[] gains = [.. levels.Zip(levels[1..], (before, after) => after - before)];
        bool isMet = levels.Zip(gains).All(it => it.First == BusManager.MaxLevel || it.Second > 0);
        report.WriteLine($"Levels of the bus in each set: {string.Join(' ', gains)}{(isMet ? "" : " off")}");
        return isMet;
    }

    static bool ReportPowers(List<List<CampaignHistory.Arrival>> sets, TextWriter report)
    {
        var powers = sets[^1][^1].Powers;
        double setsWithPower = powers.Select(CountSets).DefaultIfEmpty().Average();
        bool isMet = setsWithPower is >= MinSets and <= MaxSets;
        report.WriteLine(string.Create(CultureInfo.InvariantCulture,
            $"Special powers were available for {setsWithPower:0.0} sets on average{(isMet ? "" : " off")}"));

        return isMet;

        // parts of a set count, too
        double CountSets(CreatureType person) => sets.Sum(set => set.Average(it => it.Powers.Contains(person) ? 1.0 : 0));
    }
}
