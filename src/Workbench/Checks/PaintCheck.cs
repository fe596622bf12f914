using Skelmoor.Bake;

namespace Skelmoor.Workbench;

/// <summary>Checks that the configuration has a row for exactly the paints that the game knows, since players own them by name.</summary>
static class PaintCheck
{
    public static void Run(Sources sources)
    {
        var known = Enum.GetValues<PaintManager.Paint>()
            .Except([PaintManager.Paint.none, PaintManager.Default]).Select(it => $"{it}").ToHashSet();
        string[] paintNames = [.. BusPaints.GetNames(sources)];
        foreach (string missingPaint in known.Except(paintNames))
            sources.Faults.Add(BusPaints.File, $"the paint {missingPaint} is missing");

        foreach (string unknownPaint in paintNames.Except(known))
            sources.Faults.Add(BusPaints.File, $"unknown paint {unknownPaint}");
    }
}
