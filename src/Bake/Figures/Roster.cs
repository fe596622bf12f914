/*
 * Reads the drawings of the figure folder once, in the constructor, and then compares them with
 * the types that Bodies lists.
 */
namespace Skelmoor.Bake;

/// <summary>All drawn figures. Reports types without one.</summary>
sealed class Roster
{
    public Bodies Bodies { get; }

    /// <summary>All figures, sorted by name.</summary>
    public IReadOnlyList<FigureSource> Figures { get; } = [];

    public Roster(Sources sources)
    {
        Bodies = new Bodies(sources);

        var palette = new Palette(sources);
        // With incomplete sources the list stays empty and no type is reported, as a file could
        // merely be absent here.
        if (!sources.AreComplete)
            return;

        var reader = new FigureReader(sources, palette);
        var names = sources.GetFiles(FigureSource.Folder, "*.svg").Select(file => Path.GetFileNameWithoutExtension(file));
        var figures = names.AsParallel().Select(reader.Read).OfType<FigureSource>();
        // Parallel reading yields figures in any order, so sorting keeps the result the same in
        // every run.
        Figures = [.. figures.OrderBy(figure => figure.Name, StringComparer.Ordinal)];

        foreach (string type in Bodies.Types.Where(type => !sources.Has(FigureSource.GetFile(type))))
        {
            sources.Faults.Add(Bodies.File, $"{type} has a row but no figure");
            sources.Faults.Add(FigureSource.GetFile(type), "this file is missing");
        }
    }
}
