using Skelmoor.Bake;

namespace Skelmoor.Workbench;

/// <summary>Checks that the configuration has a row for exactly the paints that the game knows, since players own them by name.</summary>
static class PaintCheck
{
    public static void Run(Sources sources)
    {
        var known = Enum.GetValues<PaintManager.Paint>()
            .Except([PaintManager.Paint.none, PaintManager.Default]).Select(it => $"{it}").ToHashSet();
        string[] painted = [.. BusPaints.GetNames(sources)];
        foreach (string missing in known.Except(painted))
            sources.Faults.Add(BusPaints.File, $"the paint {missing} is missing");

        foreach (string unknown in painted.Except(known))
            sources.Faults.Add(BusPaints.File, $"unknown paint {unknown}");
    }
}
