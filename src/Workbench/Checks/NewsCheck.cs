using System.Globalization;
using Skelmoor.Bake;

namespace Skelmoor.Workbench;

/// <summary>
/// Checks that the news items are dated near the day of the build, and that their texts exist. The baker checks the rest.
/// </summary>
static class NewsCheck
{
    const string Feed = "news/news.json";
    const int MaxYearsOld = 3, MaxYearsAhead = 1;

    public static void Run(Sources sources)
    {
        // StartFilesCheck reports these faults
        if (!sources.Has(BuildNumber.File) || StartFilesCheck.FindFaultInBuild(sources.ReadText(BuildNumber.File)) != null)
            return;

        var build = BuildNumber.Parse(sources.ReadText(BuildNumber.File));
        var buildDate = DateTime.Parse(build.Date, CultureInfo.InvariantCulture);
        sources.ReadJson(Feed, feed =>
        {
            foreach (var (index, entry) in feed.EnumerateArray().Index())
            {
                if (entry.TryGetProperty("Date", out var text) && text.TryGetDateTime(out var date) && !IsNearBuild(date))
                    sources.Faults.Add(Feed,
                        $"entry {index + 1}: it is dated {date:yyyy-MM-dd}, but the game was built on {buildDate:yyyy-MM-dd}");

                if (Translations.HasTodoMark(entry.ToString()))
                    sources.Faults.Add(Feed, $"entry {index + 1}: one of its texts isn't written yet");
            }
        });

        bool IsNearBuild(DateTime date) => date >= buildDate.AddYears(-MaxYearsOld) && date <= buildDate.AddYears(MaxYearsAhead);
    }
}
